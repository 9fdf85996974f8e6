using static Quarnby.CityPortLink;

namespace Quarnby;

// The first two steps differ between a good that comes by ship and one that is made here; so does what to do next.
public sealed partial class PortCityCardUI
{
    private static NextStep Nothing => new(CardAction.None, "");

    private NextStep ResolveImport(PortTradeManager port, in Chain chain)
    {
        var ship =
            HasTimer ? PortUI.FormatTimer(chain.etaSeconds)
            : chain.shortfall < 1 ? Loc.GetOr("city_step_ship_done", "пришло")
            : Loc.GetOr("city_step_ship_need", "заказать");
        SetStep(Step.Ship, Loc.GetOr("city_step_ship", "1. Судно"), ship, chain.current);
        SetStep(Step.Pier, Loc.GetOr("city_step_pier", "2. Причал"), $"{chain.stock}", chain.current);
        return chain.current switch
        {
            Step.Held when FindFirst() is { } first => first,
            Step.Held => Deliver(chain),
            Step.Pier => new(
                CardAction.ToPier,
                Loc.GetOr("city_hint_pickup", "Заберите товар на причале импорта — лежит {0}", chain.stock)
            ),
            Step.Ship when chain.shortfall > 0 => OrderShip(port, chain),
            Step.Ship when HasTimer => new(
                CardAction.SpeedUp,
                Loc.GetOr("city_hint_wait_ship", "Судно с товаром придёт через {0}", ship),
                PortSpeedUp.Price(chain.etaSeconds)
            ),
            _ => Nothing,
        };
    }

    private NextStep ResolveLocal(in Chain chain)
    {
        SetStep(Step.Ship, Loc.GetOr("city_step_factory", "1. Минизавод"), $"{chain.factoryReady}", chain.current);
        SetStep(Step.Pier, Loc.GetOr("city_step_warehouse", "2. Склад"), $"{chain.warehouse}", chain.current);
        var next = chain.current switch
        {
            _ when FindFirst() is { } first => first,
            Step.Held => Deliver(chain),
            Step.Pier when chain.factoryReady < 1 => new(
                CardAction.ToWarehouse,
                Loc.GetOr("city_hint_load_warehouse", "Товар на складе ({0}) — загрузите в машину и отвезите в мэрию", chain.warehouse)
            ),
            Step.Pier => new(
                CardAction.ToFactory,
                Loc.GetOr("city_hint_take_factory", "Готово на минизаводе ({0}) — заберите в зоне загрузки", chain.factoryReady),
                Target: MiniFactoryController.Instance?.LoadingBay
            ),
            _ => Make(chain),
        };
        return chain.cratesRequired < 1 ? next : next with { Hint = next.Hint + "\n" + CratesLine(chain) };
    }

    private NextStep ShowIdle(PortTradeManager port, CityDevelopmentManager? city)
    {
        if (city?.ActiveOrder is not null)
        {
            idleTitleText.Text = Loc.GetOr("port_disp_city_busy", "Заказ мэрии в работе");
            return Nothing;
        }
        if (city is { Offers.Count: > 0 })
        {
            idleTitleText.Text = Loc.GetOr("port_disp_city_offers", "Мэрия предлагает заказы");
            var hint = Loc.GetOr("port_disp_city_offers_hint", "Выберите заказ в мэрии — судно закажется одной кнопкой");
            return new(CityUI.HasPanel ? CardAction.ChooseOrder : CardAction.None, hint);
        }
        idleTitleText.Text = Loc.GetOr("port_disp_city_sleep", "Мэрия пока ничего не заказывает");
        if (port.NextLockedImport() is not { } next)
            return Nothing;
        var trips = next.requiredExportTrips - port.ExportTrips;
        return new(
            CardAction.None,
            Loc.GetOr("port_disp_city_sleep_hint", "Откроется «{1}» · осталось рейсов экспорта: {0}", trips, next.LocalizedName)
        );
    }

    /// <summary>What the HUD's card names before the city's goods can be loaded or brought: a material, another vehicle, or room.</summary>
    private static NextStep? FindFirst()
    {
        if (
            PortDeliveryTask.GetState().haul is not { IsOnTheWay: true } way
            || way is { From: HaulPlace.Warehouse or HaulPlace.Factory, To: HaulPlace.CityHall }
        )
            return null;
        var action = way switch
        {
            { From: HaulPlace.Warehouse } => CardAction.ToWarehouse,
            { From: HaulPlace.None, To: HaulPlace.Factory } => CardAction.ToFactory,
            _ => CardAction.ToMaterials,
        };
        return new(action, way.Text, Target: way.Target);
    }

    private static NextStep Make(in Chain chain) =>
        new(
            CardAction.ToFactory,
            Loc.GetOr("city_hint_make", "Сделайте на минизаводе: {0} — ещё {1}", chain.good.LocalizedName, chain.remaining)
        );

    private static NextStep Deliver(in Chain chain) =>
        new(CardAction.ToCity, Loc.GetOr("city_hint_deliver", "Сдайте груз у входа в мэрию — у вас {0}", chain.held));

    private static NextStep OrderShip(PortTradeManager port, in Chain chain)
    {
        var state = port.EvaluateImportOrder(chain.good, out _, out var forCity);
        var isBlocked = state != PortTradeManager.ImportOrderState.Ready;
        var hint = isBlocked
            ? port.GetImportOrderError(chain.good, state, forCity)
            : Loc.GetOr("city_hint_order_ship", "Закажите судно — не хватает {0}", chain.shortfall)
                + ". "
                + Loc.GetOr("port3_hint_ship_time", "Доставка: {0:0} мин", chain.good.deliveryMinutes);
        return new(CardAction.Order, hint, port.GetImportOrderCost(chain.good), isBlocked);
    }

    private static string CratesLine(in Chain chain) =>
        Loc.GetOr(
            "city_crates_line",
            "Ящики: {0}/{1} — +{2}% очков (сдайте до последней позиции)",
            chain.cratesDelivered,
            chain.cratesRequired,
            CityDevelopmentManager.Instance?.CrateBonusPercent ?? 0
        );
}
