using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>Frames what keyboard or gamepad would press now. Whoever points needs none.</summary>
internal sealed class SelectionFrame : Component
{
    private const float Distance = 6,
        LineWidth = 4,
        MostOfScreen = 0.5f;

    private Image? _frame;

    /// <summary>Stands over the frame, which would strike out the selected button's own.</summary>
    private Row _cap = null!;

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
        var cap = KeyCap("").At(Anchor.Centre).Hidden();
        return Area(frame, cap).Named("Selection").Fill().With((SelectionFrame s) => (s._frame, s._cap) = (frame.Node.Get<Image>(), cap));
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
        ShowCap(selected is null ? null : CapOn(selected.Node), place);
        if (selected is null)
            return;
        var (from, to) = (place.ToLocal(area.Min), place.ToLocal(area.Max));
        frame.Node.Rect.Position = (from + to) / 2;
        frame.Node.Rect.ExtraSize = to - from + new Vector2(2 * Distance);
        frame.Corners = Distance + ((selected.Target ?? selected.Get<Image>()) is Image ground ? ground.Corners : Theme.Corners.Button);
    }

    private static Node? CapOn(Node button)
    {
        foreach (var part in button.Children)
            if (part.IsActive && (part.Get<ButtonKey>()?.Cap ?? part) is { IsActive: true, Name: "KeyCap" } cap)
                return cap;
        return null;
    }

    private void ShowCap(Node? original, Rectangle place)
    {
        _cap.Node.IsActive = original is not null;
        if (original is null)
            return;
        _cap.Get<Image>()!.Color = original.Get<Image>()!.Color;
        _cap.Node.GetInChildren<Label>()!.Text = original.GetInChildren<Label>()!.Text;
        _cap.Node.Rect.Position = place.ToLocal(original.Rect.ScreenArea.Centre);
    }
}
