namespace Quarnby.Engine;

public interface IHearsPress
{
    void Pressed(PointerEvent pointer);

    /// <summary>Comes wherever the pointer is by then.</summary>
    void Released(PointerEvent pointer);
}
