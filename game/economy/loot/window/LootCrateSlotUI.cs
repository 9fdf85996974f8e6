using static Quarnby.LootManager;

namespace Quarnby;

/// <summary>One of the places for a free crate.</summary>
public sealed class LootCrateSlotUI : Widget
{
    public static readonly Color BgEmpty = Color.Hex("#111216"),
        BgActive = Color.Hex("#2F2F2F"),
        BgReady = Color.Hex("#3E361E");

    public Image background = null!;
    public Image icon = null!;
    public Label stateText = null!;
    public Label timerText = null!;
    public Button actionButton = null!;
    public Label actionText = null!;
    public RewardedButtonUI adButton = null!;
    public Button gemButton = null!;
    public Label gemText = null!;
    public Node readyGlow = null!;

    private bool _bound;

    public int Index { get; private set; }

    /// <summary>The callbacks stay those of the first call.</summary>
    public void Init(int index, Action<int> onAction, Action<int> onAdReward, Action<int> onGem)
    {
        Index = index;
        if (_bound)
            return;
        _bound = true;
        Listen(actionButton.Clicked, () => onAction(Index));
        Listen(gemButton.Clicked, () => onGem(Index));
        adButton.Bind(() => onAdReward(Index), null);
    }

    public void Refresh(LootManager loot)
    {
        var state = loot.GetCrate(Index)?.state ?? CrateEmpty;
        var (isReady, isUnlocking) = (state == CrateReady, state == CrateUnlocking);
        (stateText.Text, background.Color) = state switch
        {
            CrateReady => (Loc.GetOr("loot_crate_ready", "Готов!"), BgReady),
            CrateUnlocking => (Loc.GetOr("loot_crate_unlocking", "Вскрывается"), BgActive),
            CrateQueued => (Loc.GetOr("loot_crate_queued", "В очереди"), BgActive),
            _ => (Loc.GetOr("loot_crate_empty", "Пусто"), BgEmpty),
        };
        stateText.Color = state == CrateEmpty ? Theme.TextOff : Theme.Text;
        var kind = state == CrateEmpty ? null : loot.CrateContainer;
        icon.ShowOrHide(kind?.icon);
        readyGlow.IsActive = isReady;
        timerText.ShowOrHide(isUnlocking ? LootPanelUI.FormatDuration(loot.GetCrateRemainingSeconds(Index)) : null);

        actionButton.Node.IsActive = isReady || (state == CrateQueued && !loot.HasUnlockingCrate);
        actionText.Text = isReady ? Loc.GetOr("loot_crate_open", "Открыть") : Loc.GetOr("loot_crate_start", "Начать");
        gemButton.Node.IsActive = isUnlocking;
        gemText.Text = Loc.GetOr("loot_crate_skip_gems", "{0} сл.", loot.GetCrateSkipGemPrice(Index));
        adButton.SetHostVisible(isUnlocking);
    }
}
