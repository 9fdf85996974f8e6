namespace Quarnby;

[Pending]
public sealed class ApartmentManager : Manager<ApartmentManager>, ISaved<ApartmentSaveData>
{
    /// <summary>With the number of the flat.</summary>
    public event Action<ApartmentPurchaseResult, int>? OnPurchaseResult
    {
        add { }
        remove { }
    }

    public bool HasApartment => false;
    public ApartmentBuildingData? Building => null;
    public string BuildingId => "";
    public int Unit => 0;
    public int TierIndex => -1;
    public string Address => "";
    public long NetWorthValue => 0;

    public int ComfortStars => 0;

    public void GrantIapEntitlement() { }

    public void LoadFromSave(ApartmentSaveData? record) { }

    public ApartmentSaveData GetSaveData() => new();
}
