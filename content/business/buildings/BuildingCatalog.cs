/*
 * Makes the records of what can be built, with prices, times, pictures and prefabs. Record fills
 * in the common data, and then either Furnish adds a levelled prefab or Machine adds only a
 * picture. A null builtPrefab matters later: BuildingLots takes it as the sign of a machine that
 * it must set up on the site itself. Standing describes the two buildings that are there from the
 * start, without cost or building site.
 */
using static Quarnby.ResourceType;

namespace Quarnby.Content;

/// <summary>What can be built. There is no dead end: the sawmill needs only money, and each machine only what the earlier ones make.</summary>
internal static class BuildingCatalog
{
    public static readonly Photo View = new(640, 420)
    {
        Turn = 28,
        Above = 16,
        Icon = "build",
    };

    public static BuildingData[] Make()
    {
        var office = Record(BuildingLots.Office, "bld_office", 72_000, minutes: 120, new(Wood, 30), new(Stone, 20), new(Metal, 5));
        office.unlocksHiring = true;
        Furnish(office, BuildingLots.Office, OfficeModels.Levels);
        // Furnish must have run by now, since it sets builtPrefab. The name passed on is the key
        // "bld_office", as displayName holds the key.
        CompanyDecals.PutOnWall(office.builtPrefab!, OfficeModels.NameAt, OfficeModels.NameSize, office.displayName);
        OfficeRoom.PutInto(office.builtPrefab!, office.displayName);

        var warehouse = Record(BuildingLots.Warehouse, "bld_warehouse", 90_000, minutes: 150, new(Wood, 25), new(Stone, 15), new(Metal, 5));
        warehouse.warehouseCapacityBonus = 200;
        Furnish(warehouse, BuildingLots.Warehouse, HallModels.Levels);
        CompanyDecals.PutOnWall(warehouse.builtPrefab!, HallModels.NameAt, HallModels.NameSize, warehouse.displayName);

        var market = Record(BuildingLots.Market, "bld_market", 180_000, minutes: 240, new(Wood, 30), new(Stone, 20), new(Metal, 10));
        market.unlocksMarket = true;
        Furnish(market, BuildingLots.Market, MarketModels.Levels);
        // As a child of the prefab, the price board is placed in the building's own axes.
        new Node("Prices", market.builtPrefab!) { LocalPosition = MarketModels.PriceBoardAt }.Add<MarketPriceBoard>();

        // BuildingLots looks its lots up here by type with First, so a lot whose type is missing
        // throws at start-up, and of two records with one type the earlier wins.
        return
        [
            office,
            Machine(Record(BuildingLots.Sawmill, "bld_sawmill", 60_000, minutes: 90)),
            Machine(Record(BuildingLots.Crusher, "bld_crusher", 85_000, minutes: 120, new ResourceRequirement(Wood, 20))),
            Machine(Record(BuildingLots.Smelter, "bld_smelter", 140_000, minutes: 180, new(Wood, 15), new(Stone, 15))),
            warehouse,
            market,
            Standing(BuildingType.Refinery, "bld_refinery", static () => RefineryModels.Columns),
            Standing(BuildingType.ResearchCenter, "bld_research", static () => ResearchLabModels.House),
        ];
    }

    /// <summary>
    /// The key gives both texts: "bld_office" leads to "bld_office_desc". The building site is made
    /// here and now, not when work begins.
    /// </summary>
    private static BuildingData Record(BuildingLot lot, string key, int money, int minutes, params ResourceRequirement[] materials) =>
        new()
        {
            buildingType = lot.Type,
            displayName = key,
            description = $"{key}_desc",
            moneyCost = money,
            constructionTimeMinutes = minutes,
            resourceRequirements = materials,
            constructionPrefab = BuildingWorks.Make(lot),
        };

    /// <summary>
    /// The picture shows the first level only, and its model is not asked for until the picture is.
    /// The lot's Aside is measured from the building's middle, which is where the prefab's origin
    /// comes to stand.
    /// </summary>
    private static void Furnish(BuildingData data, BuildingLot lot, Prop[] levels)
    {
        data.builtPrefab = LevelledBuilding.Make($"{lot.Type}", lot.Type, levels, lot.Aside);
        data.picture = () => Pictures.Of(levels[0].Model, View);
    }

    /// <summary>
    /// The model is built at the first call for a picture and reused afterwards. It serves the
    /// picture alone; BuildingLots.AddMachine builds another for the world.
    /// </summary>
    private static BuildingData Machine(BuildingData data)
    {
        var model = new Lazy<Node>(() => Machines.Build(new($"{data.buildingType}"), data.buildingType).Parent!);
        data.picture = () => Pictures.Of(model.Value, View);
        return data;
    }

    /// <summary>
    /// The model comes as a function, so that making the catalog does not yet touch it.
    /// </summary>
    private static BuildingData Standing(BuildingType type, string key, Func<Prop> look) =>
        new()
        {
            buildingType = type,
            displayName = key,
            description = $"{key}_desc",
            constructionTimeMinutes = 0,
            picture = () => Pictures.Of(look().Model, View),
        };
}
