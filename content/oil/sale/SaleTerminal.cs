using static Quarnby.Content.RigTemplate;

namespace Quarnby.Content;

/// <summary>Where crude is sold: a truck drives under the roof, or halts before it at the road.</summary>
internal static class SaleTerminal
{
    private const int AbovePlayerCamera = 200;
    private const float HalfWidth = 7,
        Rear = -8,
        Front = 22.5f,
        Height = 5;

    [BuildsPlace("refinery_sale")]
    public static void Build(Node site, Place place)
    {
        AddRoof(site);
        foreach (var x in (ReadOnlySpan<float>)[-14, -10])
            Solid(Part(site, "Tank", RigStageModels.Tank, new(x, 0, -15)), new(0, 2, 0), new(3.2f, 4, 3.2f));
        Solid(Part(site, "Office", SiteModels.Hut, new(12.5f, 0, -14.5f)), new(0, 1.5f, 0), new(6.3f, 3, 2.6f));
        AddZone(site);
        site.OnMap(MapPOIType.Refinery);
    }

    private static void AddRoof(Node site)
    {
        var roof = Part(site, "Roof", SaleModels.Roof, default);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            Solid(roof, new(side * SaleModels.Post.X, 0.2f, 0), new(1, 0.4f, 12.4f));
            foreach (var z in (ReadOnlySpan<float>)[-SaleModels.Post.Z, 0, SaleModels.Post.Z])
                Solid(roof, new(side * SaleModels.Post.X, 2.6f, z), new(0.5f, 5.2f, 0.5f));
            var pump = SaleModels.Pump;
            Solid(roof, new(side * pump.X, pump.Y + (SaleModels.PumpSize.Y / 2), pump.Z), SaleModels.PumpSize);
            Solid(roof, new(side * pump.X, SaleModels.PipeHeight / 2, -pump.Z), new(0.2f, SaleModels.PipeHeight, 0.2f));
            new Node("Lamp", roof) { LocalPosition = new(side * 2, SaleModels.LampHeight, 0) }.Add<LampSource>(static lamp =>
                lamp.Light = LampLight.Street with { Height = SaleModels.LampHeight, Radius = 11 }
            );
        }
        Solid(roof, new(0, 5.5f, 0), new(11, 0.6f, 14));
    }

    private static void AddZone(Node site)
    {
        var terminal = new Node("Terminal", site).Add<OilRefineryTerminal>();
        terminal.Add<TerminalLinks>();
        var camera = new Node("TradingCamera", site);
        var columns = WorldMap.Plan.Landmarks.First(static l => l.Id == "refinery_columns").Position;
        camera.Add<TradingView>(v => v.Backdrop = new(columns.X, 0, columns.Y));
        var view = camera.Add<VirtualCamera>(static c => c.Priority = 0);
        var zone = new Node("Zone", site) { Layer = Layers.IgnoreRaycast };
        zone.AddBoxTrigger(new(2 * HalfWidth, Height, Front - Rear), new(0, Height / 2, (Front + Rear) / 2));
        zone.Add<OilRefineryZone>(z => (z.terminal, z.tradingCamera, z.tradingCameraPriority) = (terminal, view, AbovePlayerCamera));
    }
}
