namespace Quarnby.Content;

/// <summary>What the port trades in. A country has a text "trade_country_…" and an icon "flag_…".</summary>
internal static class PortCatalog
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var port = scene.Add("PortManagers");
        port.Add<PortManager>(static gate => gate.offerCatalog = [.. Read<PortOfferData>("offers")]);
        port.Add<PortTradeManager>(static trade =>
        {
            trade.exportCatalog = Read<ExportGoodData>("exports");
            trade.importCatalog = Resources.Load<TradeGoodData[]>("PortImports") ?? [];
            trade.localGoods = Read<TradeGoodData>("local-goods");
        });
    }

    [Resource("PortImports")]
    private static TradeGoodData[] ReadImports() => Read<TradeGoodData>("imports");

    private static T[] Read<T>(string name) => Resources.Content($"business/port/{name}.json").Read<T[]>();
}
