namespace Quarnby.Content;

/// <summary>The trader's yard. His booth stands at its front edge, so that he reaches a truck that halts on the street.</summary>
internal static class TraderYard
{
    private static readonly PersonLook Trader = new("trader");
    private static readonly Vector3 Stand = new(0.5f, 0, 13.4f),
        RackAt = new(-4.6f, 0, 12.4f),
        RatesAt = new(4.1f, 0, 14);

    [BuildsPlace("trader")]
    private static void Build(Node plot, Place place)
    {
        var trader = new Node("Trader", plot) { LocalPosition = Stand };
        // In front of his counter, which would hide him from the player's search.
        trader.AddSphereTrigger(0.6f, new(0, 1, 1));
        trader.OnMap(MapPOIType.ResourceTrader);
        trader.Add<ResourceTraderNpc>(npc =>
        {
            npc.portrait = static () => Pictures.Of(FigureKinds.Human, Trader, Photo.Portrait);
            npc.iconRoot = OverheadMarker.PutOn(trader, "trade", Color.Hex("#9A62C9"), new(0, 4.5f, 1.3f));
        });
        if (!GraphicsSettings.CanDraw)
            return;
        new Node("Deposit", plot) { LocalPosition = RackAt }.Add<DepositRack>();
        new Node("Rates", plot) { LocalPosition = RatesAt }.Add<TraderRatesBoard>();
    }

    [PeoplesPlace("trader")]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Trader, Stand.X, Stand.Z, 0) with
            {
                Serves = static () => ResourceTraderPanelUI.Instance is { IsOpen: true },
            },
            Haunts.Porter(place, Townsfolk.Roughneck, -3, -3.5f, -8.5f, 5.5f),
            Haunts.Porter(place, Townsfolk.Man, 4, -3.5f, 8, 1.5f) with
            {
                SleepsAtNight = true,
            },
            .. Haunts
                .Pair(place, Townsfolk.OldMan, Townsfolk.Woman, -9.5f, 12, 100)
                .Select(static one => one with { SleepsAtNight = true }),
        ];

    [DressesPlace("trader")]
    private static void Dress(Plot plot)
    {
        plot.Add(TraderModels.Booth, Stand.X, Stand.Z);
        plot.Add(TraderModels.Rack, RackAt.X, RackAt.Z);
        plot.Add(TraderRatesBoard.Stand, RatesAt.X, RatesAt.Z);
        plot.Add(TraderModels.Bay, 11, 11.5f, above: 0.04f);
        plot.Add(TraderModels.Scales, -8, 13.6f, 15);
        plot.Add(TraderModels.Shed, 0, -8);
        plot.Add(TraderModels.Planks, -13, 9, 80);
        plot.Add(TraderModels.Planks, -12.5f, 4, 95);
        plot.Add(TraderModels.Stones, -12.5f, -1.5f, 70);
        plot.Add(TraderModels.Stones, -5, 7.5f, 5);
        plot.Add(TraderModels.Bars, 2.5f, 6.5f, -10);
        plot.Add(WorkModels.Pallets, 10, -9, 12);
        plot.Add(WorkModels.Crates, -10.5f, -8.5f, 20);
        plot.Add(WorkModels.SandHeap, -14, -11);
        plot.Add(WorkModels.Wheelbarrow, -1.5f, 2, 60);
        plot.Add(WorkModels.OilOnPaving, 10, 11.5f, 40, above: 0.035f);
        plot.Add(WarehouseModels.Forklift, 6, 4.5f, -70);
        plot.Add(ParkedCars.Lorry, 13, -2, 5, Palette.Blue.Color);
        plot.Add(StreetProps.YardLamp, 7, 7.8f, 20);
        foreach (var (right, ahead) in ((float, float)[])[(-9, -13.5f), (4, -13.5f), (15, -13)])
            plot.Add(PlantProps.StreetTrees[0], right, ahead, right * 30);
    }
}
