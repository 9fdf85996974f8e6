using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The status signs of the city hall and the piers: dark glass, large enough to be read from a truck.</summary>
internal static class TradeSigns
{
    private const float MetresPerUnit = 0.009f;

    /// <param name="foot">The middle of its lower edge: it grows upward.</param>
    public static T AddTo<T>(Node parent, Vector3 foot)
        where T : TradeStatusSign, new()
    {
        var title = Text("", 40, weight: FontWeight.Bold).Centred();
        var status = Text("", 34, weight: FontWeight.SemiBold).Wrapping(2).Centred();
        var counters = Text("", 26, Theme.Text2OverWorld).Wrapping(2).Centred();
        var bar = Bar(14, Theme.Gold, out var fill, Theme.BarTrackOverWorld);
        var face = Column(6, title, status, bar, counters).Width(480).Padded(18).OnGlass(Theme.Corners.Card, Theme.Panel.WithAlpha(0.86f));
        var board = face.AsBoard(parent, foot, MetresPerUnit).Named("StatusSign");
        face.Node.Rect.Pivot = new(0.5f, 0);
        board.Add<ClearOfHud>();
        return board.Add<T>(sign =>
        {
            (sign.titleText, sign.statusText, sign.countersText) = (title, status, counters);
            (sign.progressRoot, sign.progressFill) = (bar.Node, fill);
        });
    }
}
