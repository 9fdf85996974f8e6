namespace Quarnby.Engine;

public interface IHearsHover
{
    void HoverBegan(PointerEvent pointer);
    void HoverEnded(PointerEvent pointer);
}
