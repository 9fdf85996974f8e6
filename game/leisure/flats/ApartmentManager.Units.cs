/*
 * Keeps one entry for each unit of the building, from which the purchase checks, counts and
 * searches for a free unit are answered. AllocateUnits must have run before anything else here;
 * RefreshUnits then has the entries read, and TakeUnits notes the time, tells the listeners,
 * releases abandoned guest units and answers the waiting callers. Between two reads Remember
 * brings single entries up to date after the player's own purchases, sales and snapshots.
 */
namespace Quarnby;

// Who lives where, as last read from the server.
public sealed partial class ApartmentManager
{
    public const int MaxAbandonedReleasesPerRefresh = 3;

    // A day more than the server asks, so that no difference of clocks gets it refused.
    private const long AbandonedSeconds = (ApartmentService.AbandonedGuestDays + 1) * TimeSpan.SecondsPerDay;

    private readonly InFlight _unitsLoading = new();
    private readonly List<Action<bool>> _unitsCallbacks = new(4);
    private ApartmentUnitInfo[] _units = [];
    /// <summary>
    /// Null until a read has succeeded; a later failure leaves the old time and the old list in
    /// use.
    /// </summary>
    private double? _unitsLoadedAt;

    /// <summary>Entry i is unit i + 1.</summary>
    public IReadOnlyList<ApartmentUnitInfo> Units => _units;
    public bool UnitsLoaded => _unitsLoadedAt is not null;
    public bool UnitsLoading => _unitsLoading.IsOn;
    public int TotalUnits => Building.TotalUnits;
    public int FreeCount => _units.Count(static entry => entry.IsFree);

    public ApartmentUnitInfo? GetUnit(int unit) => Building.IsValidUnit(unit) ? _units[unit - 1] : null;

    /// <summary>
    /// A number outside the building has no entry and counts as free, so Precheck asks IsValidUnit
    /// first.
    /// </summary>
    public bool IsUnitFreeCached(int unit) => GetUnit(unit)?.IsFree ?? true;

    public int FreeCountInTier(int tierIndex) => FreeInTier(tierIndex).Count();

    /// <summary>0 for none.</summary>
    public int FindFirstFreeUnit(int tierIndex) => FreeInTier(tierIndex).FirstOrDefault()?.unit ?? 0;

    /// <summary>
    /// An index outside the list, -1 included, gives 0, which TryBuy takes as not for sale.
    /// </summary>
    public int GetTierPrice(int tierIndex) => Math.Max(0, Balance.apartmentTierPrices.ElementAtOrDefault(tierIndex));

    public int GetUnitPrice(int unit) => GetTierPrice(Building.TierIndexOf(unit));

    public bool IsIapUnit(int unit) => Building.GetTier(Building.TierIndexOf(unit)) is { IsIap: true };

    /// <summary>Reads the list, unless it is fresh or being read.</summary>
    public void RefreshUnits(bool force, Action<bool>? onDone = null)
    {
        // With a lifetime of 60, a list read at 100 is fresh at 130 and read again at 160. Before
        // the first read the difference is null, the comparison is false, and the list is read.
        if (!IsCloudAvailable || (!force && Time.RealNow - _unitsLoadedAt < unitsCacheTtlSeconds))
        {
            onDone?.Invoke(IsCloudAvailable);
            return;
        }
        // Added before the check for a running read, so that a caller who comes during it shares
        // its answer.
        if (onDone is not null)
            _unitsCallbacks.Add(onDone);
        if (UnitsLoading)
            return;
        _unitsLoading.Begin();
        ApartmentService.ReadUnits(Building.buildingId, _units, TakeUnits);
    }

    /// <summary>Every game that reads the list clears out a few guests who have left, so that the house doesn't fill up with them.</summary>
    public void ReleaseAbandonedGuestUnits()
    {
        var longAgo = GameClock.UtcNowUnix - AbandonedSeconds;
        // An entry without a time of last sight is passed over, since 0 would look older than any
        // limit.
        var abandoned = _units.Where(entry =>
            entry is { IsFree: false, isGuest: true, seenUnix: > 0 } && entry.seenUnix < longAgo && !entry.IsOwnedBy(ApartmentService.MyUid)
        );
        foreach (var entry in abandoned.Take(MaxAbandonedReleasesPerRefresh))
            ReleaseAbandoned(entry, entry.ownerUid);
    }

    private void ReleaseAbandoned(ApartmentUnitInfo entry, string owner) =>
        ApartmentService.ReleaseAbandoned(
            Building.buildingId,
            entry.unit,
            code =>
            {
                // The list may have been read again meanwhile, so the entry is cleared only if it
                // still shows the owner who was released.
                if (IsDestroyed || code != ApartmentService.ResultCode.Ok || !entry.IsOwnedBy(owner))
                    return;
                entry.Clear();
                OnUnitsUpdated.Raise();
            }
        );

    private void AllocateUnits() => _units = [.. Enumerable.Range(1, TotalUnits).Select(static unit => new ApartmentUnitInfo(unit))];

    /// <summary>
    /// Without the check for 0, a tier index of -1 would match units that belong to no tier.
    /// </summary>
    private IEnumerable<ApartmentUnitInfo> FreeInTier(int tierIndex) =>
        _units.Where(entry => tierIndex >= 0 && entry.IsFree && Building.TierIndexOf(entry.unit) == tierIndex);

    private void TakeUnits(bool ok)
    {
        if (IsDestroyed)
            return;
        _unitsLoading.End();
        if (ok)
        {
            _unitsLoadedAt = Time.RealNow;
            OnUnitsUpdated.Raise();
            ReleaseAbandonedGuestUnits();
        }
        // Comes last, so that callers who are told of success find the new list in place.
        AnswerWaiting(ok);
    }

    private void AnswerWaiting(bool ok)
    {
        // Copied and cleared first: a callback that calls RefreshUnits again then joins the next
        // read and doesn't disturb this loop.
        Action<bool>[] waiting = [.. _unitsCallbacks];
        _unitsCallbacks.Clear();
        foreach (var callback in waiting)
            callback.Raise(ok);
    }

    /// <summary>
    /// A null record stands for a unit without an owner, as after a sale. Flats in other buildings
    /// have no entry here and are ignored.
    /// </summary>
    private void Remember(string bid, int unit, ApartmentUnitJson? record)
    {
        if (bid == Building.buildingId)
            GetUnit(unit)?.Apply(record);
    }
}
