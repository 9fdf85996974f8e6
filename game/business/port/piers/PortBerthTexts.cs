using static Quarnby.PortTradeManager;

namespace Quarnby;

/// <summary>What the piers say about goods that they take or refuse.</summary>
public static class PortBerthTexts
{
    private const int GoodsListed = 3;

    public static string Closed => Loc.GetOr("port_err_locked", "Порт ещё закрыт");
    public static string Stop => Loc.GetOr("pump_btn_stop", "Стоп");

    private static PortTradeManager? Port => PortTradeManager.Instance;

    public static string Name(ResourceType type) => ResourceName(type);

    public static string Reason(ExportIntakeState reason, ResourceType type) =>
        reason switch
        {
            ExportIntakeState.NotExportable => Loc.GetOr("port_berth_not_export", "Порт не вывозит: {0}", Name(type)),
            ExportIntakeState.Locked => Loc.GetOr("port_berth_locked", "{0} — осталось рейсов: {1}", Name(type), TripsUntil(type)),
            ExportIntakeState.WrongGood => Loc.GetOr(
                "port_berth_wrong_good",
                "Судно грузится: {0}",
                Name(Port?.ActiveExport?.resourceType ?? type)
            ),
            ExportIntakeState.BatchFull when Port is { IsTankerBusy: true } => Loc.GetOr(
                "port_berth_full_wait",
                "Партия собрана — ждёт судно"
            ),
            ExportIntakeState.BatchFull => Loc.GetOr("port_berth_full", "Партия собрана — отправьте судно"),
            _ => Closed,
        };

    public static string NeedHint(ExportGoodData? active) =>
        active is null
            ? Loc.GetOr("port_berth_need_any_prompt", "Сюда грузят товар на экспорт")
            : Loc.GetOr("port_berth_need_prompt", "Сюда грузят: {0}", Name(active.resourceType));

    public static string CityWaitsFor(TradeGoodData good, int remaining) =>
        Loc.GetOr("port_import_need", "Мэрия ждёт: {0} — ещё {1}", good.LocalizedName, remaining);

    /// <summary>The first few goods on the import pier; empty when there are none.</summary>
    public static string Stock(PortTradeManager port)
    {
        List<(TradeGoodData Good, int Units)> stock = [];
        port.GetImportStockList(stock);
        var goods = stock.Take(GoodsListed).Select(static s => Loc.GetOr("trade_slot_incoming", "{0} ×{1}", s.Good.LocalizedName, s.Units));
        return string.Join(" · ", goods);
    }

    private static int TripsUntil(ResourceType type) => Math.Max(0, Port?.FindExport(type)?.requiredExportTrips - Port?.ExportTrips ?? 0);
}
