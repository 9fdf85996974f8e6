/*
 * Runs the respec and second-set buttons: the Refresh methods write their labels and state, and
 * the click handlers act on what the manager says at that moment. A respec for money goes straight
 * to the manager. Respecs for gems and the second set first ask through HardCurrencyConfirmUI, and
 * its OnPaid callback either delivers or refunds. A set change ends in AfterSwitch, which drops
 * the staged points and redraws.
 */
namespace Quarnby;

// Respecs and the second set.
public sealed partial class TalentPanelUI
{
    public Button respecMoneyButton = null!;
    public Label respecMoneyLabel = null!;
    public Button respecGemsButton = null!;
    public Label respecGemsLabel = null!;
    public Button setButton = null!;
    public Label setLabel = null!;

    private float _cooldownTimer;

    private static string RespecDoneText => Loc.GetOr("talent_toast_respec", "Очки талантов сброшены");
    private static string SwitchedText => Loc.GetOr("talent_toast_switched", "Активен набор {0}", Talents.ActiveSetIndex + 1);

    /// <summary>
    /// Under an hour the time is left to ResearchInfo.Clock; from 3600 on, seconds are dropped:
    /// 7380 gives 2 hours and 03 minutes.
    /// </summary>
    private static string FormatSeconds(long seconds) =>
        seconds < 3600
            ? ResearchInfo.Clock(seconds)
            : Loc.GetOr("talent_hours_minutes", "{0} ч {1:00} мин", seconds / 3600, seconds / 60 % 60);

    private void RefreshRespecButtons()
    {
        var hasSpent = Talents.GetTotalSpent() > 0;
        respecMoneyButton.IsInteractable = hasSpent;
        respecMoneyLabel.Text = Talents.RespecIsFree
            ? Loc.GetOr("talent_respec_free", "Переобучение: бесплатно ({0})", Talents.FreeRespecs)
            : Loc.GetOr("talent_respec_money", "Переобучение: ${0}", $"{Talents.RespecMoneyCost:N0}");
        // Gems are offered only when there is something to reset and no free respec left to use
        // instead.
        respecGemsButton.Show(hasSpent && !Talents.RespecIsFree);
        respecGemsLabel.Text = Loc.GetOr("talent_respec_gems", "Переобучение: {0} сл.", Talents.RespecGemsCost);
    }

    private void RefreshSetButton()
    {
        _cooldownTimer = 1;
        // Sets are numbered from 1 on screen: index 0 shows as 1 with 2 as the other, index 1 as 2
        // with 1 as the other.
        var (active, other, wait) = (Talents.ActiveSetIndex + 1, 2 - Talents.ActiveSetIndex, Talents.SetSwitchRemainingSeconds);
        var canSkip = Talents.CanSkipSetSwitchCooldown(out var price);
        // The button stays live when a click can lead somewhere: to buying the set, to switching
        // now, or to paying past the wait. Keep these cases in step with the label below and with
        // OnSetClicked.
        setButton.IsInteractable = !Talents.SecondSetOwned || wait < 1 || canSkip;
        setLabel.Text =
            !Talents.SecondSetOwned ? Loc.GetOr("talent_set_buy", "Второй набор: {0} сл.", Talents.SecondSetGemsCost)
            : wait < 1 ? Loc.GetOr("talent_set_switch", "Набор {0} → {1}", active, other)
            : canSkip ? Loc.GetOr("talent_set_skip", "Набор {0} → {1} сейчас: {2} сл. ({3})", active, other, price, FormatSeconds(wait))
            : Loc.GetOr("talent_set_cooldown", "Набор {0} · смена через {1}", active, FormatSeconds(wait));
    }

    private static void OnRespecMoneyClicked() =>
        Toast(
            Talents.TryRespecForMoney()
                ? RespecDoneText
                : Loc.GetOr("talent_toast_no_money", "Не хватает денег: ${0}", $"{Talents.RespecMoneyCost:N0}")
        );

    private static void OnRespecGemsClicked()
    {
        // The price is kept from before the question, so that a refund returns the amount the
        // player was shown even if the cost changes meanwhile.
        var cost = Talents.RespecGemsCost;
        var question = Loc.GetOr("talent_respec_desc", "Сбросить все {0} очков активного набора?", Talents.GetTotalSpent());
        HardCurrencyConfirmUI.Instance?.Show(
            Loc.GetOr("talent_respec_title", "Переобучение"),
            question,
            cost,
            OnPaid,
            source: "talent_respec"
        );

        void OnPaid()
        {
            // Comparing with true makes a manager that has gone count as a failure, so the gems go
            // back in that case too.
            if (TalentManager.Instance?.ApplyRespecPaid() == true)
                Toast(RespecDoneText);
            else
                RefundGems(cost, "переобучение");
        }
    }

    private void OnSetClicked()
    {
        // The order matters: the ordinary switch is tried before the paid one, so gems come into
        // play only when it is refused. The paid path answers later, through OnSwitchSkipDone.
        if (!Talents.SecondSetOwned)
            OfferSecondSet();
        else if (Talents.TrySwitchSet())
            AfterSwitch(SwitchedText);
        else if (Talents.CanSkipSetSwitchCooldown(out _))
            Talents.RequestSwitchSetNowForGems(OnSwitchSkipDone);
        else
            Toast(Loc.GetOr("talent_toast_cooldown", "Смена набора через {0}", FormatSeconds(Talents.SetSwitchRemainingSeconds)));
    }

    private static void OfferSecondSet()
    {
        // Cost is captured here for the same reason as in the respec: the callback may have to
        // refund it.
        var (cost, minutes) = (Talents.SecondSetGemsCost, Maths.Round(Talents.SetSwitchCooldownMinutes));
        var offer = Loc.GetOr("talent_set_buy_desc", "Второй набор распределения очков. Переключение раз в {0} мин.", minutes);
        HardCurrencyConfirmUI.Instance?.Show(
            Loc.GetOr("talent_set_buy_title", "Второй набор талантов"),
            offer,
            cost,
            OnPaid,
            source: "talent_second_set"
        );

        void OnPaid()
        {
            if (TalentManager.Instance?.GrantSecondSetPaid() == true)
                GameSfx.Play2D("iap_purchase_success");
            else
                RefundGems(cost, "второй набор");
        }
    }

    private void OnSwitchSkipDone(GemSkipOutcome outcome)
    {
        // Applied and AlreadyDone both mean that the set has changed, so both must go through
        // AfterSwitch. Other outcomes just show a message and leave the staged points alone.
        if (outcome == GemSkipOutcome.Applied)
            AfterSwitch(SwitchedText);
        else if (outcome == GemSkipOutcome.AlreadyDone)
            AfterSwitch(Loc.GetOr("talent_set_skip_free", "Кулдаун уже прошёл — набор сменён, слитки возвращены"));
        else
            Toast(GemTimerSkip.RefundMessage(outcome));
    }

    private void AfterSwitch(string message)
    {
        // Points were staged against the set that was active before, so they have to go before
        // RefreshAll reads the new one.
        _pending.Clear();
        Toast(message);
        RefreshAll();
    }

    private static void RefundGems(int cost, string what)
    {
        GemTimerSkip.Refund(cost, what);
        Log.Warning($"[TalentPanelUI] Услуга не оказана ({what}) — возврат {cost} слитков");
    }
}
