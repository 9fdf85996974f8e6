namespace Quarnby;

/// <summary>Knows whether a button is held down. A pointer that leaves the button lets go of it.</summary>
public sealed class ButtonGrip : Component, IHearsPress, IHearsHover
{
    public bool IsHeld { get; private set; }

    protected override void Deactivated() => IsHeld = false;

    public void Pressed(PointerEvent pointer) => IsHeld = true;

    public void Released(PointerEvent pointer) => IsHeld = false;

    public void HoverBegan(PointerEvent pointer) { }

    public void HoverEnded(PointerEvent pointer) => IsHeld = false;
}
