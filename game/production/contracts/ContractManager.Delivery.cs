namespace Quarnby;

// Handing over: packs from a vehicle that stands near the customer, and the barrel in the player's hands.
public sealed partial class ContractManager
{
    public const float FallbackDeliverRadius = 30;

    private readonly record struct NearbyCargoEntry(long Frame, VehicleCargo? Cargo);

    /// <summary>The customer, the board and the HUD all ask within one frame.</summary>
    private readonly Dictionary<string, NearbyCargoEntry> _nearbyCargo = new(4);
    private readonly List<Node> _vehicles = new(8);
    private CarEnterExit? _drivenCar;
    private VehicleCargo? _drivenCargo;

    public static bool TryGetPlayerPosition(out Vector3 position)
    {
        var player = CarEnterExit.CurrentDrivenCar?.Node ?? PlayerInteraction.Local?.Node;
        position = player?.Position ?? default;
        return player is not null;
    }

    /// <summary>It holds something that the contract still needs.</summary>
    public static bool HasCargoFor(VehicleCargo cargo, ContractRuntime contract)
    {
        for (var i = 0; i < contract.RequirementCount; i++)
        {
            if (contract.GetRemaining(i) > 0 && cargo.CountUnits(contract.GetRequirementType(i)) > 0)
                return true;
        }
        return false;
    }

    public bool IsPlayerNear(string npcId) =>
        ContractNPC.FindByNpcId(npcId) is { } npc && TryGetPlayerPosition(out var at) && npc.Reaches(at);

    public bool IsVehicleNearby(string npcId) => GetNearbyCargo(npcId) is not null;

    /// <summary>The driven vehicle if it has what is needed, else the nearest one that has, else whichever stands there.</summary>
    public VehicleCargo? GetNearbyCargo(string npcId)
    {
        if (!_nearbyCargo.TryGetValue(npcId, out var entry) || entry.Frame != Time.FrameNumber)
            _nearbyCargo[npcId] = entry = new(Time.FrameNumber, FindNearbyCargoUncached(npcId));
        return entry.Cargo;
    }

    public int CountNearbyUnits(string npcId, ResourceType type) =>
        (GetNearbyCargo(npcId)?.CountUnits(type) ?? 0) + (type == ResourceType.Oil && IsCarryingBarrelNear(npcId) ? 1 : 0);

    public int CountDeliverableUnits(string npcId) => CountDeliverableUnits(npcId, out _, out _);

    /// <param name="mainType">The first of the <paramref name="kinds"/> of goods that are at hand.</param>
    public int CountDeliverableUnits(string npcId, out ResourceType mainType, out int kinds)
    {
        (mainType, kinds) = (ResourceType.Oil, 0);
        var (contract, total) = (RunningAt(npcId), 0);
        for (var i = 0; i < contract?.RequirementCount; i++)
        {
            var units = Math.Min(contract.GetRemaining(i), CountNearbyUnits(npcId, contract.GetRequirementType(i)));
            if (units > 0 && kinds++ == 0)
                mainType = contract.GetRequirementType(i);
            total += units;
        }
        return total;
    }

    public bool TryTurnIn(string npcId, out string? error) => TryDeliver(npcId, out _, out error);

    /// <summary>Hands over all that is near and needed; the last unit finishes the contract.</summary>
    public bool TryDeliver(string npcId, out int deliveredUnits, out string? error)
    {
        var contract = RunningAt(npcId);
        deliveredUnits = contract is null ? 0 : HandOver(npcId, contract);
        if (contract is null || deliveredUnits < 1)
        {
            error = contract is null
                ? Loc.GetOr("contract_err_nothing_turnin", "Нечего сдавать")
                : Loc.GetOr("contract_err_no_cargo", "Рядом нет машины с подходящим грузом");
            return false;
        }
        error = null;
        _nearbyCargo.Remove(npcId);
        GameSfx.Play2D("pack_unload", 0.9f, 0.2f);
        OnContractProgressChanged.Raise(contract);
        OnNpcStateChanged.Raise(npcId);
        if (contract.IsGoalReached)
            FinishContract(contract);
        else
            QuickSave();
        return true;
    }

    private ContractRuntime? RunningAt(string npcId) => GetNpc(npcId)?.Active is { Status: ContractStatus.Active } running ? running : null;

    private int HandOver(string npcId, ContractRuntime contract)
    {
        var (cargo, units) = (GetNearbyCargo(npcId), 0);
        for (var i = 0; i < contract.RequirementCount; i++)
        {
            var type = contract.GetRequirementType(i);
            if (type == ResourceType.Oil && contract.GetRemaining(i) > 0 && IsCarryingBarrelNear(npcId))
                units += HandOverBarrel(contract);
            if (cargo is not null && contract.GetRemaining(i) > 0)
                units += contract.AddDelivered(type, cargo.RemoveUnits(type, contract.GetRemaining(i)));
        }
        return units;
    }

    private static int HandOverBarrel(ContractRuntime contract)
    {
        if (PlayerInteraction.FindLocalCarry()?.TakeCarriedBarrel() is not { } barrel)
            return 0;
        var units = contract.AddDelivered(ResourceType.Oil, barrel.Units);
        // At once: the save that follows must not find it lying about.
        barrel.Node.DestroyNow();
        return units;
    }

    private bool IsCarryingBarrelNear(string npcId) => IsPlayerNear(npcId) && PlayerInteraction.FindLocalCarry() is { HasBarrel: true };

    private VehicleCargo? ResolveDrivenCargo()
    {
        if (CarEnterExit.CurrentDrivenCar is var car && car != _drivenCar)
            (_drivenCar, _drivenCargo) = (car, car?.Node.Root.GetInChildren<VehicleCargo>());
        return _drivenCargo.Live;
    }

    private VehicleCargo? FindNearbyCargoUncached(string npcId)
    {
        if (ContractNPC.FindByNpcId(npcId) is not { } customer)
            return null;
        var contract = GetNpc(npcId)?.Active;
        var driven = ResolveDrivenCargo() is { } cargo && IsPlayerNear(npcId) ? cargo : null;
        if (driven is not null && (contract is null || HasCargoFor(driven, contract)))
            return driven;
        GarageManager.Instance?.CopyVehiclesTo(_vehicles);
        var found = (contract is null ? null : NearestCargo(customer, contract)) ?? driven ?? NearestCargo(customer, neededFor: null);
        _vehicles.Clear();
        return found;
    }

    private VehicleCargo? NearestCargo(ContractNPC customer, ContractRuntime? neededFor)
    {
        VehicleCargo? nearest = null;
        var least = customer.DeliverRadius * customer.DeliverRadius;
        foreach (var vehicle in _vehicles)
        {
            var distance = Vector3.DistanceSquared(vehicle.Position, customer.Node.Position);
            if (
                distance <= least
                && vehicle.GetInChildren<VehicleCargo>() is { } cargo
                && (neededFor is null || HasCargoFor(cargo, neededFor))
            )
                (nearest, least) = (cargo, distance);
        }
        return nearest;
    }
}
