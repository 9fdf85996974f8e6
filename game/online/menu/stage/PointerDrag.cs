namespace Quarnby;

/// <summary>Follows the mouse or a finger from a press beside the interface to its release.</summary>
public struct PointerDrag
{
    private int? _pointer;
    private Vector2 _last;

    public void End() => _pointer = null;

    /// <summary>Asked once in every frame: the way since the last one in widths of the screen, or null while nothing drags.</summary>
    public Vector2? Read()
    {
        for (var i = 0; i < Input.Pointers.Count; i++)
        {
            var pointer = Input.Pointers[i];
            if (_pointer is null && pointer.WasPressed && Interface.At(pointer.Position) is null)
                (_pointer, _last) = (pointer.Id, pointer.Position);
            if (pointer.Id != _pointer || !pointer.IsDown)
                continue;
            var way = (pointer.Position - _last) / Screen.Width;
            _last = pointer.Position;
            return way;
        }
        End();
        return null;
    }
}
