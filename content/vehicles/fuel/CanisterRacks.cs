using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The rack of canisters before the shop of every fuel station, and its window.</summary>
internal static class CanisterRacks
{
    private const float Right = -4.4f,
        FromRear = 8.5f;
    private const float Width = 1.8f,
        Height = 1.5f,
        Depth = 0.5f;
    private static readonly float[] Shelves = [0.16f, 0.82f];

    private static readonly Prop Rack = new(ModelRecipe.Make("canister rack", BuildRack), Prop.Upright(Width, Height, Depth))
    {
        Signs = [new("sign_canisters", new(0, Height + 0.16f, (Depth / 2) + 0.04f), Width - 0.15f, 0.3f)],
    };
    private static readonly Prop Canister = new(CanisterModel.Model) { Layer = "PropsSmall" };

    [JoinsGame]
    public static void AddTo(Scene scene) => scene.Add("FuelStorage").Add<FuelStorage>();

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("CanisterPurchase").Add<GasStationPanelUI>();
        ui.canisterPrefab = Resources.Load<Node>("Cargo/Canister")!.Get<FuelCanister>()!;
        ui.infoText = Text("", 24, weight: FontWeight.SemiBold).But(static text => text.Wraps = true);
        ui.priceText = Amount("", 42);
        ui.buyButton = Button(ButtonStyle.Accent, "canister_rack_buy", "buy").Named("BuyCanister");
        var picture = Picture(200, 200).With(static (CanisterPhoto _) => { });
        var offer = Row(20, picture, Column(8, ui.infoText, ui.priceText).Grow()).Padded(16).OnCard();
        return ui.Around(Window("fuel", "gas_station_title", Column(16, offer, ui.buyButton).Padded(24), 680, 464, MoneyOwned()));
    }

    public static void AddTo(Node site, Place place)
    {
        var rack = new Node("CanisterRack", site) { LocalPosition = new(Right, 0, FromRear - (place.Depth / 2)) };
        rack.AddBoxTrigger(new(1, Height, Depth), new(0, 0.8f, 0));
        rack.Add<CanisterRack>();
    }

    [DressesPlace("fuel")]
    private static void Dress(Plot plot)
    {
        var ahead = FromRear - (plot.Place.Depth / 2);
        plot.Add(Rack, Right, ahead);
        foreach (var shelf in Shelves)
            for (var i = 0; i < 4; i++)
                plot.Add(Canister, Right - 0.62f + (i * 0.41f), ahead, 65, above: shelf + 0.02f);
    }

    private static void BuildRack(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        foreach (var z in (float[])[-Depth / 2, Depth / 2])
            kit.Block(new(Width / 2, 0, z), new(0.05f, Height, 0.05f), Palette.DarkSteel, 0);
        foreach (var shelf in Shelves)
            kit.Box(new(0, shelf, 0), new(Width, 0.04f, Depth), Palette.Steel, 0);
        kit.Block(new(0, 0.1f, -Depth / 2), new(Width, Height - 0.1f, 0.02f), Palette.White, 0);
        kit.Block(new(0, Height - 0.02f, 0), new(Width + 0.1f, 0.36f, Depth + 0.06f), Palette.Red.Darker(0.8f), 0.02f);
    }
}
