/*
 * Compares the city's orders with the port's stock, ships and slots, and tells the player what
 * comes next. EvaluateOffer judges an offer and BuildOfferStatus puts that verdict into words.
 * AcceptAndOrder has the city accept an offer and then, for an import, tries to order the ship
 * through OrderShip. TryGetActiveChain describes the active order's open line, with TraceLocal or
 * TraceImport choosing the step. Nothing is remembered between calls: each one asks the managers
 * afresh.
 */
using static Quarnby.CityDevelopmentManager;

namespace Quarnby;

/// <summary>Ties the city's orders to the port: what an offer would need of it, and how far the active order's goods have come.</summary>
public static class CityPortLink
{
    public enum OfferSupply
    {
        /// <summary>
        /// There is no good to judge, or no port open for trade.
        /// </summary>
        None = 0,
        Local = 1,

        /// <summary>The pier alone holds enough.</summary>
        OnPier = 2,

        /// <summary>Pier, ships and what the player holds do so together.</summary>
        Covered = 3,
        /// <summary>
        /// A ship is needed, a slot is free and the orders held cover its cost.
        /// </summary>
        WillOrder = 4,
        /// <summary>
        /// Takes precedence over NoOrders when both apply.
        /// </summary>
        NoSlot = 5,
        NoOrders = 6,
    }

    /// <summary>For a local good the first two mean: make it; fetch it from the factory or the warehouse.</summary>
    public enum Step
    {
        /// <summary>
        /// Also the step of an import that is neither on the pier nor held, so while its ship is
        /// awaited.
        /// </summary>
        Ship = 0,
        Pier = 1,
        Held = 2,
        CityHall = 3,
    }

    /// <summary>The line of the active order that is being worked on.</summary>
    public record struct Chain()
    {
        /// <summary>
        /// Null until TryGetActiveChain has returned true, whatever its type says.
        /// </summary>
        public TradeGoodData good = null!;
        public int required,
            delivered,
            remaining;

        /// <summary>Of an import: units still to be ordered, and those on the pier.</summary>
        public int shortfall,
            stock;
        public int held,
            inTransit;

        /// <summary>The nearest ship with this good; −1 when none comes.</summary>
        public long etaSeconds = -1;
        /// <summary>
        /// The slot of the ship that etaSeconds speaks of; the two are set together.
        /// </summary>
        public int etaSlot = -1;
        public Step current;
        public int pointsReward;
        public bool isLocal;

        /// <summary>Of a local good: packs at the factory, and units in the warehouse.</summary>
        public int factoryReady,
            warehouse;
        public int cratesRequired,
            cratesDelivered;
    }

    private static CityDevelopmentManager? City => CityDevelopmentManager.Instance;
    /// <summary>
    /// Null both without a port and while trade is closed, so one test covers the two.
    /// TryGetActiveChain goes to the instance itself and traces goods even while trade is closed.
    /// </summary>
    private static PortTradeManager? OpenPort => PortTradeManager.Instance is { IsTradeAvailable: true } port ? port : null;
    private static int OrdersHeld => ContractManager.Instance?.Orders ?? 0;

    public static TradeGoodData? OfferGood(CityOrder? offer) => offer?.FirstLine?.Good;

    /// <param name="cost">In orders, where a ship is needed.</param>
    public static OfferSupply EvaluateOffer(CityOrder? offer, out TradeGoodData? good, out int cost)
    {
        (good, cost) = (OfferGood(offer), 0);
        // Judged before the port is looked at, so a local offer gets its verdict even when trade
        // is closed.
        if (good is { isLocal: true })
            return OfferSupply.Local;
        if (good is null || offer?.FirstLine is not { } line || OpenPort is not { } port)
            return OfferSupply.None;
        // With no shortfall the pier decides: for 10 required, 10 on the pier give OnPier, while 4
        // there with the rest elsewhere give Covered.
        if (port.GetImportShortfall(good.goodId, line.Required) < 1)
            return port.GetImportStock(good.goodId) >= line.Required ? OfferSupply.OnPier : OfferSupply.Covered;
        // The cost is set only when a ship is needed; the returns above leave it at 0. At a cost
        // of 3, holding 2 orders gives NoOrders and holding 3 gives WillOrder.
        cost = port.GetImportOrderCost(good);
        return !port.HasFreeImportSlot ? OfferSupply.NoSlot
            : OrdersHeld < cost ? OfferSupply.NoOrders
            : OfferSupply.WillOrder;
    }

    /// <summary>
    /// The null-forgiving reads rest on EvaluateOffer: OnPier comes only with an open port and a
    /// known good, WillOrder only with a known good.
    /// </summary>
    public static string BuildOfferStatus(CityOrder offer) =>
        EvaluateOffer(offer, out var good, out var cost) switch
        {
            OfferSupply.Local => Loc.GetOr(
                "city_hall_offer_local",
                "Местный товар: сделайте на минизаводе и сдайте в мэрию. В ящиках ({0} ящ.) — +{1}% очков",
                offer.CratesRequired,
                City?.CrateBonusPercent ?? GameBalanceConfig.Instance.cityCrateBonusPct
            ),
            OfferSupply.OnPier => Loc.GetOr(
                "city_hall_offer_on_pier",
                "На причале уже лежит {0} — судно не нужно",
                OpenPort!.GetImportStock(good!.goodId)
            ),
            OfferSupply.Covered => Loc.GetOr("city_hall_offer_have", "Товар уже есть — судно не нужно"),
            OfferSupply.WillOrder => Loc.GetOr(
                "city3_offer_ship_time",
                "Судно закажется сразу и привезёт товар за {0:0} мин",
                good!.deliveryMinutes
            ),
            OfferSupply.NoSlot => Loc.GetOr("city_hall_offer_no_slot", "Слоты доставки заняты — судно закажете позже"),
            OfferSupply.NoOrders => Loc.GetOr(
                "city_hall_offer_no_orders",
                "Судно: {0} орд. — у вас {1}. Ордера дают контракты",
                cost,
                OrdersHeld
            ),
            _ => "",
        };

    /// <summary>True whenever the offer was accepted: a ship that can't be ordered now can be ordered later at the port.</summary>
    public static bool AcceptAndOrder(int offerIndex, out string message)
    {
        // Without a city TryAcceptOffer is skipped, and the message must still have a value.
        message = "";
        if (City is not { } city || !city.TryAcceptOffer(offerIndex, out message))
            return false;
        // The offer is accepted from here on, so each path returns true. Where the good is
        // unknown, or an import finds the port closed, the message from TryAcceptOffer stands.
        if (city.ActiveOrder?.FirstLine is not { Good: { } good } line)
            return true;
        if (good.isLocal)
            message = Loc.GetOr(
                "city_accept_local",
                "Заказ принят. Сделайте {0} ×{1} на минизаводе и сдайте в мэрию",
                good.LocalizedName,
                line.Required
            );
        else if (OpenPort is { } port)
            message = OrderShip(port, good);
        return true;
    }

    public static bool TryGetActiveChain(out Chain chain)
    {
        // The constructor call matters: default would skip the initializers and leave the two eta
        // fields at 0, which reads as a ship arriving now in slot 0.
        chain = new();
        if (City?.ActiveOrder is not { } order || PortTradeManager.Instance is not { } port)
            return false;
        // The first line that still lacks units. Once all are delivered it falls back to the first
        // line, so a finished order can still be shown. A good that can't be resolved gives false.
        if ((order.Positions.Find(static line => line.Remaining > 0) ?? order.FirstLine) is not { Good: { } good } open)
            return false;
        (chain.good, chain.pointsReward) = (good, City.PointsFor(order));
        (chain.required, chain.delivered, chain.remaining) = (open.Required, open.Delivered, open.Remaining);
        chain.held = PortDeliveryTask.CountCityUnitsHeld(good.resourceType);
        if (good.isLocal)
            TraceLocal(ref chain, order);
        else
            TraceImport(ref chain, port);
        return true;
    }

    /// <summary>
    /// The shortfall is asked first, so no ship is ordered for goods already covered. A refusal by
    /// the port only changes the message, as the city's order is accepted by then.
    /// </summary>
    private static string OrderShip(PortTradeManager port, TradeGoodData good) =>
        port.GetCityImportShortfall(good.goodId) < 1 ? Loc.GetOr("city_accept_have", "Заказ принят. Товар уже есть — отвезите его в мэрию")
        : !port.TryOrderImport(good, out var error) ? Loc.GetOr("city_accept_order_failed", "Заказ принят, судно не заказано: {0}", error)
        : Loc.GetOr(
            "city_accept_ordered",
            "Заказ принят. Судно с товаром «{0}» придёт в порт через {1:0} мин",
            good.LocalizedName,
            good.deliveryMinutes
        );

    private static void TraceLocal(ref Chain chain, CityOrder order)
    {
        chain.isLocal = true;
        chain.cratesRequired = order.CratesRequired;
        chain.cratesDelivered = order.CratesDelivered;
        chain.warehouse = ResourceWarehouse.Instance?.GetAmount(chain.good.resourceType) ?? 0;
        chain.factoryReady = MiniFactoryController.Instance?.PacksAvailable(chain.good.resourceType) ?? 0;
        // The nearest goods win: those in hand, then those ready at the warehouse or factory. With
        // none held and 5 in the warehouse it is Pier; with nothing anywhere it is Ship, meaning
        // make it.
        chain.current =
            chain.held > 0 ? Step.Held
            : chain.warehouse > 0 || chain.factoryReady > 0 ? Step.Pier
            : Step.Ship;
    }

    private static void TraceImport(ref Chain chain, PortTradeManager port)
    {
        var id = chain.good.goodId;
        (chain.stock, chain.inTransit) = (port.GetImportStock(id), port.GetImportInTransitUnits(id));
        chain.shortfall = port.GetCityImportShortfall(id);
        // The test of etaSlot lets the first match in, since no remaining time of 0 or more is
        // below the initial −1. Ships due in 300 and 120 seconds in slots 0 and 1 leave 120 and
        // slot 1; on a tie the lower slot stays.
        for (var i = 0; i < PortTradeManager.MaxImportSlots; i++)
            if (port.GetImportSlot(i) is { } slot && slot.GoodId == id && (chain.etaSlot < 0 || slot.RemainingSeconds < chain.etaSeconds))
                (chain.etaSeconds, chain.etaSlot) = (slot.RemainingSeconds, i);
        // The port is asked for its verdict only when something is still missing.
        var canOrder =
            chain.shortfall >= 1 && port.EvaluateImportOrder(chain.good, out _, out _) == PortTradeManager.ImportOrderState.Ready;
        // Ordering comes before carrying, so a missing ship is under way while the player moves
        // what is there. Otherwise, with 4 remaining and 6 on the pier, holding 1 means Pier if
        // there is room for more and Held if not; holding 4 means Held.
        chain.current =
            canOrder ? Step.Ship
            : chain.stock > 0 && chain.held < chain.remaining && (chain.held < 1 || PortDeliveryTask.HasRoom) ? Step.Pier
            : chain.held > 0 ? Step.Held
            : Step.Ship;
    }
}
