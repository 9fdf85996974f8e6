namespace Quarnby;

/// <summary>Walking earns no experience. Where a scene still counts the way, this stays switched off.</summary>
[Unplaced("Walking earns no experience.")]
public sealed class PlayerWalkExpTracker : Component
{
    public float distanceStepMeters = 100;
    public int expPerStep = 3;

    protected override void Created() => IsEnabled = false;
}
