namespace Quarnby;

/// <summary>Imported goods that wait at the pier.</summary>
public sealed class ImportStockSaveData
{
    public string? goodId;
    public int units;
    public List<string> returnGoodIds = [];
}
