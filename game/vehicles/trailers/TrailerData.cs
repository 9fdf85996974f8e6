namespace Quarnby;

[Pending]
public sealed class TrailerData
{
    public int cargoSlots;
    public HitchClass hitchClass;
    public bool isAvailable;
}
