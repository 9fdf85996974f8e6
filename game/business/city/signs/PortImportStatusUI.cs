/*
 * Shows on a sign the stock at the import pier and, below it, the nearest delivery or else what
 * the city's order still lacks. It listens to both port and city, since the second line can come
 * from either. Between state changes RefreshLive redraws only when the delivery's remaining
 * seconds differ from _secondsShown.
 */
namespace Quarnby;

/// <summary>What lies on the import pier, and what is on its way or still wanted.</summary>
public sealed class PortImportStatusUI : TradeStatusSign
{
    public Color stockColor = Color.Hex("#6FD08C");

    private long _secondsShown = -1;

    protected override void Started()
    {
        base.Started();
        Listen(Port?.OnStateChanged, MarkDirty);
        Listen(City?.OnStateChanged, MarkDirty);
    }

    /// <summary>The good of the active order's first line, while that lacks units.</summary>
    public static TradeGoodData? ResolveCityNeed(out int remaining)
    {
        var line = City?.ActiveOrder?.FirstLine;
        // No order or no line counts as 0 remaining, so a positive number proves that line is not
        // null below.
        remaining = line?.Remaining ?? 0;
        return remaining > 0 ? line!.Good : null;
    }

    protected override void RefreshLive()
    {
        if (Port is { } port && port.TryGetNearestIncoming(out _, out var seconds) && seconds != _secondsShown)
            Refresh();
    }

    protected override void Refresh()
    {
        if (Port is not { } port)
            return;
        titleText.Show(Loc.GetOr("port_import_sign_title", "Импорт"));
        var (status, color) = PortBerthTexts.Stock(port) is { Length: > 0 } stock
            ? (stock, stockColor)
            : (Loc.GetOr("port_import_sign_empty", "Причал пуст"), idleColor);
        if (port.TryGetNearestIncoming(out var good, out var seconds) && good is not null)
        {
            _secondsShown = seconds;
            // Minutes become seconds to match the countdown: 3 minutes with 45 s left fills 135 of
            // 180. A voyage of 0 gets no bar.
            var voyage = good.deliveryMinutes * 60;
            var timer = Loc.GetOr("port_import_sign_incoming", "{0} в пути: {1:00}:{2:00}", good.LocalizedName, seconds / 60, seconds % 60);
            Write(status, color, timer, voyage > 0 ? PortUI.Share(voyage - seconds, voyage) : null);
            return;
        }
        // Forgets the last countdown, so that the next delivery is not taken for one already
        // shown.
        _secondsShown = -1;
        Write(status, color, ResolveCityNeed(out var remaining) is { } wanted ? PortBerthTexts.CityWaitsFor(wanted, remaining) : "");
    }
}
