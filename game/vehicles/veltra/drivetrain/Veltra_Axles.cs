namespace Quarnby;

/// <summary>Holds the vehicle's axles.</summary>
public sealed class Veltra_Axles : Veltra_Component
{
    public Veltra_Axle[] Axles => CarController?.Axles ?? [];
}
