namespace Quarnby;

/// <summary>A good that a country buys by the shipload.</summary>
public sealed class ExportGoodData : PortGoodData
{
    public ExportGoodData() => batchUnits = 15;
}
