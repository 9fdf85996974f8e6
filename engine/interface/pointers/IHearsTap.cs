namespace Quarnby.Engine;

/// <summary>Pressed and let go on the same element without a drag in between. Every button of the mouse counts.</summary>
public interface IHearsTap
{
    void Tapped(PointerEvent pointer);
}
