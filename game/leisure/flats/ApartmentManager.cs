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
    public string Address => "";
    public long NetWorthValue => 0;

    public int ComfortStars => 0;

    public void GrantIapEntitlement() { }

    public void LoadFromSave(ApartmentSaveData? record) { }

    public ApartmentSaveData GetSaveData() => new();
}
