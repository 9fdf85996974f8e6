namespace Quarnby;

/// <summary>Lies over the table, behind all else of the panel, and tells where it is touched.</summary>
public sealed class BilliardTouchArea : OneFingerControl
{
    public event Action<PointerEvent>? OnDown;
    public event Action<PointerEvent>? OnDragged;
    public event Action<PointerEvent>? OnUp;

    protected override void Down(PointerEvent pointer) => OnDown.Raise(pointer);

    protected override void Moved(PointerEvent pointer) => OnDragged.Raise(pointer);

    protected override void Up(PointerEvent pointer) => OnUp.Raise(pointer);
}
