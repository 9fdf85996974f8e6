/*
 * Drives the respec and set buttons, and tells the window through signals what happened. Each
 * press tries what TalentManager allows at that moment; paid actions go through the confirmation
 * dialog when there is one, and otherwise straight to the manager. The dialog's callbacks apply
 * the service after payment and refund it if the manager refuses. Labels are refreshed about once
 * a second for the countdown. A respec for money asks for a second press, and that pending
 * question is dropped after any change or when the widget is deactivated.
 */
namespace Quarnby;

/// <summary>The buttons for retraining and for the second set, in either talent window.</summary>
public sealed class TalentPurchasesUI : Widget
{
    private const float SecondPressSeconds = 4;
    /// <summary>
    /// A second press sooner than this is ignored, so a double click doesn't confirm the respec.
    /// </summary>
    private const float DoubleClickSeconds = 0.3f;

    public Button respecMoneyButton = null!,
        respecGemsButton = null!,
        setButton = null!;
    public Label respecMoneyLabel = null!,
        respecGemsLabel = null!,
        setLabel = null!;

    /// <summary>
    /// Time of the first press; null while no question is pending.
    /// </summary>
    private double? _respecAskedAt;
    private float _cooldownTimer;

    /// <summary>The active set was cleared; with the words for the player.</summary>
    public Signal<string> Retrained { get; } = new();

    /// <summary>The other set is active now; with the words for the player.</summary>
    public Signal<string> SetChanged { get; } = new();
    public Signal<string?> Refused { get; } = new();

    public Func<long, string> FormatSeconds { get; set; } = ResearchInfo.Clock;

    private static string NoGems => Loc.GetOr("trader_err_no_gems", "Не хватает слитков");
    private static string SetSwitched =>
        Loc.GetOr("talent_toast_switched", "Активен набор {0}", (TalentManager.Instance?.ActiveSetIndex ?? 0) + 1);

    protected override void Prepare()
    {
        Listen(respecMoneyButton.Clicked, OnRespecMoneyClicked);
        Listen(respecGemsButton.Clicked, OnRespecGemsClicked);
        Listen(setButton.Clicked, OnSetClicked);
    }

    protected override void Frame()
    {
        // With nothing asked the comparison with null is false, and only the timer decides. When
        // the question expires, the refresh happens at once, so the label doesn't keep asking.
        if (Time.RealNow > _respecAskedAt + SecondPressSeconds)
            _respecAskedAt = null;
        else if ((_cooldownTimer -= Time.RealDelta) > 0)
            return;
        Refresh();
    }

    protected override void Deactivated() => _respecAskedAt = null;

    public void Refresh()
    {
        // Any refresh, also one from outside, starts the one-second wait anew.
        _cooldownTimer = 1;
        if (TalentManager.Instance is not { } talents)
            return;
        RefreshRespecButtons(talents);
        RefreshSetButton(talents);
    }

    private static void RefundGems(int cost, string what)
    {
        GemTimerSkip.Refund(cost, what);
        Log.Warning($"[TalentPurchasesUI] Услуга не оказана ({what}) — возврат {cost} слитков");
    }

    private void RefreshRespecButtons(TalentManager talents)
    {
        var hasSpent = talents.GetTotalSpent() > 0;
        respecMoneyButton.IsInteractable = hasSpent;
        // A pending question comes before the price, and a free respec before the cost in money.
        respecMoneyLabel.Text =
            _respecAskedAt is not null ? Loc.GetOr("talent_respec_again", "Нажми ещё раз для сброса")
            : talents.RespecIsFree ? Loc.GetOr("talent_respec_free", "Переобучение: бесплатно ({0})", talents.FreeRespecs)
            : Loc.GetOr("talent_respec_money", "Переобучение: ${0}", talents.RespecMoneyCost.ToString("N0"));
        // Hidden while a respec is free, as gems would buy nothing extra.
        respecGemsButton.Show(hasSpent && !talents.RespecIsFree);
        respecGemsLabel.Text = Loc.GetOr("talent_respec_gems", "Переобучение: {0} сл.", talents.RespecGemsCost);
    }

    private void RefreshSetButton(TalentManager talents)
    {
        // Sets are numbered from 1 for the player: index 0 gives active 1 and other 2, index 1
        // gives 2 and 1.
        var (active, other, wait) = (talents.ActiveSetIndex + 1, 2 - talents.ActiveSetIndex, talents.SetSwitchRemainingSeconds);
        var canSkip = talents.CanSkipSetSwitchCooldown(out var price);
        // Pressable when there is something to do: buy the set, switch it, or pay to skip the
        // wait. Otherwise the label just counts down.
        setButton.IsInteractable = !talents.SecondSetOwned || wait < 1 || canSkip;
        setLabel.Text =
            !talents.SecondSetOwned ? Loc.GetOr("talent_set_buy", "Второй набор: {0} сл.", talents.SecondSetGemsCost)
            : wait < 1 ? Loc.GetOr("talent_set_switch", "Набор {0} → {1}", active, other)
            : canSkip ? Loc.GetOr("talent_set_skip", "Набор {0} → {1} сейчас: {2} сл. ({3})", active, other, price, FormatSeconds(wait))
            : Loc.GetOr("talent_set_cooldown", "Набор {0} · смена через {1}", active, FormatSeconds(wait));
    }

    /// <summary>It clears every point and can cost a fortune, so the first press only asks.</summary>
    private void OnRespecMoneyClicked()
    {
        if (TalentManager.Instance is not { } talents || talents.GetTotalSpent() < 1)
            return;
        var cost = talents.RespecMoneyCost;
        // Checked on both presses, so the player isn't asked to confirm what they can't pay.
        // Without a wallet the money counts as 0.
        if (!talents.RespecIsFree && (PlayerWallet.Instance?.Money ?? 0) < cost)
            Refuse(Loc.GetOr("talent_toast_no_money", "Не хватает денег: ${0}", cost.ToString("N0")));
        else if (_respecAskedAt is null)
        {
            _respecAskedAt = Time.RealNow;
            Refresh();
        }
        else if (Time.RealNow >= _respecAskedAt + DoubleClickSeconds && talents.TryRespecForMoney())
            AfterRespec();
    }

    private void OnRespecGemsClicked()
    {
        if (TalentManager.Instance is not { } talents || talents.GetTotalSpent() < 1)
            return;
        // Kept for the callback, so that a refund equals the price shown even if the cost changes
        // while the dialog is open.
        var cost = talents.RespecGemsCost;
        // A free respec skips the dialog and is applied directly.
        if (!talents.RespecIsFree && HardCurrencyConfirmUI.Instance is { } dialog)
            dialog.Show(
                Loc.GetOr("talent_respec_title", "Переобучение"),
                Loc.GetOr("talent_respec_desc", "Сбросить все очки активного набора ({0})?", talents.GetTotalSpent()),
                cost,
                () => OnRespecGemsPaid(cost),
                source: "talent_respec"
            );
        else if (talents.TryRespecForGems())
            AfterRespec();
        else
            Refuse(NoGems);
    }

    private void OnRespecGemsPaid(int cost)
    {
        // The gems are already paid here. A missing manager counts as a refusal and leads to the
        // refund too.
        if (TalentManager.Instance?.ApplyRespecPaid() == true)
            AfterRespec();
        else
            RefundGems(cost, "переобучение");
    }

    private void AfterRespec() => Announce(Retrained, Loc.GetOr("talent_toast_respec", "Очки талантов сброшены"));

    private void OnSetClicked()
    {
        if (TalentManager.Instance is not { } talents)
            return;
        if (talents.SecondSetOwned)
            SwitchSet(talents);
        else if (HardCurrencyConfirmUI.Instance is { } dialog)
        {
            // The minutes are rounded for the text only; the cost is captured for a possible
            // refund.
            var (cost, minutes) = (talents.SecondSetGemsCost, MathF.Round(talents.SetSwitchCooldownMinutes));
            dialog.Show(
                Loc.GetOr("talent_set_buy_title", "Второй набор талантов"),
                Loc.GetOr("talent_set_buy_desc", "Второй набор распределения очков. Переключение раз в {0} мин.", minutes),
                cost,
                () => OnSecondSetPaid(cost),
                source: "talent_second_set"
            );
        }
        else if (talents.TryBuySecondSetWithGems())
            GameSfx.Play2D("iap_purchase_success");
        else
            Refuse(NoGems);
    }

    private void SwitchSet(TalentManager talents)
    {
        // The free switch is tried first, so gems are asked for only while the cooldown prevents
        // it. If it can't be skipped either, the player is told the time left.
        if (talents.TrySwitchSet())
            Announce(SetChanged, SetSwitched);
        else if (talents.CanSkipSetSwitchCooldown(out _))
            talents.RequestSwitchSetNowForGems(OnSwitchSkipDone);
        else
            Refuse(Loc.GetOr("talent_toast_cooldown", "Смена набора через {0}", FormatSeconds(talents.SetSwitchRemainingSeconds)));
    }

    private static void OnSecondSetPaid(int cost)
    {
        if (TalentManager.Instance?.GrantSecondSetPaid() == true)
            GameSfx.Play2D("iap_purchase_success");
        else
            RefundGems(cost, "второй набор");
    }

    private void OnSwitchSkipDone(GemSkipOutcome outcome)
    {
        // Applied and AlreadyDone both mean the set has changed; they differ in whether gems were
        // kept. An outcome not listed here passes without a message.
        if (outcome == GemSkipOutcome.Applied)
            Announce(SetChanged, SetSwitched);
        else if (outcome == GemSkipOutcome.AlreadyDone)
            Announce(SetChanged, Loc.GetOr("talent_set_skip_free", "Кулдаун уже прошёл — набор сменён, слитки возвращены"));
        else if (outcome == GemSkipOutcome.Unavailable)
            Refuse(GemTimerSkip.RefundMessage(outcome));
    }

    private void Announce(Signal<string> change, string news)
    {
        // Dropped before the signal, so a question asked about one set can't be confirmed against
        // the other after a switch.
        _respecAskedAt = null;
        change.Raise(news);
    }

    private void Refuse(string? reason) => Refused.Raise(reason);
}
