namespace Quarnby;

/// <summary>Still offered when the booking has run out, so that the player learns why there is no sleep.</summary>
public sealed class MotelBedInteractable : BedInteractable
{
    public override bool IsAvailable => MotelSession.IsInside && IsInSight;
}
