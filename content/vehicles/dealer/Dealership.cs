/*
 * Sets up the place where vehicles are sold. Build first puts up what is only seen: the two lists
 * of vehicles as still models, the turning one on the stage, prices, glass and lights. Then it
 * makes what buying needs, the terminal before the zone, because the zone is handed both the
 * terminal and the room's camera. The window and the message belong to the screen, so
 * DealershipLinks on the terminal looks them up once it starts.
 */
namespace Quarnby.Content;

/// <summary>The showroom in the town: vehicles behind its glass and on its yard, and the place where one buys.</summary>
internal static class Dealership
{
    // Above the player's own camera, whatever showed before.
    private const int RoomPriority = 110,
        NewVehiclePriority = 120;

    /// <summary>
    /// At z around −5.5 they stand behind the panes, which Build puts at −3.24, and 0.23 up on the
    /// room's floor; those on the yard stand at 0. The last number goes to VehiclePaint by way of
    /// Show.
    /// </summary>
    private static readonly (VehicleModel Model, Vector3 At, float Yaw, int Paint)[] BehindGlass =
    [
        (VanModel.Vehicle, new(0.5f, 0.23f, -5.4f), 78, 0),
        (ClassicPickupModel.Vehicle, new(8, 0.23f, -5.6f), 100, 0),
        (JeepModel.Vehicle, new(14.6f, 0.23f, -5.4f), 70, 0),
        (PickupModel.Vehicle, new(20.8f, 0.23f, -5.5f), 96, 9),
    ];

    /// <summary>Each has its price beside it.</summary>
    public static readonly (VehicleModel Model, Vector3 At, float Yaw, int Paint)[] OnYard =
    [
        (StakeTruckModel.Vehicle, new(-40, 0, -0.4f), 22, 0),
        (TankerModel.Vehicle, new(-34.4f, 0, -0.4f), 22, 0),
        (BoxTruckModel.Vehicle, new(-29, 0, -0.4f), 22, 0),
        (FlatbedModel.Vehicle, new(-23.8f, 0, 0), 22, 0),
        (SmallTankerModel.Vehicle, new(-19.1f, 0, 0), 22, 0),
        (FarmTractorModel.Vehicle, new(-14.8f, 0, 0), 22, 0),
        (CityTruckModel.Vehicle, new(30.2f, 0, -5), -22, 0),
        (FlatNoseTractorModel.Vehicle, new(35.6f, 0, -5), -22, 0),
        (TractorModel.Vehicle, new(41, 0, -5), -22, 0),
    ];

    /// <summary>Where the dearest of all turns before everybody's eyes.</summary>
    public static readonly Vector3 StageAt = new(24.6f, 0, 0.8f);

    /// <summary>
    /// It is 29 wide about its own middle; Build sets it at x = 10, so the glass runs from −4.5 to
    /// 24.5.
    /// </summary>
    private static readonly Model Panes = ModelRecipe.Make(
        "show room panes",
        static kit =>
            kit.Panel(Palette.Glass, 0.01f, new(-14.5f, 0.25f, 0), new(14.5f, 0.25f, 0), new(14.5f, 5.3f, 0), new(-14.5f, 5.3f, 0)),
        Baking.Floating with
        {
            Levels = 1,
        },
        vanishAt: 90
    );

    /// <summary>Beside a vehicle's nose, toward the street.</summary>
    public static (Vector3 At, float Turn) PriceSpotOf((VehicleModel Model, Vector3 At, float Yaw, int Paint) vehicle)
    {
        // The yaw's sign picks the side: at 22 the spot is 1.9 toward −x, at −22 toward +x, and
        // 0.4 behind the foremost solid, before it is turned with the vehicle. A yaw of 0 would
        // put it on the middle line, inside the nose. Max throws for a model without solids. The
        // price itself turns by half the yaw, 11 for 22.
        var nose = new Vector3(-MathF.Sign(vehicle.Yaw) * 1.9f, 0, vehicle.Model.Solids.Max(static s => s.Max.Z) - 0.4f);
        return (vehicle.At + Vector3.Transform(nose, Maths.Yaw(vehicle.Yaw)), vehicle.Yaw / 2);
    }

    [BuildsPlace("dealership")]
    public static void Build(Node site, Place place)
    {
        foreach (var (model, at, yaw, paint) in (ReadOnlySpan<(VehicleModel, Vector3, float, int)>)[.. BehindGlass, .. OnYard])
            Show(site, model, at, yaw, paint);
        AddStage(site);
        AddPrices(site);
        new Node("Panes", site) { LocalPosition = new(10, 0, -3.24f) }.Add<ModelRenderer>(static r =>
            (r.Model, r.Material, r.CastsShadow) = (Panes, Material.Glass, false)
        );
        AddShowRoomLight(site);
        // The plan's spots are in world coordinates, hence Position here and LocalPosition for the
        // rest.
        new Node("MapPoint", site) { Position = WorldMap.Plan.SpotOf("dealer_point").Position }.OnMap(MapPOIType.CarDealership);
        var camera = new Node("DealershipCamera", site) { LocalPosition = new(-6, 2.6f, 9), LocalRotation = Maths.FromAngles(4, 152, 0) };
        // Rests at 0. The zone is given RoomPriority for it, and the terminal the higher
        // NewVehiclePriority, so that the view of a new vehicle wins over the room's.
        var view = camera.Add<VirtualCamera>(static c => c.Priority = 0);
        var terminal = AddTerminal(site);
        var zone = new Node("Zone", site) { Layer = Layers.IgnoreRaycast };
        zone.Add<BoxCollider>(static box =>
        {
            // Only notices what enters: as a solid, 42 by 27.5, it would shut the yard.
            box.IsTrigger = true;
            box.Fit(new(new(-13, -1, -3), new(29, 5, 24.5f)));
        });
        zone.Add<CarDealershipZone>(z => (z.terminal, z.dealershipCamera, z.dealershipCameraPriority) = (terminal, view, RoomPriority));
    }

    private static CarDealershipTerminal AddTerminal(Node site)
    {
        var (at, heading) = WorldMap.Plan.SpotOf("dealer_vehicle_spawn");
        var spawn = new Node("VehicleSpawn", site);
        spawn.SetPlace(at, Maths.Yaw(heading));
        var showcase = new Node("NewVehicleView", site).Add<VirtualCamera>(static c => (c.Priority, c.FieldOfView) = (0, 42));
        showcase.Add<FacesNewVehicle>();
        return new Node("Terminal", site)
            .Add<CarDealershipTerminal>(t =>
            {
                t.vehicles = [.. Resources.Load<List<VehicleData>>("VehicleCatalog") ?? []];
                (t.spawnPoint, t.showcaseCamera, t.showcasePriority) = (spawn, showcase, NewVehiclePriority);
            })
            .With(static (DealershipLinks _) => { });
    }

    /// <summary>Only to be looked at: nobody drives these.</summary>
    private static void Show(Node site, VehicleModel model, Vector3 at, float yaw, int paint)
    {
        var node = new Node(model.Name, site)
        {
            Layer = Layers.Named("PropsMedium"),
            LocalPosition = at,
            LocalRotation = Maths.Yaw(yaw),
        };
        VehiclePaint.GetShaderPaint(paint, out var color, out var blend);
        node.Add<ModelRenderer>(r => (r.Model, r.Paint) = (model.Whole, blend > 0 ? color : null));
        foreach (var solid in model.Solids)
            node.Add<BoxCollider>(box => box.Fit(solid));
    }

    /// <summary>
    /// Goes by id: a vehicle on the yard gets a price only if an entry's vehicleId equals its
    /// model's name and it is sold for soft currency. Others stand without one, and no error is
    /// raised.
    /// </summary>
    private static void AddPrices(Node site)
    {
        var catalog = Resources.Load<List<VehicleData>>("VehicleList") ?? [];
        foreach (var shown in OnYard)
            if (catalog.Find(v => v.vehicleId == shown.Model.Name) is { currencyType: CurrencyType.Soft } vehicle)
            {
                var (at, turn) = PriceSpotOf(shown);
                DealerYardModels.PriceOf(vehicle).PutOn(new Node("Price", site) { LocalPosition = at, LocalRotation = Maths.Yaw(turn) });
            }
    }

    /// <summary>The stage itself is solid, up to the vehicle's roof.</summary>
    private static void AddStage(Node site)
    {
        // No collider is added below, so where nothing is drawn nothing is lost by leaving all of
        // it out. Show has no such check, as its boxes matter there too.
        if (!GraphicsSettings.CanDraw)
            return;
        // What turns does so about its z axis, which here points up.
        var upright = new Node("Stage", site)
        {
            LocalPosition = StageAt + new Vector3(0, DealerYardModels.StageHeight, 0),
            LocalRotation = Maths.FromAngles(-90, 0, 0),
        };
        var disc = new Node("Disc", upright);
        disc.Add<RotateByZ>(static turning => turning.rotationSpeed = 14);
        // Turns back the −90 of the upright node, so that the vehicle stands level while the disc
        // spins it about the vertical.
        var star = new Node("Star", disc) { Layer = Layers.Named("PropsMedium"), LocalRotation = Maths.FromAngles(90, 0, 0) };
        star.Add<ModelRenderer>(static r => r.Model = SportsPickupModel.Vehicle.Whole);
    }

    private static void AddShowRoomLight(Node site)
    {
        // Eight apart around x = 10, the middle of the panes, and 1.16 behind them.
        foreach (var x in (ReadOnlySpan<float>)[2, 10, 18])
            new Node("Lamp", site) { LocalPosition = new(x, 4.8f, -4.4f) }.Add<LampSource>(static lamp =>
                lamp.Light = LampLight.Street with { Height = 4.6f, Radius = 9, Halo = 0 }
            );
        // Flood lights on its roof: no post may stand where one drives.
        foreach (var x in (ReadOnlySpan<float>)[-28, -8, 12, 32])
            new Node("Floodlight", site) { LocalPosition = new(x, 5, 8) }.Add<LampSource>(static lamp =>
                lamp.Light = LampLight.Street with { Light = new(1.3f, 1.05f, 0.7f), Height = 5, Radius = 17, Halo = 0 }
            );
    }
}
