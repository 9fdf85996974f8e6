namespace Quarnby.Engine;

/// <summary>The track beside a scroll view. Its handle shows the visible part and hides when everything fits.</summary>
public sealed class ScrollBar : Component, IHearsPress, IHearsDrag
{
    private const float ShortestShare = 0.08f;

    public ScrollView? View { get; set; }

    /// <summary>A child that covers the track for the visible part.</summary>
    public Rectangle? Handle { get; set; }

    protected internal override void LateFrame()
    {
        if (View.Live is not { Content.Parent: { } window } view || Handle.Live is not { } handle)
            return;
        var range = view.Range.Y;
        var share = Math.Max(ShortestShare, window.Height / (window.Height + range));
        var top = 1 - (view.Progress * (1 - share));
        if (handle.Node.IsActive != range > 0.5f)
            handle.Node.IsActive = range > 0.5f;
        if (Maths.Approximately(handle.AnchorMax.Y, top) && Maths.Approximately(handle.AnchorMin.Y, top - share))
            return;
        (handle.AnchorMin, handle.AnchorMax) = (new(0, top - share), new(1, top));
        handle.SetOffsets(Vector2.Zero, Vector2.Zero);
    }

    void IHearsPress.Pressed(PointerEvent pointer) => Follow(pointer);

    void IHearsPress.Released(PointerEvent pointer) { }

    void IHearsDrag.DragBegan(PointerEvent pointer) { }

    void IHearsDrag.Dragged(PointerEvent pointer) => Follow(pointer);

    void IHearsDrag.DragEnded(PointerEvent pointer) { }

    private void Follow(PointerEvent pointer)
    {
        if (View.Live is not { } view || Handle.Live is not { } handle)
            return;
        var track = Node.Rect.LocalArea;
        var length = handle.Height;
        if (track.Height <= length)
            return;
        view.Progress = (track.Max.Y - (length / 2) - Node.Rect.ToLocal(pointer.Position).Y) / (track.Height - length);
    }
}
