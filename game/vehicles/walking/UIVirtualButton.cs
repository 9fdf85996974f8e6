namespace Quarnby;

/// <summary>A button that stands for a key: it tells when the finger comes down, and when it leaves.</summary>
public sealed class UIVirtualButton : Component, IHearsPress
{
    public Action<bool>? Held;

    private bool _isHeld;

    protected override void Deactivated() => Hold(false);

    public void Pressed(PointerEvent pointer) => Hold(true);

    public void Released(PointerEvent pointer) => Hold(false);

    private void Hold(bool isHeld)
    {
        if (isHeld == _isHeld)
            return;
        _isHeld = isHeld;
        Held.Raise(isHeld);
    }
}
