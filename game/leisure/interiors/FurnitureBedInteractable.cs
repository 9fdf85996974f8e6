namespace Quarnby;

/// <summary>A bed among the furniture of a flat; a guest isn't offered it.</summary>
[Unplaced("The decor manager of the flats puts it on their beds.")]
public sealed class FurnitureBedInteractable : BedInteractable
{
    public override bool IsAvailable => SleepManager.CanSleepHere(out _);
}
