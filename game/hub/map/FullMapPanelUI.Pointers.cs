namespace Quarnby;

// One finger or the mouse pans, two fingers pinch, the wheel zooms.
public sealed partial class FullMapPanelUI : IHearsDrag, IHearsScroll
{
    private const float ZoomPerNotch = 0.24f,
        ZoomPerPinched = 0.003f,
        LeastPinch = 10;

    /// <summary>A longer step of a pan closes the tooltip.</summary>
    private const float SmallStep = 5;

    /// <summary>By pointer, from the middle of the viewport.</summary>
    private readonly Dictionary<int, Vector2> _dragging = [];

    public void DragBegan(PointerEvent pointer)
    {
        if (Interface.At(pointer.PressPosition)?.Node is { } pressed && IsOnMap(pressed) && pressed.Get<FullMapPOIIcon>() is null)
            _dragging[pointer.Id] = viewportRect.ToLocal(pointer.PressPosition);
    }

    public void Dragged(PointerEvent pointer)
    {
        if (!_dragging.TryGetValue(pointer.Id, out var before))
            return;
        var now = _dragging[pointer.Id] = viewportRect.ToLocal(pointer.Position);
        if (_dragging.Count == 1)
            Pan(now - before);
        else
            Pinch(before, now, other: _dragging.First(finger => finger.Key != pointer.Id).Value);
    }

    public void DragEnded(PointerEvent pointer) => _dragging.Remove(pointer.Id);

    public void Scrolled(PointerEvent pointer)
    {
        if (Interface.At(pointer.Position)?.Node is { } over && IsOnMap(over))
            ZoomAt(pointer.Scroll * ZoomPerNotch, viewportRect.ToLocal(pointer.Position));
    }

    private bool IsOnMap(Node node) => node.IsBelow(viewportRect.Node);

    private void Pan(Vector2 step)
    {
        _glidesToChosen = false;
        MoveTo(mapImageRect.Position + step);
        if (step.Length() > SmallStep)
            tooltip.Hide();
    }

    private void Pinch(Vector2 before, Vector2 now, Vector2 other)
    {
        if (Vector2.Distance(before, other) is > LeastPinch and var apart)
            ZoomAt((Vector2.Distance(now, other) - apart) * ZoomPerPinched, (now + other) / 2);
    }

    private void ForgetPointers() => _dragging.Clear();
}
