namespace Quarnby;

/// <summary>The house that all players of a server share. Floors and units count from 1, floor by floor.</summary>
public sealed class ApartmentBuildingData
{
    public string buildingId = "b1";
    public string displayNameKey = "apt_building_b1";
    public string displayNameFallback = "Дом №1";
    public int floors = 6;
    public int unitsPerFloor = 10;

    /// <summary>The first that holds a floor has it.</summary>
    public ApartmentTierData[] tiers = DefaultTiers();

    public int TotalUnits => Math.Max(floors, 1) * Math.Max(unitsPerFloor, 1);
    public int TierCount => tiers.Length;
    public string DisplayName => Loc.GetOr(displayNameKey, displayNameFallback);

    public static ApartmentBuildingData CreateDefault() => new();

    public static ApartmentTierData[] DefaultTiers() =>
        [
            new("standard", "apt_tier_standard", "Стандарт", 1, 2, "Apaertment_1", null),
            new("comfort", "apt_tier_comfort", "Комфорт", 3, 4, "Apaertment_2", null),
            new("elite", "apt_tier_elite", "Элит", 5, 6, "Apaertment_3", "apartment_elite"),
        ];

    public bool IsValidUnit(int unit) => unit >= 1 && unit <= TotalUnits;

    /// <summary>0 for a unit that isn't in the house.</summary>
    public int FloorOf(int unit) => IsValidUnit(unit) ? (unit - 1) / Math.Max(unitsPerFloor, 1) + 1 : 0;

    /// <summary>-1 for none.</summary>
    public int TierIndexOfFloor(int floor)
    {
        for (var i = 0; floor > 0 && i < tiers.Length; i++)
            if (tiers[i].ContainsFloor(floor))
                return i;
        return -1;
    }

    public int TierIndexOf(int unit) => TierIndexOfFloor(FloorOf(unit));

    public ApartmentTierData? GetTier(int tierIndex) => tierIndex >= 0 && tierIndex < tiers.Length ? tiers[tierIndex] : null;
}
