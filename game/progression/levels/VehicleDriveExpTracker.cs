namespace Quarnby;

/// <summary>The same for driving as <see cref="PlayerWalkExpTracker"/> for walking.</summary>
[Unplaced("Driving earns no experience.")]
public sealed class VehicleDriveExpTracker : Component
{
    public float distanceStepMeters = 1000;
    public int expPerStep = 5;

    protected override void Created() => IsEnabled = false;
}
