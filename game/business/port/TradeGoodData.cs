namespace Quarnby;

[Pending]
public sealed class TradeGoodData
{
    public ResourceType resourceType;

    /// <summary>The warehouse asks this for a city good that it has no entry for: it must not ask back then.</summary>
    public string LocalizedName => "";
}
