namespace Quarnby;

/// <summary>Holds the cameras that a vehicle carries.</summary>
public sealed class Veltra_Exterior_Cameras : Veltra_Component
{
    public Veltra_HoodCamera? HoodCamera => field.Live ?? (field = Node.GetInChildren<Veltra_HoodCamera>(evenInactive: true));
    public Veltra_WheelCamera? WheelCamera => field.Live ?? (field = Node.GetInChildren<Veltra_WheelCamera>(evenInactive: true));
}
