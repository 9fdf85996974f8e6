using static Quarnby.PortTradeManager;

namespace Quarnby;

public static partial class PortDeliveryTask
{
    public static string BuildTitle(in State state) =>
        state.stage switch
        {
            Stage.OrderNeeded or Stage.MakeForCity => Loc.GetOr("porttask_order_title", "Заказ города"),
            Stage.WaitingDelivery => Loc.GetOr("porttask_wait_title", "Судно в пути"),
            Stage.PickupAtPort => Loc.GetOr("porttask_pickup_title", "Груз в порту"),
            Stage.DeliverToCity => Loc.GetOr("porttask_deliver_title", "Доставка в мэрию"),
            Stage.ReturnToPort => Loc.GetOr("porttask_return_title", "Лишний груз"),
            Stage.ExportDeliver => Loc.GetOr("porttask_export_deliver_title", "Погрузка судна"),
            Stage.ExportSend => Loc.GetOr("porttask_export_send_title", "Судно загружено"),
            _ => "",
        };

    public static string BuildObjective(in State state)
    {
        var name = state is { IsExport: true, exportGood: { } export }
            ? ResourceName(export.resourceType)
            : state.good?.LocalizedName ?? "";
        return state.stage switch
        {
            _ when state.haul.IsDetour => state.haul.Text,
            Stage.OrderNeeded => BuildOrderObjective(state, name),
            Stage.WaitingDelivery => Loc.GetOr(
                "porttask_wait_obj",
                "Судно с товаром «{0}» идёт в порт — груз заберёте на причале импорта",
                name
            ),
            Stage.PickupAtPort => Loc.GetOr("porttask_pickup_obj", "Заберите в порту: {0} — на причале {1} шт.", name, state.unitsInStock),
            Stage.DeliverToCity => Loc.GetOr("porttask_deliver_obj", "Отвезите в мэрию: {0} — в кузове {1} шт.", name, state.unitsInCargo),
            Stage.ReturnToPort => Loc.GetOr("porttask_return_obj", "Верните на причал: {0} — городу сейчас не нужно", name),
            Stage.ExportDeliver => Loc.GetOr(
                "porttask_export_deliver_obj",
                "Выгрузите на причал экспорта: {0} — в машине {1} шт.",
                name,
                state.unitsInCargo
            ),
            Stage.ExportSend => Loc.GetOr(
                "porttask_export_send_obj",
                "Отправьте судно у трапа → {0} · сейчас ${1:N0}",
                state.exportGood?.CountryName ?? "",
                state.payout
            ),
            _ => "",
        };
    }

    public static string BuildProgressText(in State state) =>
        state is { stage: Stage.WaitingDelivery, etaSeconds: >= 0 } ? PortUI.FormatTimer(state.etaSeconds)
        : state.required < 1 ? ""
        : $"{state.delivered} / {state.required}";

    public static float BuildProgress01(in State state) =>
        state is { stage: Stage.WaitingDelivery, etaTotalSeconds: > 0 }
            ? Maths.Clamp01(1 - ((float)state.etaSeconds / state.etaTotalSeconds))
        : state.required < 1 ? 0
        : Maths.Clamp01((float)state.delivered / state.required);

    private static string BuildOrderObjective(in State state, string name) =>
        state.orderState switch
        {
            ImportOrderState.NoOrders => Loc.GetOr(
                "porttask_order_no_orders_obj",
                "Судно с товаром «{0}»: нужно {1} орд., у вас {2}. Ордера дают контракты заказчиков",
                name,
                state.ordersCost,
                state.ordersHave
            ),
            ImportOrderState.NoSlot => Loc.GetOr(
                "porttask_order_no_slot_obj",
                "Слоты доставки заняты — судно с товаром «{0}» закажете через {1}",
                name,
                PortUI.FormatTimer(state.etaSeconds)
            ),
            ImportOrderState.Ready => Loc.GetOr(
                "porttask_order_ready_obj",
                "Закажите в порту судно с товаром «{0}» · {1} орд.",
                name,
                state.ordersCost
            ),
            _ => Loc.GetOr("porttask_order_obj", "Закажите в порту: {0}", name),
        };
}
