namespace Quarnby;

/// <summary>What the goods of both directions have in common.</summary>
public abstract class PortGoodData
{
    public ResourceType resourceType;
    public string countryId = "";
    public string countryFallback = "";

    /// <summary>The export voyages that open it.</summary>
    public int requiredExportTrips;

    /// <summary>What one ship carries.</summary>
    public int batchUnits;
    public int sortOrder;

    public Sprite? flagSprite => Icons.Find("flag_" + countryId);

    public string CountryName => Loc.GetOr("trade_country_" + countryId, countryFallback.Length > 0 ? countryFallback : countryId);
}
