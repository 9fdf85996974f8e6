namespace Quarnby.Content;

/// <summary>A mission's icon on the HUD, and its picture in the journal.</summary>
internal sealed record MissionLook(string Icon, Func<Sprite?>? Picture = null)
{
    private static readonly Photo View = new(600, 380) { Turn = 30, Above = 16 };
    private static readonly Photo Bust = Photo.Portrait with { Width = 380, Height = 380, Framing = Framing.Half };

    public static readonly MissionLook Pump = new("rig", static () => Pictures.Of(PumpJackModel.MakeTemplate(), View with { Turn = 70 }));
    public static readonly MissionLook Truck = Vehicle("truck", "bus_02");
    public static readonly MissionLook Barrels = Goods("barrel", ResourceType.Oil);
    public static readonly MissionLook Sale = Model("barrel", static () => SaleModels.Roof);
    public static readonly MissionLook Market = Building("market", BuildingType.Market);
    public static readonly MissionLook Plant = Model("factory", static () => RefineryModels.Columns.Model);
    public static readonly MissionLook Ship = Model("port", static () => BoatProps.Coaster.Model);
    public static readonly MissionLook City = Model("city", static () => TownModels.CityHall.Model);
    public static readonly MissionLook Customer = Person("contract", static () => Customers.All[0].Look);
    public static readonly MissionLook Scientist = Person("research", static () => ResearchLabPlot.Scientist);
    public static readonly MissionLook Trailer = new("trailer", static () => TrailerManager.Instance?.GetTrailerData("trailer_long")?.icon);
    public static readonly MissionLook Level = new("star");
    public static readonly MissionLook Money = new("coins", static () => Icons.Get("money"));

    public static MissionLook Model(string icon, Func<Model> model) => new(icon, () => Pictures.Of(model(), View));

    public static MissionLook Person(string icon, Func<PersonLook> look) => new(icon, () => Pictures.Of(FigureKinds.Human, look(), Bust));

    public static MissionLook Goods(string icon, ResourceType type) =>
        new(icon, () => CargoPackCatalog.Instance.GetPrefab(type) is { } pack ? Pictures.Of(pack, View) : null);

    public static MissionLook Building(string icon, BuildingType type) =>
        new(icon, () => ConstructionManager.Instance?.GetBuildingData(type)?.icon);

    public static MissionLook Vehicle(string icon, string id) =>
        new(icon, () => Resources.Load<List<VehicleData>>("VehicleCatalog")?.Find(data => data.vehicleId == id)?.PictureIn(0));
}
