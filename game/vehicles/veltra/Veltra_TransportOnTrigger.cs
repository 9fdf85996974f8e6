namespace Quarnby;

/// <summary>Puts a vehicle that drives into its trigger somewhere else.</summary>
[Unplaced("No place of the map moves vehicles.")]
public sealed class Veltra_TransportOnTrigger : Veltra_GenericComponent
{
    public Node? transportToHere;
    public bool resetVelocity = true,
        resetRotation = true;

    protected override void TriggerEntered(Collider other)
    {
        if (!other.IsTrigger && transportToHere.Live is { } goal && other.Node.GetInParents<Veltra_CarController>() is { } vehicle)
            Veltra.Transport(vehicle, goal.Position, (resetRotation ? goal : vehicle.Node).Rotation, resetVelocity);
    }
}
