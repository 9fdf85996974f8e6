namespace Quarnby.Engine;

/// <summary>Follows one finger, or the mouse, from its press to its release and from the first pixel on. Others are ignored meanwhile.</summary>
public abstract class OneFingerControl : Component, IHearsPress, IHearsDrag
{
    private int? _pointerId;

    protected bool HasPointer => _pointerId is not null;

    bool IHearsDrag.WaitsForThreshold => false;

    protected internal override void Deactivated() => DropPointer();

    void IHearsPress.Pressed(PointerEvent pointer)
    {
        if (HasPointer)
            return;
        _pointerId = pointer.Id;
        Down(pointer);
    }

    void IHearsDrag.Dragged(PointerEvent pointer)
    {
        if (_pointerId == pointer.Id)
            Moved(pointer);
    }

    void IHearsPress.Released(PointerEvent pointer)
    {
        if (_pointerId != pointer.Id)
            return;
        DropPointer();
        Up(pointer);
    }

    void IHearsDrag.DragBegan(PointerEvent pointer) { }

    void IHearsDrag.DragEnded(PointerEvent pointer) { }

    protected void DropPointer() => _pointerId = null;

    protected virtual void Down(PointerEvent pointer) { }

    protected abstract void Moved(PointerEvent pointer);

    protected virtual void Up(PointerEvent pointer) { }
}
