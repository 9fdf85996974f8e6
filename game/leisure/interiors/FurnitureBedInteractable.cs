namespace Quarnby;

/// <summary>A bed among the furniture of a flat; a guest isn't offered it.</summary>
public sealed class FurnitureBedInteractable : BedInteractable
{
    public override bool IsAvailable => SleepManager.CanSleepHere(out _) && IsInSight;
}
