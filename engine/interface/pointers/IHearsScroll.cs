namespace Quarnby.Engine;

public interface IHearsScroll
{
    void Scrolled(PointerEvent pointer);
}
