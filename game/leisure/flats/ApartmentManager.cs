namespace Quarnby;

/// <summary>
/// The player's flat. Money lies in the save and ownership on the server, so whatever moves both is noted on the disk before it is
/// sent, and settled by the reconciliation if no answer comes.
/// </summary>
public sealed partial class ApartmentManager : Manager<ApartmentManager>, ISaved<ApartmentSaveData>
{
    public const float RequestTimeoutSeconds = 25;
    public const float PendingRetrySeconds = 30;
    public const float ReconcileRetrySeconds = 15;
    public const int HeartbeatCheckSeconds = 60;

    public ApartmentBuildingData? building;
    public float unitsCacheTtlSeconds = 60;
    public bool readUnitsOnStart = true;

    /// <summary>Loaded, bought, sold, lost or restored; or the entitlement or the layout has changed.</summary>
    public Signal OnApartmentChanged { get; } = new();
    public Signal OnUnitsUpdated { get; } = new();

    /// <summary>With the number of the flat.</summary>
    public Signal<ApartmentPurchaseResult, int> OnPurchaseResult { get; } = new();

    /// <summary>Whether it was sold, and the refund.</summary>
    public Signal<bool, int> OnSellResult { get; } = new();
    public Signal OnDoorCodeChanged { get; } = new();

    private ApartmentSaveData _save = new();
    private bool _loaded;
    private float _tick;
    private int _heartbeatTick;

    public static bool IsGuestOwner => CloudAuthManager.Instance is { IsGuestSession: true };

    public ApartmentBuildingData Building => building!;
    public bool IsLoaded => _loaded;
    public bool IsCloudAvailable => ApartmentService.IsAvailable;
    public bool CanPurchase => ApartmentService.CanPurchase;
    public bool HasApartment => _save.HasApartment;
    public string BuildingId => _save.buildingId;
    public int Unit => _save.unit;
    public bool PaidWithIap => _save.paidWithIap;
    public int PricePaid => _save.pricePaid;
    public long SinceUnix => _save.sinceUnix;
    public int Floor => HasApartment ? Building.FloorOf(Unit) : 0;
    public int TierIndex => HasApartment ? Building.TierIndexOf(Unit) : -1;
    public ApartmentTierData? Tier => Building.GetTier(TierIndex);
    public string Address => AddressOf(_save);
    public bool HasIapEntitlement => _save.iapEntitlement && !HasStoreFlatElsewhere;
    public int Comfort => _save.comfortCached;
    public int ComfortStars => FurnitureTexts.StarsCount(Comfort);
    public int FurnitureCount => FurnitureDecor.CountItems(_save.decor);

    /// <summary>He has a flat, and it is in <see cref="Building"/>.</summary>
    public bool LivesHere => HasApartment && BuildingId == Building.buildingId;

    /// <summary>The key of the newest letter that the news have told of.</summary>
    [System.Diagnostics.CodeAnalysis.AllowNull]
    public string MailNewsWatermark
    {
        get => _save.mailNewsWatermark;
        set => _save.mailNewsWatermark = value ?? "";
    }

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Created()
    {
        if (building is null)
            Log.Warning("[ApartmentManager] ApartmentBuildingData не назначен — рантайм-дефолт «Дом №1» 6×10.");
        building ??= ApartmentBuildingData.CreateDefault();
        AllocateUnits();
    }

    protected override void Frame()
    {
        _tick += Time.RealDelta;
        if (_tick < 1)
            return;
        _tick = 0;
        if (!_loaded || !IsCloudAvailable)
            return;
        NoticeOtherUser();
        GiveUpOnSilence();
        if (!_reconciled && Time.RealNow >= _nextReconcileAt)
            Reconcile();
        else if (IsFullyReconciled)
            KeepUp();
    }

    public void QuickSave() => SaveManager.Instance?.QuickSave();

    /// <summary>When the store delivers its product.</summary>
    public void GrantIapEntitlement()
    {
        ApartmentIapLedger.MarkOwned();
        AnnounceEntitlementIfChanged();
    }

    /// <summary>What was bought on this device can be moved into as long as no flat stands for it. True when that is news.</summary>
    public bool SyncEntitlementFromLedger()
    {
        var had = _save.iapEntitlement;
        _save.iapEntitlement = !(HasApartment && PaidWithIap) && (had || ApartmentIapLedger.IsOwned);
        return _save.iapEntitlement != had;
    }

    private void AnnounceEntitlementIfChanged()
    {
        if (!SyncEntitlementFromLedger())
            return;
        QuickSave();
        OnApartmentChanged.Raise();
    }

    // Late answers are still handled, but for those of a reconciliation.
    private void GiveUpOnSilence()
    {
        if (_unitsLoading.GivesUp())
            AnswerWaiting(false);
        if (_reconciling.GivesUp())
            RetryLater();
        if (_sellInFlight.GivesUp())
            DoubtSale();
        _claimInFlight.GivesUp();
        _snapshotInFlight.GivesUp();
        _doorCodeInFlight.GivesUp();
    }

    private void KeepUp()
    {
        if (Time.RealNow - _lastClaimAttempt >= PendingRetrySeconds)
            RetryPendingClaim();
        if (++_heartbeatTick < HeartbeatCheckSeconds)
            return;
        _heartbeatTick = 0;
        PublishSnapshotIfNeeded(force: false);
        EnsureDoorCode();
    }

    private bool Holds(string bid, int unit) => HasApartment && BuildingId == bid && Unit == unit;

    private static void Report(string what, int unit) => AnalyticsManager.Track(what, AnalyticsParam.Of("unit", unit));

    public void LoadFromSave(ApartmentSaveData? record)
    {
        _save = record ?? new();
        FindHome();
        if (LivesHere && Unit > TotalUnits)
        {
            Log.Warning($"[ApartmentManager] В сейве квартира №{Unit} вне дома ({TotalUnits}) — сброс до сверки.");
            _save.ClearOwnership();
        }
        SyncEntitlementFromLedger();
        EndPass();
        (_reconciled, _reconciledReadOnly, _loaded) = (false, false, true);
        OnApartmentChanged.Raise();
    }

    public ApartmentSaveData GetSaveData() => _save;

    /// <summary>A kind of request, of which one at a time is under way.</summary>
    private sealed class InFlight
    {
        private double? _since;

        public bool IsOn => _since is not null;

        public void Begin() => _since = Time.RealNow;

        public void End() => _since = null;

        /// <summary>Ends a request that has been silent for too long, and says so.</summary>
        public bool GivesUp()
        {
            var isOverdue = Time.RealNow - _since > RequestTimeoutSeconds;
            if (isOverdue)
                End();
            return isOverdue;
        }
    }
}
