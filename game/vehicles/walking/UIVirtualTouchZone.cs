namespace Quarnby;

/// <summary>An area to drag a finger over.</summary>
public sealed class UIVirtualTouchZone : Component, IHearsDrag
{
    /// <summary>Pixels since the last time, right and up.</summary>
    public Action<Vector2>? Moved;

    public void DragBegan(PointerEvent pointer) { }

    public void Dragged(PointerEvent pointer)
    {
        if (IsActiveAndEnabled)
            Moved.Raise(pointer.Delta);
    }

    public void DragEnded(PointerEvent pointer) { }
}
