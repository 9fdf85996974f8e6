namespace Quarnby;

[Pending]
public sealed class ApartmentBuildingData
{
    public string buildingId = "b1";
    public ApartmentTierData[] tiers = [];

    public int TotalUnits => 0;

    public int TierIndexOf(int unit) => -1;
}
