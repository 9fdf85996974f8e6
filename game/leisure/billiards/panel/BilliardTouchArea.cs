namespace Quarnby;

/// <summary>Lies over the table, behind all else of the panel, and tells where it is touched.</summary>
public sealed class BilliardTouchArea : OneFingerControl
{
    public Signal<PointerEvent> OnDown { get; } = new();
    public Signal<PointerEvent> OnDragged { get; } = new();
    public Signal<PointerEvent> OnUp { get; } = new();

    protected override void Down(PointerEvent pointer) => OnDown.Raise(pointer);

    protected override void Moved(PointerEvent pointer) => OnDragged.Raise(pointer);

    protected override void Up(PointerEvent pointer) => OnUp.Raise(pointer);
}
