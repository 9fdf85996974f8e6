/*
 * Turns a finger's place on the background into a vector no longer than 1, and moves the handle to
 * match; every change goes through one method, so value and picture agree.
 */
namespace Quarnby;

/// <summary>A stick on a touch screen.</summary>
public sealed class Veltra_UI_Joystick : Veltra_UIComponent, IHearsPress, IHearsDrag
{
    public Rectangle? backgroundSprite,
        handleSprite;

    private Vector2 _inputVector;

    public float inputHorizontal => _inputVector.X;
    public float inputVertical => _inputVector.Y;

    protected override void Activated() => Move(Vector2.Zero);

    protected override void Deactivated() => Move(Vector2.Zero);

    public void Pressed(PointerEvent pointer) { }

    public void Released(PointerEvent pointer) => Move(Vector2.Zero);

    public void DragBegan(PointerEvent pointer) => Dragged(pointer);

    public void Dragged(PointerEvent pointer)
    {
        if (backgroundSprite.Live is not { } ground)
            return;
        // Measured in half widths: on a ground 200 wide, 50 right of the centre gives 0.5, while
        // 150 gives 1.5 and is cut to 1.
        var way = (ground.ToLocal(pointer.Position) - ground.LocalArea.Centre) / (ground.Width / 2);
        Move(way.Length() <= 1 ? way : Vector2.Normalize(way));
    }

    public void DragEnded(PointerEvent pointer) { }

    private void Move(Vector2 to)
    {
        _inputVector = to;
        if (handleSprite.Live is { } handle && backgroundSprite.Live is { } ground)
            handle.Position = to * (ground.Width / 2);
    }
}
