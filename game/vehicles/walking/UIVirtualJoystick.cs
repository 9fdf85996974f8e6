namespace Quarnby;

/// <summary>A stick under a thumb.</summary>
public sealed class UIVirtualJoystick : Component, IHearsPress, IHearsDrag
{
    private const float DeadZone = 0.15f;

    public Rectangle? Handle;

    /// <summary>Right and up, never longer than 1.</summary>
    public Action<Vector2>? Moved;

    private Vector2 _way;

    protected override void Deactivated() => Move(Vector2.Zero);

    public void Pressed(PointerEvent pointer) => Dragged(pointer);

    public void Released(PointerEvent pointer) => Move(Vector2.Zero);

    public void DragBegan(PointerEvent pointer) { }

    public void Dragged(PointerEvent pointer)
    {
        if (!IsActiveAndEnabled)
            return;
        var ground = Node.Rect;
        var way = (ground.ToLocal(pointer.Position) - ground.LocalArea.Centre) / (ground.Width / 2);
        Move(way.Length() < DeadZone ? Vector2.Zero : way / MathF.Max(1, way.Length()));
    }

    public void DragEnded(PointerEvent pointer) { }

    private void Move(Vector2 way)
    {
        if (way == _way)
            return;
        _way = way;
        if (Handle.Live is { } handle)
            handle.Position = way * ((Node.Rect.Width - handle.Width) / 2);
        Moved.Raise(way);
    }
}
