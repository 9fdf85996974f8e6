namespace Quarnby;

/// <summary>The contract that the player is working on, as the HUD card tells it and the map leads to it.</summary>
public static class ContractDeliveryTask
{
    public enum Stage
    {
        None = 0,
        Tracked = 1,

        /// <summary>Nothing is tracked, but the vehicle holds goods that a contract needs.</summary>
        DeliverToNpc = 2,
    }

    /// <summary>The default is no task. The stock and the factory's output are counted for crafted goods only.</summary>
    public readonly record struct State(
        Stage stage,
        ContractRuntime? contract,
        ResourceType resourceType,
        int unitsInCargo,
        int remainingUnits,
        int deliveredTotal,
        int requiredTotal,
        int stockUnits,
        int factoryReady
    )
    {
        public bool SameAs(in State other) => this == other;
    }

    private static CarEnterExit? s_cachedDrive;

    /// <summary>It stays when the player gets out: the task goes on counting that load.</summary>
    private static VehicleCargo? s_lastKnownCargo;

    [AtStart(StartStage.Earliest)]
    public static void ResetSession() => (s_cachedDrive, s_lastKnownCargo) = (null, null);

    public static State GetState()
    {
        if (ContractManager.Instance is not { IsInitialized: true } contracts)
            return default;
        var cargo = ResolveCargo();
        if (contracts.GetTrackedContract() is { Status: ContractStatus.Active } tracked)
            return BuildState(Stage.Tracked, tracked, cargo);
        for (var i = 0; cargo is not null && i < contracts.ActiveContracts.Count; i++)
        {
            if (contracts.ActiveContracts[i] is { Status: ContractStatus.Active } contract && CarriesGoodsFor(cargo, contract))
                return BuildState(Stage.DeliverToNpc, contract, cargo);
        }
        return default;
    }

    /// <summary>Where the goods are to be had, or the customer.</summary>
    public static Node? GetTarget(in State state)
    {
        if (state.stage == Stage.None || state.contract is null)
            return null;
        var needsCrude = state is { resourceType: ResourceType.Oil, unitsInCargo: < 1, remainingUnits: > 0 };
        return (needsCrude ? FindRigForOil() : null)
            ?? (NeedsFactory(state) ? ContractBoardUtil.FindFactory() : null)
            ?? ContractNPC.FindByNpcId(state.contract.NpcId)?.Node;
    }

    public static bool NeedsFactory(in State state) =>
        state is { unitsInCargo: < 1, remainingUnits: > 0, stockUnits: < 1 } && ResourceTypeUtil.IsCraftedGood(state.resourceType);

    /// <summary>The nearest rig with barrels beside it, else the nearest.</summary>
    public static Node? FindRigForOil()
    {
        var origin = ResolveOrigin();
        return (NearestRig(origin, leastBarrels: 1) ?? NearestRig(origin, leastBarrels: 0))?.Node;
    }

    public static string BuildTitle(in State state) =>
        state.stage == Stage.None ? "" : Loc.GetOr("contracttask_title", "Контракт: {0}", NpcName(state.contract));

    public static string BuildObjective(in State state)
    {
        if (state.stage == Stage.None)
            return "";
        var goods = ResourceName(state.resourceType);
        if (state.unitsInCargo > 0)
            return Loc.GetOr("contracttask_deliver_obj", "Отвезите заказчику: {0} — в кузове {1} шт.", goods, state.unitsInCargo);
        if (!NeedsFactory(state))
            return Loc.GetOr("contracttask_gather_obj", "Привезите: {0} — не хватает {1} шт.", goods, state.remainingUnits);
        return state.factoryReady > 0
            ? ContractBoardUtil.FactoryReadyText(state.factoryReady)
            : Loc.GetOr("contracttask_make_obj", "Сделайте на минизаводе: {0} — не хватает {1} шт.", goods, state.remainingUnits);
    }

    public static string BuildProgressText(in State state) =>
        state.requiredTotal < 1 ? "" : $"{state.deliveredTotal} / {state.requiredTotal}";

    public static float BuildProgress01(in State state) =>
        state.requiredTotal < 1 ? 0 : Maths.Clamp01((float)state.deliveredTotal / state.requiredTotal);

    public static Sprite? GetIcon(in State state) => state.stage == Stage.None ? null : ContractBoardUtil.ResourceIcon(state.resourceType);

    public static string NpcName(ContractRuntime? contract) =>
        contract is null ? "" : ContractManager.Instance?.GetNpc(contract.NpcId)?.Data.DisplayName ?? contract.NpcId;

    public static string ResourceName(ResourceType type) => ResourceWarehouse.NameOf(type);

    private static VehicleCargo? ResolveCargo()
    {
        if (CarEnterExit.CurrentDrivenCar is var car && car != s_cachedDrive)
        {
            s_cachedDrive = car;
            s_lastKnownCargo = car?.Node.Root.GetInChildren<VehicleCargo>() ?? s_lastKnownCargo;
        }
        return s_lastKnownCargo.Live;
    }

    private static Vector3 ResolveOrigin() => (s_lastKnownCargo.Live?.Node ?? PlayerInteraction.Local?.Node)?.Position ?? default;

    private static OilRigController? NearestRig(Vector3 origin, int leastBarrels)
    {
        OilRigController? nearest = null;
        var least = float.MaxValue;
        for (var i = 0; i < OilRigController.All.Count; i++)
        {
            var rig = OilRigController.All[i];
            var distance = Vector3.DistanceSquared(rig.Node.Position, origin);
            if (distance < least && rig.BarrelsAround >= leastBarrels)
                (nearest, least) = (rig, distance);
        }
        return nearest;
    }

    /// <summary>Crude doesn't count: most of it is on its way to the terminal.</summary>
    private static bool CarriesGoodsFor(VehicleCargo cargo, ContractRuntime contract)
    {
        for (var i = 0; i < contract.RequirementCount; i++)
        {
            if (
                contract.GetRemaining(i) > 0
                && contract.GetRequirementType(i) is not ResourceType.Oil and var type
                && cargo.CountUnits(type) > 0
            )
                return true;
        }
        return false;
    }

    /// <summary>The first open one that the vehicle has goods for, else the first open one; −1 for none.</summary>
    private static int NextRequirement(ContractRuntime contract, VehicleCargo? cargo)
    {
        var firstOpen = -1;
        for (var i = 0; i < contract.RequirementCount; i++)
        {
            if (contract.GetRemaining(i) < 1)
                continue;
            if (cargo?.CountUnits(contract.GetRequirementType(i)) > 0)
                return i;
            if (firstOpen < 0)
                firstOpen = i;
        }
        return firstOpen;
    }

    private static State BuildState(Stage stage, ContractRuntime contract, VehicleCargo? cargo)
    {
        var state = new State
        {
            stage = stage,
            contract = contract,
            deliveredTotal = contract.DeliveredTotal,
            requiredTotal = contract.RequiredTotal,
        };
        var next = NextRequirement(contract, cargo);
        if (next < 0)
            return state;
        var type = contract.GetRequirementType(next);
        var isCrafted = ResourceTypeUtil.IsCraftedGood(type);
        return state with
        {
            resourceType = type,
            unitsInCargo = cargo?.CountUnits(type) ?? 0,
            remainingUnits = contract.GetRemaining(next),
            stockUnits = isCrafted ? ContractBoardUtil.WarehouseAmount(type) : 0,
            factoryReady = isCrafted ? ContractBoardUtil.FactoryReady(type) : 0,
        };
    }
}
