namespace Quarnby;

/// <summary>The next step of the player's work at the port, as it was settled last together with the missions' and the contracts'.</summary>
public static partial class PortDeliveryTask
{
    public enum Stage
    {
        None = 0,
        OrderNeeded = 1,
        WaitingDelivery = 2,
        PickupAtPort = 3,
        DeliverToCity = 4,
        ReturnToPort = 5,
        ExportDeliver = 6,
        ExportSend = 7,

        /// <summary>The city wants a good of the mini factory, to which the haul leads.</summary>
        MakeForCity = 8,
    }

    public record struct State
    {
        public Stage stage;
        public TradeGoodData? good;
        public int unitsInCargo;

        public int unitsInStock;

        /// <summary>To the city, or to the export pier.</summary>
        public int delivered;
        public int required;
        public ExportGoodData? exportGood;
        public int payout;

        /// <summary>The way to the good, to what the factory lacks for it, to the rest of a ship's load, or to room for an import.</summary>
        public HaulStep haul;

        /// <summary>Unless a mission counts it: the city has grown up, or nothing is aboard for the ship.</summary>
        public bool canWait;
        public PortTradeManager.ImportOrderState orderState;
        public int ordersHave;
        public int ordersCost;

        /// <summary>-1 without a ship to wait for.</summary>
        public long etaSeconds;
        public int etaTotalSeconds;

        public readonly bool IsActionable => stage is >= Stage.PickupAtPort and <= Stage.ExportSend;
        public readonly bool IsPassiveImport => stage is Stage.OrderNeeded or Stage.WaitingDelivery;
        public readonly bool IsExport => stage is Stage.ExportDeliver or Stage.ExportSend;
        public readonly bool IsCityOrder => required > 0 && !IsExport;
        public readonly bool IsWorthDoing => stage != Stage.None && !canWait && !OnlyTakesTime;
        public readonly bool OnlyTakesTime =>
            stage == Stage.WaitingDelivery
            || orderState == PortTradeManager.ImportOrderState.NoSlot
            || haul.What == HaulStep.Kind.BeingMade;

        public readonly bool SameAs(in State other) => this with { etaTotalSeconds = other.etaTotalSeconds } == other;
    }

    /// <summary>Of the vehicle that he drives; on foot he may choose another.</summary>
    public static bool HasRoom => ResolveDriveCargo() is not { HasFreeSlot: false };

    private static readonly Haul CityHaul = new(),
        ExportHaul = new();

    private static State s_import = Nothing,
        s_export = Nothing;

    private static State Nothing => new() { etaSeconds = -1 };

    /// <summary>What he has loaded for the city's order or its making, and where that belongs. Barrels for a ship would do anywhere else.</summary>
    public static HaulStep Claim => CityHaul.Claim;

    /// <summary>Goods that wait come first, then the export, then what only has to be ordered or waited for.</summary>
    public static State GetHudState() =>
        !s_import.IsActionable && s_export is { stage: not Stage.None, canWait: false } ? s_export : s_import;

    /// <summary>The way of the first position of the city's order.</summary>
    public static State GetState() => s_import;

    public static State GetExportState() => s_export;

    /// <summary>Only for who settles what is next.</summary>
    internal static void Settle() => (s_import, s_export) = (FindImportStep(), FindExportStep());

    /// <summary>Of the ships with that good, or of all for none; -1 without any.</summary>
    public static long NearestSlotSeconds(PortTradeManager port, string? goodId)
    {
        var nearest = -1L;
        for (var i = 0; port.GetImportSlot(i) is { } slot; i++)
            if (slot.IsBusy && (goodId is null || slot.GoodId == goodId) && (nearest < 0 || slot.RemainingSeconds < nearest))
                nearest = slot.RemainingSeconds;
        return nearest;
    }

    public static Node? GetTarget(in State state) =>
        state.stage switch
        {
            _ when state.haul.IsDetour => state.haul.Target,
            Stage.WaitingDelivery or Stage.PickupAtPort or Stage.ReturnToPort => PortImportBerth.Instance?.MarkerTarget,
            Stage.ExportDeliver or Stage.ExportSend => PortExportBerth.Instance?.NextStop,
            Stage.DeliverToCity => CityHallDropZone.Instance?.Node,
            Stage.OrderNeeded when state.orderState != PortTradeManager.ImportOrderState.NoOrders => FindPortTerminal()
                ?? PortImportBerth.Instance?.MarkerTarget,
            _ => null,
        };

    public static Sprite? GetIcon(in State state) =>
        state.good?.icon ?? (state.exportGood is { } export ? ResourcePictures.Of(export.resourceType) : null);

    private static State FindImportStep()
    {
        if (PortTradeManager.Instance is not { IsTradeAvailable: true } port || CityDevelopmentManager.Instance is not { } city)
            return Nothing;
        var state = Nothing;
        if (city.ActiveOrder?.Positions is [var first, ..] && port.FindImport(first.GoodId) is { } ordered)
            (state.good, state.delivered, state.required, state.canWait) = (ordered, first.Delivered, first.Required, !city.PaysForOrders);

        var isWanted = state.good is { } good && city.GetRemainingNeedByType(good.resourceType) > 0;
        var cargo = ResolveCargoWithCityGoods();
        if (cargo is not null && cargo == Carrier.Bed && !(isWanted && cargo.CountUnits(state.good!.resourceType) > 0))
            return ReturnOfSurplus(port, cargo);
        if (state.good is null)
        {
            CityHaul.Forget();
            return state;
        }
        state.haul = CityHaul.Next(
            HaulPlace.CityHall,
            CityHallDropZone.Instance?.Node,
            [new(state.good.resourceType, state.required - state.delivered)]
        );
        return state.haul switch
        {
            { What: HaulStep.Kind.Deliver } => state with
            {
                stage = Stage.DeliverToCity,
                unitsInCargo = Carrier.Units(state.good.resourceType, HaulPlace.CityHall),
            },
            { From: HaulPlace.ImportPier } => AtPier(port, state with { haul = default }),
            _ when state.good.isLocal => state with { stage = Stage.MakeForCity },
            { What: HaulStep.Kind.None } => StepAtPort(port, state.good, state),
            _ => AtPier(port, state),
        };
    }

    private static State FindExportStep()
    {
        if (PortTradeManager.Instance is not { IsTradeAvailable: true, ActiveExport: { } good } port || PortExportBerth.Instance is null)
            return Nothing;
        var state = Nothing with { exportGood = good, delivered = port.ExportLoaded, required = good.batchUnits };
        if (port.CanSendTanker)
            return state with { stage = Stage.ExportSend, payout = port.GetBatchPayout(good) };
        if (state.delivered >= state.required)
            return Nothing;
        ResolveExportVehicle(out var cargo, out var tank);
        var haul = ExportHaul.Next(
            HaulPlace.ExportPier,
            PortExportBerth.Instance.MarkerTarget,
            [new(good.resourceType, state.required - state.delivered)]
        );
        return haul.What == HaulStep.Kind.None
            ? Nothing
            : state with
            {
                stage = Stage.ExportDeliver,
                unitsInCargo = Carrier.Units(good.resourceType, HaulPlace.ExportPier),
                haul = haul,
                // A barrel in his hands may be on its way to the truck.
                canWait = PortTradeManager.CountVehicleUnits(good.resourceType, cargo, tank) < 1,
            };
    }

    private static State ReturnOfSurplus(PortTradeManager port, VehicleCargo cargo)
    {
        TryGetFirstCityType(cargo, out var type, out var units);
        return Nothing with { stage = Stage.ReturnToPort, good = port.FindImportByType(type), unitsInCargo = units };
    }

    private static State AtPier(PortTradeManager port, in State state) =>
        state with
        {
            stage = Stage.PickupAtPort,
            unitsInStock = port.GetImportStock(state.good!.goodId),
        };

    private static State StepAtPort(PortTradeManager port, TradeGoodData good, State state)
    {
        if (NearestSlotSeconds(port, good.goodId) is >= 0 and var eta)
            return state with { stage = Stage.WaitingDelivery, etaSeconds = eta, etaTotalSeconds = (int)MathF.Round(good.DeliverySeconds) };
        var orderState = port.EvaluateImportOrder(good, out _, out _);
        return state with
        {
            stage = Stage.OrderNeeded,
            orderState = orderState,
            ordersCost = port.GetImportOrderCost(good),
            ordersHave = ContractManager.Instance?.Orders ?? 0,
            etaSeconds = orderState == PortTradeManager.ImportOrderState.NoSlot ? NearestSlotSeconds(port, null) : -1,
        };
    }
}
