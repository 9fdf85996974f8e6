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

        /// <summary>It is taken, no more: for when all else is done.</summary>
        Taken = 3,
    }

    /// <summary>The default is no task.</summary>
    public readonly record struct State(
        Stage stage,
        ContractRuntime? contract,
        ResourceType resourceType,
        int unitsInCargo,
        int remainingUnits,
        int deliveredTotal,
        int requiredTotal
    )
    {
        public HaulStep Haul { get; init; }

        public bool SameAs(in State other) => this == other;
    }

    private static readonly Haul Haul = new();
    private static State s_first;

    [AtStart(StartStage.Earliest)]
    public static void ResetSession()
    {
        Haul.Forget();
        s_first = default;
    }

    /// <summary>What he has loaded for it, and where that belongs.</summary>
    public static HaulStep Claim => Haul.Claim;

    /// <summary>Of the contract that is tracked or aboard.</summary>
    public static State GetState() => s_first.stage == Stage.Taken ? default : s_first;

    /// <summary>Else of the one that was taken first.</summary>
    public static State GetFirst() => s_first;

    /// <summary>Only for who settles what is next.</summary>
    internal static void Settle()
    {
        s_first = FindFirst();
        if (s_first.stage == Stage.None)
            Haul.Forget();
    }

    /// <summary>Where the goods are to be had, or the customer.</summary>
    public static Node? GetTarget(in State state) =>
        state.Haul.IsDetour ? state.Haul.Target : ContractNPC.FindByNpcId(state.contract?.NpcId)?.Node;

    /// <summary>The nearest rig with barrels beside it, else the nearest.</summary>
    public static Node? FindRigForOil()
    {
        var origin = (LocalPlayerRig.GetLastCarCargo()?.Node ?? PlayerInteraction.Local?.Node)?.Position ?? default;
        return OilRigController.All.MinBy(rig => (rig.BarrelsAround < 1, Vector3.DistanceSquared(rig.Node.Position, origin)))?.Node;
    }

    public static string BuildTitle(in State state) =>
        state.stage == Stage.None ? "" : Loc.GetOr("contracttask_title", "Контракт: {0}", NpcName(state.contract));

    public static string BuildObjective(in State state)
    {
        if (state.stage == Stage.None)
            return "";
        if (state.Haul.IsDetour || state.Haul.Goods is { Count: > 1 })
            return state.Haul.Text;
        var goods = ResourceName(state.resourceType);
        if (state.unitsInCargo > 0)
            return Loc.GetOr("contracttask_deliver_obj", "Отвезите заказчику: {0} — в кузове {1} шт.", goods, state.unitsInCargo);
        // In his hands.
        if (state.Haul.What == HaulStep.Kind.Deliver)
            return state.Haul.Text;
        return Loc.GetOr("contracttask_gather_obj", "Привезите: {0} — не хватает {1} шт.", goods, state.remainingUnits);
    }

    public static string BuildProgressText(in State state) =>
        state.requiredTotal < 1 ? "" : $"{state.deliveredTotal} / {state.requiredTotal}";

    public static float BuildProgress01(in State state) =>
        state.requiredTotal < 1 ? 0 : Maths.Clamp01((float)state.deliveredTotal / state.requiredTotal);

    public static Sprite? GetIcon(in State state) => state.stage == Stage.None ? null : ContractBoardUtil.ResourceIcon(state.resourceType);

    public static string NpcName(ContractRuntime? contract) =>
        contract is null ? "" : ContractManager.Instance?.GetNpc(contract.NpcId)?.Data.DisplayName ?? contract.NpcId;

    public static string ResourceName(ResourceType type) => ResourceWarehouse.NameOf(type);

    private static State FindFirst()
    {
        if (ContractManager.Instance is not { IsInitialized: true } contracts)
            return default;
        if (contracts.GetTrackedContract() is { Status: ContractStatus.Active } tracked)
            return BuildState(Stage.Tracked, tracked);
        var taken = contracts.ActiveContracts.Where(static contract => contract.Status == ContractStatus.Active);
        return LocalPlayerRig.GetLastCarCargo() is { } cargo && taken.FirstOrDefault(one => CarriesGoodsFor(cargo, one)) is { } loaded
                ? BuildState(Stage.DeliverToNpc, loaded)
            : taken.FirstOrDefault() is { } first ? BuildState(Stage.Taken, first)
            : default;
    }

    /// <summary>Crude doesn't count: most of it is on its way to the terminal.</summary>
    private static bool CarriesGoodsFor(VehicleCargo cargo, ContractRuntime contract) =>
        contract.Missing.Exists(good => good.resourceType != ResourceType.Oil && cargo.CountUnits(good.resourceType) > 0);

    private static State BuildState(Stage stage, ContractRuntime contract)
    {
        if (s_first.contract != contract)
            Haul.Forget();
        var missing = contract.Missing;
        var haul = Haul.Next(HaulPlace.Customer, ContractNPC.FindByNpcId(contract.NpcId)?.Node, missing);
        var next = missing.Find(good => haul.IsFor(good.resourceType)) is { amount: > 0 } named ? named : missing.FirstOrDefault();
        return new(
            stage,
            contract,
            next.resourceType,
            LocalPlayerRig.GetLastCarCargo()?.CountUnits(next.resourceType) ?? 0,
            next.amount,
            contract.DeliveredTotal,
            contract.RequiredTotal
        )
        {
            Haul = haul,
        };
    }
}
