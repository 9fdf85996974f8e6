/*
 * Sells shortcuts for market deals: a permanent second slot, a better chance for a video, an
 * instant end to negotiations and the end of a product's cooldown. Each request checks that the
 * offer applies, opens a dialog or video and leaves the change to a callback. As time goes on
 * meanwhile, the callbacks for deals and cooldowns compare what they find with what was captured
 * at the request, and paid skips that no longer fit are refunded. Changes that take effect end in
 * NotifyAndSave.
 */
namespace Quarnby;

// What gems and videos buy. Their answers come later, so each looks again whether it is still the same deal or wait.
public sealed partial class MarketDealManager
{
    public const long AdBoostMinSeconds = 45;
    public const string AdBoostPlacement = "market_deal_boost";

    public bool SecondSlotBought => _secondSlotBought;
    public int SecondSlotGemsCost => Cfg.marketSecondDealSlotGemsCost;
    /// <summary>
    /// Turns minutes into seconds and treats a negative setting as no cooldown: 10 gives 600, -5
    /// gives 0.
    /// </summary>
    public float ProductCooldownFullSeconds => Math.Max(0, Cfg.marketDealProductCooldownRealMinutes) * 60;

    public void RequestUnlockSecondSlot()
    {
        // Only the bought flag blocks the purchase. A player whose senior manager already opened
        // the slot may still buy it, and the description then explains what is gained.
        if (_secondSlotBought)
            return;
        if (HardCurrencyConfirmUI.Instance is not { } dialog)
        {
            Log.Warning("[MarketDealManager] HardCurrencyConfirmUI не найден!");
            return;
        }
        var description = HasSeniorManager
            ? Loc.GetOr(
                "market_slot2_desc_senior",
                "У вас Senior-менеджер: 2-й слот уже открыт им. Покупка закрепит слот навсегда (не зависит от менеджера)."
            )
            : Loc.GetOr("market_slot2_desc", "Две сделки смогут идти одновременно.");
        dialog.Show(
            Loc.GetOr("market_slot2_title", "Второй слот сделок"),
            description,
            SecondSlotGemsCost,
            Paid,
            source: "market_second_slot"
        );

        void Paid()
        {
            _secondSlotBought = true;
            NotifyAndSave();
        }
    }

    /// <summary>
    /// Exactly 45 seconds left is too late, as the comparison is strict. The gap up to the chance
    /// cap must also be worthwhile: with a cap of 80, a chance of 78 and a useful minimum of 5, the
    /// gap of 2 refuses the boost.
    /// </summary>
    public bool CanUseAdBoost(int slotIndex) =>
        GetDeal(slotIndex) is { AdBoostUsed: false, RemainingSeconds: > AdBoostMinSeconds } deal
        && Cfg.marketDealAdChanceBonus > 0
        && GetChanceCap(deal.IsGood) - deal.ChanceAtStart >= Cfg.marketDealAdMinUseful;

    /// <param name="stillWanted">Asked before a video that had to be loaded first is shown.</param>
    public void RequestAdBoost(int slotIndex, Action? onNotRewarded = null, Func<bool>? stillWanted = null)
    {
        if (!CanUseAdBoost(slotIndex) || !RewardedPointsManager.HasQuota(RewardedPointId.MarketDealBoost))
            return;
        if (AdsManager.Instance is not { } ads)
        {
            onNotRewarded?.Invoke();
            return;
        }
        // Not null here, because CanUseAdBoost has just matched a deal in this slot. The callbacks
        // keep this reference to tell it from a later deal in the same slot.
        var deal = _deals[slotIndex]!;
        var resolved = false;
        ads.ShowRewarded(AdBoostPlacement, Rewarded, NotRewarded);
        // Either callback may already have run inside ShowRewarded, and then there is no video
        // left to guard. Otherwise the guard repeats the full check, and a missing stillWanted
        // counts as yes.
        if (!resolved)
            ads.SetPendingRewardedGuard(
                AdBoostPlacement,
                () => StillHolds(slotIndex, deal) && CanUseAdBoost(slotIndex) && stillWanted?.Invoke() != false
            );

        void Rewarded()
        {
            resolved = true;
            // Looser than the check before the video: the time left and the useful minimum no
            // longer matter, only that the same deal is unboosted and not waiting to be claimed.
            if (!StillHolds(slotIndex, deal) || deal.AdBoostUsed || deal.IsWaitingClaim)
                return;
            // Capped, so the last boost may add less than the full bonus. The quota is counted
            // only once the boost is really applied.
            deal.ChanceAtStart = Math.Min(deal.ChanceAtStart + Cfg.marketDealAdChanceBonus, GetChanceCap(deal.IsGood));
            deal.AdBoostUsed = true;
            RewardedPointsManager.CountUse(RewardedPointId.MarketDealBoost);
            NotifyAndSave();
        }

        void NotRewarded()
        {
            resolved = true;
            onNotRewarded?.Invoke();
        }
    }

    public static int GetSpeedUpPrice(MarketDeal deal) => GemSpeedUpHelper.GetSpeedUpPrice(deal.RemainingSeconds / 60f);

    /// <summary>It only ends the wait: the next tick draws the result with the usual chance.</summary>
    public void RequestSpeedUp(int slotIndex)
    {
        // Turns away an empty slot as well as a finished deal.
        if (GetDeal(slotIndex) is not { HasFinished: false } deal)
            return;
        // Fixed at the request, so that a refund is priced by the same minutes that the dialog was
        // given and not by the shorter time left later.
        var minutes = deal.RemainingSeconds / 60f;
        GemSpeedUpHelper.RequestSpeedUp(
            Loc.GetOr("market_speedup_title", "Ускорить переговоры"),
            Loc.GetOr("market_speedup_desc", "Менеджер закроет сделку мгновенно."),
            minutes,
            Paid,
            source: "market_deal"
        );

        void Paid()
        {
            // The deal may have ended by itself or been replaced while the dialog was open. The
            // gems then go back and the slot is left alone.
            if (!StillHolds(slotIndex, deal) || deal.HasFinished)
            {
                PlayerWallet.Instance?.AddGems(GemSpeedUpHelper.GetSpeedUpPrice(minutes));
                return;
            }
            deal.EndUnix = GameClock.UtcNowUnix;
            NotifyAndSave();
        }
    }

    /// <summary>
    /// Never charges for more than one full cooldown. If 900 seconds are left but the setting now
    /// gives 600, the price is based on 600.
    /// </summary>
    public long GetCooldownRemainingForPrice(ResourceType type) =>
        Math.Min(GetProductCooldownRemaining(type), (long)ProductCooldownFullSeconds);

    public bool CanSkipProductCooldown(ResourceType type, out int price) => TryQuoteCooldownSkip(type, out _, out price);

    /// <summary>
    /// A false answer always leaves the price at 0, but remaining may be filled in if the wait
    /// merely fails to qualify.
    /// </summary>
    public bool TryQuoteCooldownSkip(ResourceType type, out long remaining, out int price)
    {
        (remaining, price) = (0, 0);
        if (!GemTimerSkip.IsEnabled(GemTimerSkip.KeyMarketCooldown, Cfg.gemSkipMarketCooldown))
            return false;
        remaining = GetCooldownRemainingForPrice(type);
        if (!GemTimerSkip.Qualifies(ProductCooldownFullSeconds, remaining))
            return false;
        price = GemTimerSkip.Price(remaining);
        return true;
    }

    public void RequestProductCooldownSkip(ResourceType type, Action<GemSkipOutcome>? onDone = null)
    {
        // The end time identifies this particular cooldown, so it is taken before the dialog opens
        // and compared after payment.
        var untilAtRequest = CooldownEnd(type);
        var isAsked =
            TryQuoteCooldownSkip(type, out var remaining, out var price)
            && GemTimerSkip.Request(
                GemTimerSkip.KindMarketCooldown,
                Loc.GetOr("market_cooldown_skip_title", "Найти покупателей сейчас?"),
                Loc.GetOr("market_cooldown_skip_desc", "Спрос на «{0}» вернётся сразу.", GetProductName(type)),
                remaining,
                () => Paid(price)
            );
        // Covers both a failed quote and a request that wasn't put to the player, so the caller
        // gets an answer in either case.
        if (!isAsked)
            onDone?.Invoke(GemSkipOutcome.NotShown);

        void Paid(int charged)
        {
            // With the manager gone there is no cooldown left to change, so the charge is returned
            // in full and onDone isn't called.
            if (IsDestroyed)
            {
                GemTimerSkip.Refund(charged, "рынок: менеджер уничтожен до подтверждения");
                return;
            }
            var outcome = SettleCooldownSkip(type, untilAtRequest, charged);
            onDone?.Invoke(outcome);
        }
    }

    /// <summary>
    /// The destroyed check comes first, so the slots aren't read after the manager is gone.
    /// </summary>
    private bool StillHolds(int slotIndex, MarketDeal deal) => !IsDestroyed && _deals[slotIndex] == deal;

    private GemSkipOutcome SettleCooldownSkip(ResourceType type, long untilAtRequest, int charged)
    {
        var left = GetCooldownRemainingForPrice(type);
        // Expiry is tested before the end time, so a cooldown that simply ran out is reported as
        // AlreadyDone rather than Unavailable.
        if (left < 1)
        {
            GemTimerSkip.Refund(charged, $"рынок: кулдаун {type} истёк, пока попап был открыт");
            return GemSkipOutcome.AlreadyDone;
        }
        // A different end time means another cooldown has begun, which the player didn't agree to
        // pay for.
        if (CooldownEnd(type) != untilAtRequest)
        {
            GemTimerSkip.Refund(charged, $"рынок: кулдаун {type} сменился, пока попап был открыт");
            return GemSkipOutcome.Unavailable;
        }
        // The wait may have shrunk while the dialog was open, so part of the price can go back. If
        // 10 was charged and 4 is returned, 6 is recorded as spent.
        var kept = charged - GemTimerSkip.RefundDifference(charged, left, $"рынок: кулдаун {type}");
        _productCooldownUntil.Remove(type);
        GemTimerSkip.Track(GemTimerSkip.KindMarketCooldown, kept, left, 1, type.ToString());
        NotifyAndSave();
        return GemSkipOutcome.Applied;
    }
}
