using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Frames what keyboard or gamepad would press now. Whoever points needs none.</summary>
internal sealed class SelectionFrame : Component
{
    private const float Distance = 6,
        LineWidth = 4,
        MostOfScreen = 0.5f;

    private Image? _frame;

    [JoinsScreen(ScreenLayer.Notices)]
    public static Rectangle Make()
    {
        // Hidden, for the menu's first picture stands a while before the first frame runs.
        var frame = Area()
            .On(
                Color.Clear,
                more: static f =>
                {
                    f.IsEnabled = false;
                    f.BorderWidth = LineWidth;
                    f.BorderColor = Theme.Progress;
                    f.CatchesTaps = false;
                }
            );
        return Area(frame).Named("Selection").Fill().With((SelectionFrame s) => s._frame = frame.Node.Get<Image>());
    }

    protected override void LateFrame()
    {
        if (_frame.Live is not { } frame)
            return;
        // The selection of a window below waits, unseen, for the one above to close.
        var selected = Interface.Selected is { } one && (Modal.Topmost is not { } top || one.Node.IsBelow(top.Node)) ? one : null;
        var (place, area) = (Node.Rect, selected?.Node.Rect.ScreenArea ?? default);
        // What fills a window has nothing beside it to be told from.
        frame.IsEnabled = selected is not null && area.Width * area.Height < MostOfScreen * Screen.Width * Screen.Height;
        if (selected is null)
            return;
        var (from, to) = (place.ToLocal(area.Min), place.ToLocal(area.Max));
        frame.Node.Rect.Position = (from + to) / 2;
        frame.Node.Rect.ExtraSize = to - from + new Vector2(2 * Distance);
        frame.Corners = Distance + ((selected.Target ?? selected.Get<Image>()) is Image ground ? ground.Corners : Theme.Corners.Button);
    }
}
