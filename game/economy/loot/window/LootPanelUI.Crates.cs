namespace Quarnby;

// The free crates in the right-hand column.
public sealed partial class LootPanelUI
{
    public Node cratesRoot = null!;
    public RowList<LootCrateSlotUI> crateSlots = null!;
    public Label cratesHintText = null!;

    private Button? ReadyCrateButton =>
        crateSlots.FirstOrDefault(static slot => slot.readyGlow.IsActive && slot.actionButton.IsUsable)?.actionButton;

    private void RefreshCrates()
    {
        cratesRoot.IsActive = _loot.CrateContainer is not null && !_oddsTabActive;
        if (!cratesRoot.IsActive)
            return;
        crateSlots.Show(
            Enumerable.Range(0, _loot.CrateSlotCount),
            (slot, index) =>
            {
                slot.Init(index, OnCrateActionPressed, OnCrateAdReward, OnCrateGemPressed);
                slot.Refresh(_loot);
            }
        );
        cratesHintText.Text = _loot.HasAnyCrate ? "" : Loc.GetOr("loot_crate_hint", "Ящики выпадают за продажи на НПЗ");
    }

    private void OnCrateActionPressed(int slot)
    {
        if (Screen != PanelScreen.Main)
            return;
        if (_loot.GetCrate(slot) is { state: LootManager.CrateReady })
            BeginFlow(_loot.TryOpenCrate(slot));
        else if (_loot.GetCrate(slot) is { state: LootManager.CrateQueued })
            GameSfx.Play2D(_loot.TryStartUnlock(slot) ? "ui_confirm" : "ui_error", 0.8f);
    }

    private void OnCrateAdReward(int slot)
    {
        if (TrySkip(slot, "ad"))
            GameSfx.Play2D("reward_claim", 0.9f);
        else
            RewardedPointsManager.RefundUse(RewardedPointId.LootCrateSkip);
    }

    private void OnCrateGemPressed(int slot)
    {
        var seconds = _loot.GetCrateRemainingSeconds(slot);
        if (seconds <= 0)
            return;
        var (price, readyAt) = (_loot.GetCrateSkipGemPrice(slot), _loot.GetCrate(slot)!.readyAtUnix);
        var title = Loc.GetOr("loot_crate_skip_title", "Ускорить ящик");
        var question = Loc.GetOr("loot_crate_skip_desc", "Вскрыть ящик сейчас");
        if (
            !GemSpeedUpHelper.RequestSpeedUp(
                title,
                question,
                seconds / 60f,
                SkipOrRefund,
                GameBalanceConfig.Instance.lootCrateGemsPerMinute,
                "loot_crate"
            )
        )
            ShowHint(OpenFailed);

        void SkipOrRefund()
        {
            if (_loot.GetCrate(slot)?.readyAtUnix == readyAt && TrySkip(slot, "gems"))
                return;
            PlayerWallet.Instance?.AddGems(price);
            Log.Warning(
                $"[LootPanelUI] Ускорение ящика {slot} не применено (ящик уже готов/сменился или нет LootManager) — возврат {price} слитков"
            );
        }
    }

    private bool TrySkip(int slot, string source)
    {
        if (!_loot.SkipCrateUnlock(slot, source))
            return false;
        // The button that was pressed has gone.
        if (IsOpen)
            StartKeysAt(crateSlots[slot].actionButton);
        return true;
    }
}
