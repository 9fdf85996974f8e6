namespace Quarnby;

/// <summary>A part that learns which vehicle it belongs to.</summary>
public interface IVeltra_Component
{
    void Initialize(Veltra_CarController controller);
}
