namespace Quarnby;

[Pending]
public sealed class ItemData
{
    public bool holdOneHanded;
    public Vector3 holdPositionOffset,
        holdEulerOffset;
}
