namespace Quarnby;

[Pending]
public sealed class ApartmentDecorManager : Manager<ApartmentDecorManager>
{
    public bool IsApplied => false;

    /// <summary>While the furniture is being set up.</summary>
    public bool IsBusy => false;

    public IEnumerator<Wait> ApplyRoutine(ApartmentInteriorRoot? root, Scene scene, ApartmentSession.Role role, string ownerUid)
    {
        yield break;
    }

    public bool HasFunction(FurnitureFunction function) => false;

    public string? ConsumeEntryNotice() => null;

    public void Clear() { }
}
