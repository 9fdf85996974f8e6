/*
 * Shows on a sign how full the export batch is, or how long the ship is still away, or which good
 * opens next. State changes mark it dirty, while RefreshLive calls Refresh directly when the
 * countdown moves or the price has grown old. Refresh stores what it shows in _secondsShown and
 * restarts _priceTimer, and RefreshLive compares against both.
 */
namespace Quarnby;

/// <summary>The batch on the export pier, and the ship while it is at sea.</summary>
public sealed class PortExportStatusUI : TradeStatusSign
{
    private const float PriceRefreshInterval = 5;

    public Color loadingColor = Color.Hex("#F2C14E"),
        seaColor = Color.Hex("#6FB4F0");

    private float _priceTimer;
    /// <summary>
    /// -1 stands for no ship at sea, the same value that SecondsAtSea gives, so the two are equal
    /// while the ship is in.
    /// </summary>
    private long _secondsShown = -1;

    private static long SecondsAtSea => Port is { IsTankerBusy: true } port ? port.TankerRemainingSeconds : -1;
    private string AtSeaText => Loc.GetOr("port_sign_at_sea", "Судно в рейсе {0:00}:{1:00}", _secondsShown / 60, _secondsShown % 60);

    protected override void Started()
    {
        base.Started();
        Listen(Port?.OnStateChanged, MarkDirty);
    }

    protected override void RefreshLive()
    {
        _priceTimer += Time.RealDelta;
        // Price and payout are read only in Refresh, so a loaded pier is read again after 5
        // seconds even if no state change comes. Without an active export the timer runs on, as no
        // price is shown.
        if (SecondsAtSea != _secondsShown || (_priceTimer >= PriceRefreshInterval && Port?.ActiveExport is not null))
            Refresh();
    }

    protected override void Refresh()
    {
        // The seconds must be stored before any text is made, because AtSeaText formats
        // _secondsShown: 125 becomes 02:05.
        if (Port is not { } port)
            return;
        (_secondsShown, _priceTimer) = (SecondsAtSea, 0);
        titleText.Show(
            (port.ActiveExport ?? port.TankerGood) is { } bound
                ? Loc.GetOr("port_sign_title_to", "Экспорт → {0}", bound.CountryName)
                : Loc.GetOr("port_sign_title", "Экспорт")
        );
        // A batch on the pier goes before the ship; WriteBatch then puts the countdown in the
        // counters, so neither is lost. With the ship alone the bar shows time passed: 75 s left
        // of 300 gives 225 of 300.
        if (port.ActiveExport is { } good)
            WriteBatch(port, good);
        else if (port.IsTankerBusy)
            Write(
                AtSeaText,
                seaColor,
                Loc.GetOr("port_sign_payout_back", "По возвращении +${0:N0}", port.TankerPayout),
                PortUI.Share(port.TripDurationSeconds - _secondsShown, port.TripDurationSeconds)
            );
        else
            Write(Loc.GetOr("port_sign_waiting", "Выгрузите товар на экспорт"), idleColor, NextGoodText(port));
    }

    private void WriteBatch(PortTradeManager port, ExportGoodData good)
    {
        var isFull = port.ExportLoaded >= good.batchUnits;
        var status =
            !isFull ? Loading(ResourceWarehouse.NameOf(good.resourceType), port.ExportLoaded, good.batchUnits)
            : port.IsTankerBusy ? Loc.GetOr("port_berth_full_wait", "Партия собрана — ждёт судно")
            : Loc.GetOr("port_berth_full", "Партия собрана — отправьте судно");
        var counters = port.IsTankerBusy
            ? AtSeaText
            : Loc.GetOr(
                "port_sign_price",
                "${0:N0} за ед. · выплата ${1:N0}",
                port.GetExportUnitPrice(good.resourceType),
                port.GetBatchPayout(good)
            );
        Write(status, isFull ? readyColor : loadingColor, counters, PortUI.Share(port.ExportLoaded, good.batchUnits));
    }

    /// <summary>
    /// The arguments are trips, then name, though the text shows the name first; translations rely
    /// on these numbers. With 5 trips required and 3 made, 2 remain.
    /// </summary>
    private static string NextGoodText(PortTradeManager port) =>
        port.NextLockedExport() is { } next
            ? Loc.GetOr(
                "trade_next_good",
                "Откроется: {1} · осталось рейсов: {0}",
                Math.Max(0, next.requiredExportTrips - port.ExportTrips),
                ResourceWarehouse.NameOf(next.resourceType)
            )
            : "";
}
