namespace Quarnby;

// Retraining, and the second set of talents.
public sealed partial class TalentTreePanelUI
{
    public Button respecMoneyButton = null!,
        respecGemsButton = null!,
        setButton = null!;
    public Label respecMoneyLabel = null!,
        respecGemsLabel = null!,
        setLabel = null!;

    private static string NoGems => Loc.GetOr("trader_err_no_gems", "Не хватает слитков");
    private static string SetSwitched =>
        Loc.GetOr("talent_toast_switched", "Активен набор {0}", (TalentManager.Instance?.ActiveSetIndex ?? 0) + 1);

    public static string FormatSeconds(long seconds) => ResearchInfo.Clock(seconds);

    private static void RefundGems(int cost, string what)
    {
        if (cost < 1)
            return;
        PlayerWallet.Instance?.AddGems(cost);
        Log.Warning($"[TalentTreePanel] Услуга не оказана ({what}) — возврат {cost} слитков");
    }

    private void RefreshRespecButtons(TalentManager talents)
    {
        var hasSpent = talents.GetTotalSpent() > 0;
        respecMoneyButton.IsInteractable = hasSpent;
        respecMoneyLabel.Text = talents.RespecIsFree
            ? Loc.GetOr("talent_respec_free", "Переобучение: бесплатно ({0})", talents.FreeRespecs)
            : Loc.GetOr("talent_respec_money", "Переобучение: ${0}", talents.RespecMoneyCost.ToString("N0"));
        respecGemsButton.Show(hasSpent && !talents.RespecIsFree);
        respecGemsLabel.Text = Loc.GetOr("talent_respec_gems", "Переобучение: {0} сл.", talents.RespecGemsCost);
    }

    private void RefreshSetButton(TalentManager talents)
    {
        var (active, other, wait) = (talents.ActiveSetIndex + 1, 2 - talents.ActiveSetIndex, talents.SetSwitchRemainingSeconds);
        var canPress = true;
        if (!talents.SecondSetOwned)
            setLabel.Text = Loc.GetOr("talent_set_buy", "Второй набор: {0} сл.", talents.SecondSetGemsCost);
        else if (wait < 1)
            setLabel.Text = Loc.GetOr("talent_set_switch", "Набор {0} → {1}", active, other);
        else if (talents.CanSkipSetSwitchCooldown(out var price))
            setLabel.Text = Loc.GetOr(
                "talent_set_skip",
                "Набор {0} → {1} сейчас: {2} сл. ({3})",
                active,
                other,
                price,
                FormatSeconds(wait)
            );
        else
            (setLabel.Text, canPress) = (
                Loc.GetOr("talent_set_cooldown", "Набор {0} · смена через {1}", active, FormatSeconds(wait)),
                false
            );
        setButton.IsInteractable = canPress;
    }

    private void OnRespecMoneyClicked()
    {
        if (TalentManager.Instance is not { } talents || talents.GetTotalSpent() < 1)
            return;
        var cost = talents.RespecMoneyCost;
        if (talents.TryRespecFree() || talents.TryRespecForMoney())
            AfterRespec();
        else
            Refuse(Loc.GetOr("talent_toast_no_money", "Не хватает денег: ${0}", cost.ToString("N0")));
    }

    private void OnRespecGemsClicked()
    {
        if (TalentManager.Instance is not { } talents || talents.GetTotalSpent() < 1)
            return;
        var cost = talents.RespecGemsCost;
        if (!talents.RespecIsFree && HardCurrencyConfirmUI.Instance is { } dialog)
            dialog.Show(
                Loc.GetOr("talent_respec_title", "Переобучение"),
                Loc.GetOr("talent_respec_desc", "Сбросить все {0} очков активного набора?", talents.GetTotalSpent()),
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
        if (TalentManager.Instance?.ApplyRespecPaid() == true)
            AfterRespec();
        else
            RefundGems(cost, "переобучение");
    }

    private void AfterRespec() => StartAfresh(Loc.GetOr("talent_toast_respec", "Очки талантов сброшены"));

    private void OnSetClicked()
    {
        if (TalentManager.Instance is not { } talents)
            return;
        if (talents.SecondSetOwned)
            SwitchSet(talents);
        else if (HardCurrencyConfirmUI.Instance is { } dialog)
        {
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
        if (talents.TrySwitchSet())
            StartAfresh(SetSwitched);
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
        if (outcome == GemSkipOutcome.Applied)
            StartAfresh(SetSwitched);
        else if (outcome == GemSkipOutcome.AlreadyDone)
            StartAfresh(Loc.GetOr("talent_set_skip_free", "Кулдаун уже прошёл — набор сменён, слитки возвращены"));
        else if (outcome == GemSkipOutcome.Unavailable)
            Refuse(GemTimerSkip.RefundMessage(outcome));
    }
}
