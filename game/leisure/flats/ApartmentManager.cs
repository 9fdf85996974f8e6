namespace Quarnby;

[Pending]
public sealed class ApartmentManager : Manager<ApartmentManager>, ISaved<ApartmentSaveData>
{
    public bool HasApartment => false;

    public int ComfortStars => 0;

    public void GrantIapEntitlement() { }

    public void LoadFromSave(ApartmentSaveData? record) { }

    public ApartmentSaveData GetSaveData() => new();
}
