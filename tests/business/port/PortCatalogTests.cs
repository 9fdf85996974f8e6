/*
 * Checks the data of the goods catalogues against the managers that use them, so a new entry that
 * cannot be sold, carried, named or priced fails here. One test goes through exports, imports and
 * local goods; the other keeps imports and the older port's offers from becoming a way to make
 * money.
 */
using Quarnby.Staging;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class PortCatalogTests : IDisposable
{
    /// <summary>
    /// Upper bound for an export batch.
    /// </summary>
    private const int PadPlaces = 25;

    private readonly Stage _stage = Stage.NewGame();

    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_good_can_be_had_carried_and_named()
    {
        Assert.NotNull(Trade.FirstUnlockedExport());
        Assert.All(Trade.ExportCatalog, static good => Assert.True(Warehouse.GetResourceData(good.resourceType)!.canBeSold));
        Assert.All(Trade.ExportCatalog, static good => Assert.InRange(good.batchUnits, 1, PadPlaces));
        Assert.All(Trade.ImportCatalog, static good => Assert.InRange(good.cityRequestUnits, 1, good.batchUnits));
        // A local good must be the output of the very recipe it names, or the city would ask for
        // something that recipe does not make.
        Assert.All(Trade.LocalCatalog, static good => Assert.Equal(good.resourceType, RecipeCatalog.Get(good.recipeId)!.output));
        TradeGoodData[] forCity = [.. Trade.ImportCatalog, .. Trade.LocalCatalog];
        // Imports and local goods share one set of resource types; a type listed twice would leave
        // it unclear which good a pack stands for.
        Assert.Distinct(forCity.Select(static good => good.resourceType));
        Assert.All(forCity, static good => Assert.NotEmpty(good.LocalizedName));
        foreach (var good in (PortGoodData[])[.. Trade.ExportCatalog, .. forCity])
        {
            Assert.True(Trade.HasPackPrefab(good.resourceType));
            Assert.Equal(1, CargoPackCatalog.Instance.UnitsPerPack(good.resourceType));
            // Local goods skip the flag and country checks below.
            if (good is TradeGoodData { isLocal: true })
                continue;
            Assert.NotNull(good.flagSprite);
            Assert.NotEqual(good.countryId, good.CountryName);
        }
    }

    /// <summary>What the market's goods earn abroad is held in <see cref="PriceTests"/>.</summary>
    [Fact]
    public void No_ship_brings_what_earns_more_than_its_orders_are_worth()
    {
        foreach (var good in Trade.ImportCatalog)
        {
            Assert.Null(Trade.FindExport(good.resourceType));
            // Zero units accepted: imports cannot be put into the warehouse.
            Assert.Equal(0, Warehouse.AddResource(good.resourceType, 1));
        }
        // Selling an offer's goods abroad may bring at most what its orders are worth, and at
        // least 1, so an offer without value fails too.
        foreach (var offer in Gate.Offers)
            Assert.InRange(
                offer.amount * Trade.GetExportUnitPrice(offer.resourceType),
                1,
                offer.orderCost * GameBalanceConfig.Instance.contractOrderRate
            );
    }
}
