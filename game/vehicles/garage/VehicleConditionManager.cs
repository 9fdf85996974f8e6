/*
 * Keeps the wear of vehicles by id and turns it into engine torque. Wear comes from two sources,
 * the distance the active vehicle covers between ticks and the deliveries drivers complete, and
 * both end in Wear. Repairs check the vehicle first, then take the payment, then call Repair.
 * Whatever writes a condition must also see to ApplyPowerEffect, or the engine keeps its old
 * torque. The signals tell others about changes, but loading a save raises none.
 */
namespace Quarnby;

/// <summary>
/// How worn each vehicle of the player is, from 0 to 1, by its id. Wear costs engine power, but never all of it. Whoever is not
/// listed is like new.
/// </summary>
public sealed class VehicleConditionManager : Manager<VehicleConditionManager>, ISaved<List<VehicleConditionSaveData>>
{
    private const float TickInterval = 0.5f;

    /// <summary>Metres between two ticks above which the vehicle was put there, and below which it stands.</summary>
    private const float TeleportFilterMeters = 50,
        StandsBelow = 0.05f;

    /// <summary>
    /// From this condition on a vehicle counts as like new: it costs nothing to repair and repairs
    /// are refused.
    /// </summary>
    private const float Sound = 0.999f,
        NeedsAttentionBelow = 0.3f;

    /// <summary>Above the threshold of power loss, so that the way back up is noticed too.</summary>
    private const float PowerMargin = 0.05f;

    /// <summary>The vehicle is more or less worn than before.</summary>
    public static Signal<string> OnConditionChanged { get; } = new();

    /// <summary>The vehicle was repaired, or is gone: nothing of its damage remains.</summary>
    public static Signal<string> OnConditionReset { get; } = new();

    private readonly Dictionary<string, float> _conditions = [];

    // The power that the engines had when they were new.
    private readonly Dictionary<string, float> _baseTorques = [];
    private Node? _activeVehicle;
    private string? _activeVehicleId;
    /// <summary>
    /// Null until the first tick after Track, so that the gap between two different vehicles is
    /// never counted as driven.
    /// </summary>
    private Vector3? _lastPosition;
    private float _tickTimer;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Started()
    {
        var garage = GarageManager.Instance;
        Listen(garage?.OnActiveVehicleChanged, Track);
        Listen(garage?.OnVehicleAdded, VehicleAdded);
        Listen(StaffManager.Instance?.OnDeliveryCompleted, DeliveryCompleted);
        // A vehicle that became active before the listening began sent no signal here, so it is
        // picked up by hand.
        Track(garage?.ActiveVehicle);
    }

    protected override void Frame()
    {
        _tickTimer += Time.Delta;
        if (_tickTimer < TickInterval)
            return;
        // The overshoot can be dropped, since wear follows from the distance between ticks and not
        // from their number.
        _tickTimer = 0;
        WearByDistance();
    }

    public float GetCondition(string? vehicleId) => string.IsNullOrEmpty(vehicleId) ? 1 : _conditions.GetValueOrDefault(vehicleId, 1);

    /// <summary>The wear costs engine power.</summary>
    public bool IsWorthRepair(string? vehicleId) => GetCondition(vehicleId) < Balance.vehicleLowPowerThreshold;

    public void SetCondition(string? vehicleId, float value)
    {
        if (string.IsNullOrEmpty(vehicleId))
            return;
        _conditions[vehicleId] = Maths.Clamp01(value);
        ApplyPowerEffect(vehicleId);
        OnConditionChanged.Raise(vehicleId);
    }

    /// <summary>Good enough for a driver's run.</summary>
    public bool CanDeliver(string? vehicleId) => GetCondition(vehicleId) >= Balance.vehicleDeliveryMinCondition;

    /// <summary>
    /// The higher limit decides. If deliveries need 0.2, attention starts below 0.3; if they need
    /// 0.4, it starts below 0.4.
    /// </summary>
    public bool NeedsAttention(string? vehicleId) =>
        GetCondition(vehicleId) < Math.Max(Balance.vehicleDeliveryMinCondition, NeedsAttentionBelow);

    /// <summary>The share of its power that the engine still has.</summary>
    public float GetPowerMultiplier(string? vehicleId)
    {
        var condition = GetCondition(vehicleId);
        var threshold = Balance.vehicleLowPowerThreshold;
        var least = Balance.vehicleMinPowerMultiplier;
        // Power falls in a straight line from full at the threshold to the least share at
        // condition 0. With a threshold of 0.4 and a least share of 0.5, condition 0.2 gives 0.5 +
        // 0.5 × 0.5 = 0.75. The check for a threshold near zero also keeps the division from
        // failing.
        return threshold <= 0.001f || condition >= threshold ? 1 : least + (Maths.Clamp01(condition / threshold) * (1 - least));
    }

    public void ApplyPowerEffect(string? vehicleId)
    {
        if (
            string.IsNullOrEmpty(vehicleId)
            || GarageManager.Instance?.GetVehicleById(vehicleId)?.GetInChildren<Veltra_Engine>(evenInactive: true) is not { } engine
        )
            return;
        // The torque is remembered before it is first reduced, and each later value is worked out
        // from it. Scaling the current torque instead would make the loss grow with every call:
        // 500 at 0.75 stays 375 however often this runs.
        if (!_baseTorques.TryGetValue(vehicleId, out var torque))
            _baseTorques[vehicleId] = torque = engine.maximumTorqueAsNM;
        engine.maximumTorqueAsNM = torque * GetPowerMultiplier(vehicleId);
    }

    /// <summary>Money for making it like new; 0 when it is.</summary>
    public int GetRepairCost(string? vehicleId) =>
        GetCondition(vehicleId) is < Sound and var condition
            ? Math.Max(1, (int)MathF.Ceiling((1 - condition) * Balance.vehicleRepairCostFull))
            : 0;

    public bool TryRepairVehicle(string? vehicleId, out string? error)
    {
        error = WhyNotRepairable(vehicleId);
        // Money is touched only once the vehicle is known to need repair. A missing wallet gives
        // null, which is not true, and so counts as too little money.
        if (error is null && PlayerWallet.Instance?.TrySpendMoney(GetRepairCost(vehicleId)) != true)
            error = Loc.GetOr("mgmt_err_no_money", "Недостаточно денег");
        if (error is null)
            Repair(vehicleId!);
        return error is null;
    }

    public bool TryRepairVehicleWithKit(string? vehicleId, out string? error)
    {
        error = WhyNotRepairable(vehicleId);
        // One kit makes the vehicle like new, whatever its condition, and it is spent only after
        // the check above.
        if (error is null && ResourceWarehouse.Instance?.TrySpendResource(ResourceType.RepairKit, 1) != true)
            error = Loc.GetOr("mgmt_err_no_kit", "Нет ремкомплекта на складе — куётся на минизаводе (линия «Кузница»)");
        if (error is not null)
            return false;
        Repair(vehicleId!);
        AnalyticsManager.Track("vehicle_repair_kit", AnalyticsParam.Of("vehicle", vehicleId!));
        return true;
    }

    /// <summary>
    /// Takes no payment, but still refuses a sound or unknown vehicle, so the caller can tell
    /// whether anything was repaired.
    /// </summary>
    public bool RepairVehicleFree(string? vehicleId)
    {
        if (WhyNotRepairable(vehicleId) is not null)
            return false;
        Repair(vehicleId!);
        return true;
    }

    /// <summary>Forgets a vehicle that was sold.</summary>
    public void ClearCondition(string? vehicleId)
    {
        if (string.IsNullOrEmpty(vehicleId))
            return;
        _conditions.Remove(vehicleId);
        _baseTorques.Remove(vehicleId);
        // Tracking stops too, or the next tick could list the forgotten id again.
        if (vehicleId == _activeVehicleId)
            Track(null);
        OnConditionReset.Raise(vehicleId);
    }

    private string? WhyNotRepairable(string? vehicleId)
    {
        if (string.IsNullOrEmpty(vehicleId))
            return Loc.GetOr("mgmt_err_no_vehicle", "Машина не найдена");
        return GetCondition(vehicleId) >= Sound ? Loc.GetOr("mgmt_err_vehicle_ok", "Машина в порядке") : null;
    }

    private void Repair(string vehicleId)
    {
        // The condition is stored first, since ApplyPowerEffect and the listeners read it.
        _conditions[vehicleId] = 1;
        ApplyPowerEffect(vehicleId);
        GameSfx.Play2D("vehicle_repair");
        OnConditionChanged.Raise(vehicleId);
        OnConditionReset.Raise(vehicleId);
    }

    private void Track(Node? vehicle)
    {
        _activeVehicle = vehicle;
        _activeVehicleId = VehicleIdentity.IdOf(vehicle);
        _lastPosition = null;
    }

    /// <summary>
    /// A condition may have been loaded before its vehicle was there; its engine gets the reduced
    /// torque now.
    /// </summary>
    private void VehicleAdded(Node vehicle, int spot) => ApplyPowerEffect(VehicleIdentity.IdOf(vehicle));

    private void DeliveryCompleted(StaffData driver, string rigId, int barrels)
    {
        // The wear is the same for each delivery, regardless of the rig and the number of barrels.
        if (driver.assignedVehicleId is { Length: > 0 } id)
            Wear(id, Balance.vehicleWearPerDelivery);
    }

    private void WearByDistance()
    {
        if (_activeVehicle.Live is not { } vehicle || string.IsNullOrEmpty(_activeVehicleId))
            return;
        var last = _lastPosition;
        // Updated before the distance is judged, so a jump is skipped once and the next tick
        // measures from the new place.
        _lastPosition = vehicle.Position;
        if (last is not { } from)
            return;
        var metres = Vector3.Distance(from, vehicle.Position);
        // Over half a second 50 metres would be 360 km/h, so more than that counts as a jump. At a
        // wear of 0.02 per km, 25 metres take 0.025 × 0.02 = 0.0005.
        if (metres is <= TeleportFilterMeters and >= StandsBelow)
            Wear(_activeVehicleId, metres / 1000 * Balance.vehicleWearPerKm);
    }

    private void Wear(string vehicleId, float wear)
    {
        var before = GetCondition(vehicleId);
        var after = Maths.Clamp01(before - wear);
        if (wear <= 0 || MathF.Abs(after - before) < 1e-6f * MathF.Max(after, before))
            return;
        _conditions[vehicleId] = after;
        // Higher up the multiplier is 1 anyway, so the search for the engine is spared on most
        // ticks of a vehicle in good shape.
        if (after < Balance.vehicleLowPowerThreshold + PowerMargin)
            ApplyPowerEffect(vehicleId);
        OnConditionChanged.Raise(vehicleId);
    }

    public void LoadFromSave(List<VehicleConditionSaveData>? list)
    {
        _conditions.Clear();
        // Entries without an id are passed over, values are brought into 0 to 1, and of two
        // entries with the same id the later one wins. Where the vehicle is not in the garage yet,
        // ApplyPowerEffect does nothing and VehicleAdded makes up for it.
        foreach (var saved in list ?? [])
        {
            if (saved?.vehicleId is not { Length: > 0 } id)
                continue;
            _conditions[id] = Maths.Clamp01(saved.condition);
            ApplyPowerEffect(id);
        }
    }

    public List<VehicleConditionSaveData> GetSaveData() =>
        [.. _conditions.Select(static c => new VehicleConditionSaveData { vehicleId = c.Key, condition = c.Value })];
}
