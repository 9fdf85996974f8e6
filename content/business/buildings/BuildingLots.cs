/*
 * Puts the company's buildings into the world when the game's scene is set up. AddTo makes the
 * catalog first, because the construction manager and the lots both draw on it, then adds the
 * managers and a site for each lot. A site takes its place from the world's plan, and what hangs
 * below it is set in the site's axes. AddSlot equips a lot that can be built on, while AddPreBuilt
 * marks a building that already stands.
 */
namespace Quarnby.Content;

/// <summary>The lots that the player builds on, and the two buildings that stand from the start.</summary>
internal static class BuildingLots
{
    /// <summary>A game minute is a real second.</summary>
    private const float GemsPerMinute = 0.1f;

    public static readonly BuildingLot Office = new("slot_office", BuildingType.Office, new(0, 0, -2), OfficeModels.Size, new(5, 0, 9)),
        Warehouse = new("slot_warehouse", BuildingType.Warehouse, new(-10, 0, -5), HallModels.Size, new(-6, 0, 9)),
        Market = new("slot_market", BuildingType.Market, new(0, 0, -2), MarketModels.Size, new(7, 0, 13)),
        Sawmill = ForMachine("slot_sawmill", BuildingType.Sawmill),
        Crusher = ForMachine("slot_crusher", BuildingType.StoneCrusher),
        Smelter = ForMachine("slot_smelter", BuildingType.Smelter);

    /// <summary>
    /// Machines share one size of site, with the middle 2 forward of the place and the board at its
    /// front.
    /// </summary>
    private static BuildingLot ForMachine(string id, BuildingType type) => new(id, type, new(0, 0, 2), new(20, 4.5f, 10), new(7, 0, 13));

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var catalog = BuildingCatalog.Make();
        scene.Add("ConstructionManager").Add<ConstructionManager>(manager => manager.buildingCatalog = catalog);
        scene.Add("BuildingLevelManager").Add<BuildingLevelManager>();
        foreach (var lot in (BuildingLot[])[Office, Warehouse, Market, Sawmill, Crusher, Smelter])
            AddSlot(SiteOn(scene, lot.Id), lot, catalog.First(data => data.buildingType == lot.Type));
        // Both are entered by their own counters, so their slots have no board.
        var plant = SiteOn(scene, "refinery_plant");
        AddPreBuilt(plant, "refinery_plant", BuildingType.Refinery);
        AddPreBuilt(SiteOn(scene, "research_lab"), "research_lab", BuildingType.ResearchCenter);
        // Made without a parent, so keepPlace is false to let it take the plant's place and turn.
        // Its parts follow the refinery's level.
        LevelledBuilding
            .Make("Extensions", BuildingType.Refinery, RefineryModels.Extensions, new(0, 0, 9.5f))
            .SetParent(plant, keepPlace: false);
        // The type None makes LevelledBuilding follow the level of the house.
        LevelledBuilding
            .Make("House", BuildingType.None, HomeModels.Levels, HomeModels.Aside)
            .SetParent(SiteOn(scene, "home_yard"), keepPlace: false);
    }

    /// <summary>
    /// Each call adds a new node, so a caller that needs the site twice must keep it, as AddTo does
    /// with the plant.
    /// </summary>
    public static Node SiteOn(Scene scene, string placeId)
    {
        var (site, place) = (scene.Add($"Lot {placeId}"), WorldMap.Plan.PlaceOf(placeId));
        site.SetPlace(place.Position, place.Rotation);
        return site;
    }

    private static void AddPreBuilt(Node site, string id, BuildingType type) =>
        site.Add<BuildingSlot>(slot =>
        {
            (slot.slotId, slot.allowedBuildingType, slot.preBuiltBuilding) = (id, type, type);
            slot.visualContainer = site;
        });

    private static void AddSlot(Node site, BuildingLot lot, BuildingData data)
    {
        // The board stays inactive until the last line of this method, so that its components come
        // to life only once the slot's fields are set.
        var board = new Node(lot.Id, site)
        {
            IsActive = false,
            LocalPosition = lot.Board,
            Layer = Layers.IgnoreRaycast,
        };
        board.Add<BoxCollider>(static box => (box.Centre, box.IsTrigger) = (new(0, 1, 0), true));
        var slot = board.Add<BuildingSlot>();
        (slot.slotId, slot.allowedBuildingType, slot.gemsPerMinute) = (lot.Id, lot.Type, GemsPerMinute);
        // Middle and Board are both in the site's axes, but the container hangs on the board,
        // hence the difference. For the office, (0, 0, -2) less (5, 0, 9) is (-5, 0, -11).
        slot.visualContainer = new("Building", board) { LocalPosition = lot.Middle - lot.Board };
        slot.emptyVisual = new("Empty", board);
        lot.Looks.Pegs.PutOn(slot.emptyVisual, lot.Middle - lot.Board);
        SiteBoards.AddOffer(slot.emptyVisual, data);
        slot.progressUI = SiteBoards.AddProgress(board);
        // Without a prefab to copy, the slot gets a ready-made machine to reveal.
        if (data.builtPrefab is null)
            slot.builtVisual = AddMachine(site, lot);
        board.Add<BuildingSlotInteractable>();
        MarkOnMap(board, data);
        board.IsActive = true;
    }

    private static Node AddMachine(Node site, BuildingLot lot)
    {
        // Hidden from the start, and handed to the slot as its builtVisual.
        var holder = new Node("Machine", site) { IsActive = false };
        Machines.Build(holder, lot.Type);
        // Aside is seen from the middle, but this holder stands at the site's origin, so Middle is
        // added back. For a machine that is (0, 0, 2) plus (1, 0, 13), or (1, 0, 15).
        return holder.Clearing(lot.Middle + lot.Aside);
    }

    /// <summary>
    /// The warehouse falls through both branches, as it has a prefab and is neither office nor
    /// market, and so gets no mark here.
    /// </summary>
    private static void MarkOnMap(Node board, BuildingData data)
    {
        if (data.buildingType is BuildingType.Office or BuildingType.Market)
            board.OnMap(data.buildingType == BuildingType.Office ? MapPOIType.Office : MapPOIType.Market);
        else if (data.builtPrefab is null)
            board.OnMap(data.displayName, SignOf(data.buildingType), MapPoints.Work);
    }

    /// <summary>
    /// The smelter is reached by the default, and a new kind of machine would be shown as metal too
    /// until it has a case.
    /// </summary>
    private static string SignOf(BuildingType machine) =>
        machine switch
        {
            BuildingType.Sawmill => "wood",
            BuildingType.StoneCrusher => "stone",
            _ => "metal",
        };
}
