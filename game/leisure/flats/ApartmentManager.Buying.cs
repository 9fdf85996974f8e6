/*
 * Carries a purchase from the first checks to an owned flat or a refund. TryBuy and
 * ClaimWithEntitlement share Precheck and StartClaim, which notes the claim in the save; SendClaim
 * sends it, and HandleClaimResult sorts the answer into completion, a second look or a later
 * retry. The claim in the save is the state that these steps share, and it stays there until the
 * flat is held or the money goes back. RetryPendingClaim enters the same path again from the
 * reconciliation and from KeepUp, so the steps must bear being repeated for one claim.
 */
using static Quarnby.ApartmentPurchaseResult;
using ResultCode = Quarnby.ApartmentService.ResultCode;

namespace Quarnby;

// The money is taken first. The claim is then repeated until the server says yes or no, and a no is read back before it is believed.
public sealed partial class ApartmentManager
{
    private readonly InFlight _claimInFlight = new();
    /// <summary>
    /// Far enough back that a claim found in a loaded save needn't wait: even at a clock reading of
    /// 0 the difference is 999, above PendingRetrySeconds.
    /// </summary>
    private double _lastClaimAttempt = -999;

    public bool IsPurchasePending => Claim.active;
    /// <summary>
    /// Units count from 1, so 0 matches none, and an answer that comes after the claim was cleared
    /// fails the comparison in TakesAnswerFor.
    /// </summary>
    public int PendingUnit => IsPurchasePending ? Claim.unit : 0;

    private ApartmentPendingClaim Claim => _save.pending;

    /// <summary>After <see cref="ApartmentPurchaseResult.Started"/>, the outcome follows in <see cref="OnPurchaseResult"/>.</summary>
    public ApartmentPurchaseResult TryBuy(int unit) =>
        Precheck(unit, requireIap: false) ?? (GetUnitPrice(unit) is > 0 and var price ? StartClaim(unit, price, false) : NotConfigured);

    /// <summary>
    /// The price is noted as 0 because the store was paid, not the wallet, so a failed claim
    /// returns no money and leaves the entitlement as it was.
    /// </summary>
    public ApartmentPurchaseResult ClaimWithEntitlement(int unit) =>
        HasIapEntitlement ? Precheck(unit, requireIap: true) ?? StartClaim(unit, 0, true) : NoEntitlement;

    /// <summary>What stands in the way, or null.</summary>
    private ApartmentPurchaseResult? Precheck(int unit, bool requireIap) =>
        !IsCloudAvailable ? NoCloud
        : !CanPurchase ? SignInRequired
        : !_loaded ? ListNotLoaded
        : !IsFullyReconciled ? NotSynced
        : HasApartment ? AlreadyOwned
        : IsPurchasePending || _claimInFlight.IsOn ? PurchasePending
        : !Building.IsValidUnit(unit) ? InvalidUnit
        : Building.TierIndexOf(unit) < 0 ? NotConfigured
        : IsIapUnit(unit) != requireIap ? (requireIap ? NotIapTier : IapTierRequiresIap)
        : !UnitsLoaded ? ListNotLoaded
        : !IsUnitFreeCached(unit) ? Occupied
        : null;

    private ApartmentPurchaseResult StartClaim(int unit, int price, bool paidWithIap)
    {
        // Saves are held so that none can catch the money gone without the claim that accounts for
        // it.
        using (SaveManager.Instance?.HoldSaves())
        {
            // Without a wallet the result is null, which isn't true either, so it counts as too
            // little money. Nothing has been noted by then.
            if (!paidWithIap && PlayerWallet.Instance?.TrySpendMoney(price) != true)
                return NotEnoughMoney;
            EconomyAnalytics.SpendPending("apartment", null, EconomyAnalytics.Money, thisFrameOnly: true);
            Claim.Set(Building.buildingId, unit, price, paidWithIap, GameClock.UtcNowUnix);
        }
        // A claim that the disk doesn't know of would be a flat for nothing after a crash.
        if (SaveManager.Instance?.Save() != true)
        {
            // Nothing has been sent yet, so the claim can be dropped and the money returned
            // without asking the server.
            RefundClaim();
            return NotSaved;
        }
        SendClaim();
        return ApartmentPurchaseResult.Started;
    }

    private void RetryPendingClaim()
    {
        if (!IsPurchasePending || _claimInFlight.IsOn || Claim.buildingId != Building.buildingId)
            return;
        if (HasApartment)
            WithdrawClaim(Claim.unit);
        else
            SendClaim();
    }

    private void SendClaim()
    {
        BeginClaimAttempt();
        // The record takes its time from the claim, so a retry doesn't move the date since when
        // the flat is held.
        var (unit, record) = (Claim.unit, BuildSnapshot(Claim.ts, Claim.paidWithIap));
        ApartmentService.Claim(Claim.buildingId, unit, record, code => HandleClaimResult(code, unit, record));
    }

    private void HandleClaimResult(ResultCode code, int unit, ApartmentUnitJson record)
    {
        if (!TakesAnswerFor(unit))
            return;
        // Only Ok and Denied can settle the claim. After any other code it stays in the save, and
        // KeepUp sends it again once PendingRetrySeconds have passed since the last attempt.
        if (code == ResultCode.Ok)
            CompleteClaim(unit, record);
        else if (code == ResultCode.Denied)
            VerifyRefusal(unit, record.o);
        else
            OnPurchaseResult.Raise(PendingNetwork, unit);
    }

    private void VerifyRefusal(int unit, string uid)
    {
        // TakesAnswerFor has just ended the request. Begun anew, it keeps RetryPendingClaim from
        // sending the claim again while the record is being read.
        _claimInFlight.Begin();
        ApartmentService.ReadUnit(
            Claim.buildingId,
            unit,
            (ok, record) =>
            {
                if (!TakesAnswerFor(unit))
                    return;
                // If an earlier claim got through and its answer was lost, the record already
                // bears this user's uid and the purchase is complete. Another owner means Occupied
                // and no record means Denied, both with a refund.
                if (!ok)
                    OnPurchaseResult.Raise(PendingNetwork, unit);
                else if (record?.o == uid)
                    CompleteClaim(unit, record);
                else
                    FailClaimWithRefund(unit, record is null ? Denied : Occupied);
            }
        );
    }

    /// <summary>Another flat was bought elsewhere meanwhile. Sent again, the claim would put that one out of the index for good.</summary>
    private void WithdrawClaim(int unit)
    {
        // The flat held is the very one that was claimed, so the claim is fulfilled and nothing is
        // paid back.
        if (Holds(Claim.buildingId, unit))
        {
            Claim.Clear();
            return;
        }
        BeginClaimAttempt();
        var (bid, uid) = (Claim.buildingId, ApartmentService.MyUid);
        ApartmentService.ReadUnit(
            bid,
            unit,
            (ok, record) =>
            {
                // If the claim did get through, the unit has to be released before the refund, or
                // the player would have both the flat and the money.
                if (ok && record?.o == uid)
                    ApartmentService.ReleaseAbandoned(bid, unit, code => Withdrawn(code == ResultCode.Ok));
                else
                    Withdrawn(ok);
            }
        );

        void Withdrawn(bool ok)
        {
            // TakesAnswerFor stands first because it also ends the request, which must happen on
            // failure too. The claim then stays, and a later retry withdraws it again.
            if (TakesAnswerFor(unit) && ok)
                FailClaimWithRefund(unit, AlreadyOwned);
        }
    }

    private void BeginClaimAttempt()
    {
        _claimInFlight.Begin();
        _lastClaimAttempt = Time.RealNow;
    }

    private bool TakesAnswerFor(int unit)
    {
        _claimInFlight.End();
        return !IsDestroyed && PendingUnit == unit;
    }

    private void CompleteClaim(int unit, ApartmentUnitJson record)
    {
        // The server's time comes first, then the claim's, then the present. Claim is read here
        // and cleared only below.
        _save.SetOwnership(Claim.buildingId, unit, SinceOrNow(record.ts > 0 ? record.ts : Claim.ts), Claim.price, Claim.paidWithIap);
        // PaidWithIap already speaks of the flat set in the line above, so an entitlement is used
        // up only by a flat that was paid with it.
        _save.iapEntitlement &= !PaidWithIap;
        (_save.lastSnapshotHash, _save.lastSeenDateUtc) = (SnapshotHash(), GameClock.TodayUtc);
        Claim.Clear();
        Remember(BuildingId, unit, record);
        QuickSave();
        Report(PaidWithIap ? "apt_buy_iap" : "apt_buy", unit);
        EnsureDoorCode();
        OnApartmentChanged.Raise();
        OnPurchaseResult.Raise(Success, unit);
    }

    private void FailClaimWithRefund(int unit, ApartmentPurchaseResult result)
    {
        RefundClaim();
        QuickSave();
        OnPurchaseResult.Raise(result, unit);
        // The cached list showed this unit as free, so it is read again even if it is still fresh.
        if (result == Occupied)
            RefreshUnits(force: true);
    }

    private void RefundClaim()
    {
        // Read before Clear, which ends the claim that the price belongs to.
        var refund = Claim.paidWithIap ? 0 : Claim.price;
        Claim.Clear();
        PayBack(refund);
    }

    private static void PayBack(int refund)
    {
        if (refund > 0)
            PlayerWallet.Instance?.AddMoneyUntracked(refund);
    }

    private static long SinceOrNow(long unix) => unix > 0 ? unix : GameClock.UtcNowUnix;
}
