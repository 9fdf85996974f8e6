namespace Quarnby.Content;

/// <summary>How places look on the maps, and the way to put one there: <c>site.OnMap(MapPOIType.Port)</c>.</summary>
internal static class MapPoints
{
    // Badges of places that have no type of their own.
    public static readonly Color Work = Color.Hex("#6B7785");
    public static readonly Color Harvest = Color.Hex("#5E8C3A");
    public static readonly Color Town = Color.Hex("#7A6FB0");

    private static readonly Color Own = Color.Hex("#2FB9A3");
    private static readonly Color Business = Color.Hex("#3E8E5A");
    private static readonly Color Target = Color.Hex("#FFCC00");

    /// <summary>With the badge and the name of its type.</summary>
    public static MapPOI OnMap(this Node node, MapPOIType type) => node.Add<MapPOI>(poi => poi.poiType = type);

    /// <summary>With a badge and a row in the legend of its own, which the places of that name share.</summary>
    public static MapPOI OnMap(this Node node, string nameKey, string icon, Color color) =>
        node.Add<MapPOI>(poi => poi.poiData = Badge(MapPOIType.Custom, nameKey, icon, color));

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene.Add("MapManager").Add<MapManager>(static map => map.defaultPOIDataByType = Defaults());
        scene.Add("VehicleMapMarker").Add<VehicleMapMarker>(static marker => marker.vehiclePoiData = VehicleBadge());
        var home = scene.Add("Home");
        home.Position = WorldMap.Plan.Places.First(static place => place.Id == "home_yard").Position;
        home.OnMap(MapPOIType.PlayerBase);
    }

    private static List<MapPOIData> Defaults() =>
        [
            Badge(MapPOIType.OilRig, "poi_oil_rig", "rig", Color.Hex("#E08A2B")),
            Badge(MapPOIType.Refinery, "poi_refinery", "factory", Color.Hex("#C2553A")),
            Badge(MapPOIType.FuelStation, "poi_fuel_station", "fuel", Color.Hex("#D9483B")),
            Badge(MapPOIType.CarDealership, "poi_car_dealership", "car", Color.Hex("#3F7FD1")),
            Badge(MapPOIType.PlayerBase, "poi_player_base", "home", Own).OnRim(),
            Badge(MapPOIType.Market, "poi_market", "market", Business),
            Badge(MapPOIType.Office, "poi_office", "office", Business),
            Badge(MapPOIType.Warehouse, "poi_warehouse", "warehouse", Business),
            Badge(MapPOIType.DrillingSite, "poi_drilling_site", "flag", Color.Hex("#8A7B66")).Small(),
            Badge(MapPOIType.ResourceTrader, "poi_resource_trader", "trade", Color.Hex("#9A62C9")),
            Badge(MapPOIType.MissionTarget, "poi_mission_target", "target", Target).NotInLegend(),
            Badge(MapPOIType.FtueTarget, "poi_ftue_target", "target", Target).NotInLegend(),
            Badge(MapPOIType.ContractNPC, "poi_contract_npc", "contract", Color.Hex("#D9A521")),
            Badge(MapPOIType.Port, "poi_port", "port", Color.Hex("#2C6E9B")),
            VehicleBadge(),
            Badge(MapPOIType.Custom, "poi_custom", "pin", Work),
        ];

    private static MapPOIData VehicleBadge() => Badge(MapPOIType.Vehicle, "poi_vehicle", "truck", Own).OnRim();

    /// <summary>The colour is in the picture, so that the tint stays free for other players. Few keep to the rim, or they would crowd it.</summary>
    private static MapPOIData Badge(MapPOIType type, string nameKey, string icon, Color color) =>
        new()
        {
            poiType = type,
            displayName = nameKey,
            legendNameKey = nameKey,
            icon = Icons.Get(icon).OnDisc(color),
            minimapIconSize = 26,
            fullmapIconSize = 34,
            clampToMinimapEdge = false,
        };

    private static MapPOIData OnRim(this MapPOIData data)
    {
        data.clampToMinimapEdge = true;
        return data;
    }

    private static MapPOIData Small(this MapPOIData data)
    {
        (data.minimapIconSize, data.fullmapIconSize) = (20, 26);
        return data;
    }

    private static MapPOIData NotInLegend(this MapPOIData data)
    {
        data.showInLegend = false;
        return data;
    }
}
