/*
 * Describes one tier of flats: the floors it covers, its name, its interior scene and how it is
 * sold. The fields are public and the properties are worked out from them on each read, so a
 * changed field takes effect at once.
 */
namespace Quarnby;

/// <summary>A range of floors whose flats are alike.</summary>
public sealed class ApartmentTierData
{
    public const string DefaultFallbackPrice = "$49.99";

    public string tierId = "standard";
    public string nameKey = "apt_tier_standard";
    public string nameFallback = "Стандарт";
    public int fromFloor = 1;
    public int toFloor = 1;

    [Unplaced("Every tier of the house names a scene of its own.")]
    public string interiorScene = "ApartmentInterior_Standard";

    /// <summary>With one, the tier is sold in the store and not for money.</summary>
    public string iapProductId = "";
    /// <summary>
    /// The constructor takes no such price, so a tier built through it keeps the default until this
    /// field is assigned.
    /// </summary>
    public string iapFallbackPrice = DefaultFallbackPrice;

    public ApartmentTierData() { }

    public ApartmentTierData(
        string tierId,
        string nameKey,
        string nameFallback,
        int fromFloor,
        int toFloor,
        string interiorScene,
        string? iapProductId
    )
    {
        this.tierId = tierId;
        this.nameKey = nameKey;
        this.nameFallback = nameFallback;
        this.fromFloor = fromFloor;
        this.toFloor = toFloor;
        this.interiorScene = interiorScene;
        // Null and "" both end up as "", which IsIap reads as a tier sold for money.
        this.iapProductId = iapProductId ?? "";
    }

    public bool IsIap => !string.IsNullOrEmpty(iapProductId);
    public string DisplayName => Loc.GetOr(nameKey, nameFallback);

    /// <summary>
    /// Both ends belong to the range: with 2 to 5, floors 2 and 5 are in and 6 is not. If fromFloor
    /// is above toFloor, no floor matches.
    /// </summary>
    public bool ContainsFloor(int floor) => floor >= fromFloor && floor <= toFloor;
}
