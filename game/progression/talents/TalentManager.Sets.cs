/*
 * Pays for respecs and for the second set, and switches between the two sets. A respec empties the
 * active set, then calls Refresh, reports and saves; a switch flips _activeSet, stamps the moment
 * and does the same. The cooldown is worked out from that moment at each read. Skipping it for
 * gems goes through a request with a callback, so SwitchForPaidGems checks the state again once
 * the gems are taken and refunds what is no longer owed.
 */
namespace Quarnby;

// Respecs, which clear the active set, and the second set.
public sealed partial class TalentManager
{
    private const string SpendCategory = "talent";

    private bool _secondSetOwned;
    private int _freeRespecs = 1;
    private int _respecCount;

    public int FreeRespecs => _freeRespecs;
    public int RespecCount => _respecCount;
    public bool RespecIsFree => _freeRespecs > 0;
    public int RespecMoneyCost => Balance.talentRespecMoneyPerPoint * GetTotalSpent();
    public int RespecGemsCost => Balance.talentRespecGems;

    public int ActiveSetIndex => _activeSet;
    public bool SecondSetOwned => _secondSetOwned;
    public int SecondSetGemsCost => Balance.talentSecondSetGems;
    public float SetSwitchCooldownMinutes => Balance.talentSetSwitchCooldownMinutes;
    public float SetSwitchCooldownFullSeconds => Math.Max(0, SetSwitchCooldownMinutes) * 60;
    /// <summary>
    /// A wait of 600 seconds begun 200 seconds ago leaves 400; SecondsLeft keeps the answer between
    /// 0 and 600.
    /// </summary>
    public long SetSwitchRemainingSeconds => SecondsLeft(LastSetSwitchUnix, SetSwitchCooldownFullSeconds);

    private long LastSetSwitchUnix
    {
        get => field = KeptMoment.Past(field);
        set;
    }

    public bool TryRespecFree()
    {
        if (!RespecIsFree)
            return false;
        // Counted down first, so that the refresh and the save inside Respec already see the new
        // number.
        _freeRespecs--;
        Respec("free", currency: null);
        return true;
    }

    /// <summary>A free one is used first.</summary>
    public bool TryRespecForMoney()
    {
        if (TryRespecFree())
            return true;
        // A missing wallet counts as a refusal, and nothing is cleared.
        if (PlayerWallet.Instance?.TrySpendMoney(RespecMoneyCost) != true)
            return false;
        Respec("money", EconomyAnalytics.Money);
        return true;
    }

    /// <summary>A free one is used first.</summary>
    public bool TryRespecForGems() =>
        TryRespecFree() || (GetTotalSpent() > 0 && PlayerWallet.Instance?.TrySpendGems(RespecGemsCost) == true && ApplyRespecPaid());

    /// <summary>For gems that a dialog has taken. On false the caller gives them back.</summary>
    public bool ApplyRespecPaid()
    {
        if (GetTotalSpent() < 1)
            return false;
        Respec("gems", EconomyAnalytics.Gems);
        return true;
    }

    /// <summary>
    /// Ownership is checked before the gems go, since GrantSecondSetPaid refuses an owner and gives
    /// nothing back itself.
    /// </summary>
    public bool TryBuySecondSetWithGems() =>
        !_secondSetOwned && PlayerWallet.Instance?.TrySpendGems(SecondSetGemsCost) == true && GrantSecondSetPaid();

    /// <summary>For gems that a dialog has taken. On false the caller gives them back.</summary>
    public bool GrantSecondSetPaid()
    {
        if (_secondSetOwned)
            return false;
        _secondSetOwned = true;
        Notify();
        EconomyAnalytics.SpendPending(SpendCategory, "second_set", EconomyAnalytics.Gems, thisFrameOnly: true);
        AnalyticsManager.Track("talent_set_buy", AnalyticsParam.Of("gems", SecondSetGemsCost));
        SaveManager.Instance?.QuickSave();
        return true;
    }

    public bool TrySwitchSet()
    {
        if (!_secondSetOwned || SetSwitchRemainingSeconds > 0)
            return false;
        SwitchSet(paid: false);
        return true;
    }

    public bool TryQuoteSetSwitchSkip(out long remaining, out int price)
    {
        (remaining, price) = (0, 0);
        if (!_secondSetOwned || !GemTimerSkip.IsEnabled(GemTimerSkip.KeyTalentSwitch, Balance.gemSkipTalentSwitch))
            return false;
        // A wait that doesn't qualify returns false with remaining filled in and price still 0, so
        // callers must go by the result.
        remaining = SetSwitchRemainingSeconds;
        if (!GemTimerSkip.Qualifies(SetSwitchCooldownFullSeconds, remaining))
            return false;
        price = GemTimerSkip.Price(remaining);
        return true;
    }

    public bool CanSkipSetSwitchCooldown(out int price) => TryQuoteSetSwitchSkip(out _, out price);

    /// <summary>Asks for gems to switch at once. When the player declines, <paramref name="onDone"/> isn't called.</summary>
    public void RequestSwitchSetNowForGems(Action<GemSkipOutcome>? onDone)
    {
        // Target and price are fixed here and kept for OnPaid, as the set may have changed and the
        // wait grown shorter by the time it runs.
        var target = 1 - _activeSet;
        var isAsked =
            TryQuoteSetSwitchSkip(out var remaining, out var charged)
            && GemTimerSkip.Request(
                GemTimerSkip.KindTalentSwitch,
                Loc.GetOr("talent_set_skip_title", "Сменить набор сейчас?"),
                Loc.GetOr(
                    "talent_set_skip_desc",
                    "Набор {0} станет активным сразу, без ожидания {1}.",
                    target + 1,
                    ResearchInfo.Clock(remaining)
                ),
                remaining,
                OnPaid
            );
        // Covers both a skip that can't be quoted and a request that GemTimerSkip turns down.
        if (!isAsked)
            onDone?.Invoke(GemSkipOutcome.NotShown);

        void OnPaid()
        {
            // A destroyed manager gives all the gems back and doesn't call onDone.
            if (IsDestroyed)
            {
                GemTimerSkip.Refund(charged, "таланты: менеджер уничтожен до подтверждения");
                return;
            }
            var outcome = SwitchForPaidGems(target, charged);
            onDone?.Invoke(outcome);
        }
    }

    public void DebugGrantSecondSet()
    {
        (_secondSetOwned, LastSetSwitchUnix) = (true, 0);
        Notify();
    }

    public void DebugAddFreeRespec()
    {
        _freeRespecs++;
        Notify();
    }

    /// <summary>Never more than the whole wait, also while no server has confirmed a clock that was set back.</summary>
    private static long SecondsLeft(long sinceUnix, float waitSeconds) =>
        Math.Clamp(sinceUnix + (long)waitSeconds - GameClock.UtcNowUnix, 0, Math.Max(0, (long)waitSeconds));

    private void Respec(string how, int? currency)
    {
        // Read before the clearing, as the report needs the points that were spent, not those of
        // the emptied set.
        var points = GetTotalSpent();
        Active.Clear();
        _respecCount++;
        Refresh();
        if (currency is { } paidIn)
            EconomyAnalytics.SpendPending(SpendCategory, "respec", paidIn, thisFrameOnly: true);
        AnalyticsManager.Track(
            "talent_respec",
            AnalyticsParam.Of("how", how),
            AnalyticsParam.Of("points", points),
            AnalyticsParam.Of("count", _respecCount)
        );
        SaveManager.Instance?.QuickSave();
    }

    private GemSkipOutcome SwitchForPaidGems(int target, int charged)
    {
        // SwitchSet toggles and knows no target, so calling it when the target is already active
        // would put the player back on the other set.
        if (!_secondSetOwned || _activeSet == target)
        {
            GemTimerSkip.Refund(charged, "таланты: набор уже сменён или не куплен");
            return GemSkipOutcome.Unavailable;
        }
        // Read before SwitchSet, which starts a new full wait.
        var remaining = SetSwitchRemainingSeconds;
        // The wait has ended meanwhile: all gems go back, the switch is made as a free one and the
        // caller hears AlreadyDone.
        if (remaining < 1)
        {
            GemTimerSkip.Refund(charged, "таланты: кулдаун смены набора истёк, пока попап был открыт");
            SwitchSet(paid: false);
            return GemSkipOutcome.AlreadyDone;
        }
        // Settles for the wait left now, not at the quote: of 50 gems taken with 10 refunded, 40
        // are tracked.
        var refund = GemTimerSkip.RefundDifference(charged, remaining, "таланты: смена набора");
        SwitchSet(paid: true);
        GemTimerSkip.Track(GemTimerSkip.KindTalentSwitch, charged - refund, remaining, 1, $"{target + 1}");
        return GemSkipOutcome.Applied;
    }

    /// <summary>
    /// The subtraction turns 0 into 1 and 1 into 0. The index changes before Refresh, so that it
    /// works on the new set. A paid switch starts the same cooldown as a free one; the flag only
    /// goes into the report.
    /// </summary>
    private void SwitchSet(bool paid)
    {
        _activeSet = 1 - _activeSet;
        LastSetSwitchUnix = GameClock.UtcNowUnix;
        Refresh();
        AnalyticsManager.Track("talent_set_switch", AnalyticsParam.Of("set", _activeSet), AnalyticsParam.Of("paid", paid));
        SaveManager.Instance?.QuickSave();
    }
}
