/*
 * Plays whole stretches of the game on a Stage, with a new game for each test: a tractor and a
 * trailer are obtained, coupled, loaded, sold from, saved and let go. A test gets its rig either
 * step by step, with LineUp and BackIn after a purchase or a win, or through Hitch, which grants
 * both and places the tractor ready to reverse. The static properties look their object up on each
 * read, so they find the current one after Kill or Restart.
 */
using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The life of a trailer in the real world, with nothing but keys and taps.</summary>
public sealed class TrailerHaulTests : IDisposable
{
    /// <summary>
    /// Has to match what trailer_plane can carry: Load expects no free slot after this many, and
    /// the sale test fills the trailer until it refuses and then counts from this number.
    /// </summary>
    private const int Barrels = 24;

    private readonly Stage _stage = Stage.NewGame();

    private static Node Player => Scenes.FindTagged("Player")!;
    /// <summary>
    /// Single throws when no vehicle or more than one has an id starting with truck_, so a test
    /// must not own two of them.
    /// </summary>
    private static Node Tractor =>
        GarageManager.Instance!.GetAllVehicles().Single(static v => VehicleIdentity.IdOf(v)!.StartsWith("truck_"));
    private static GameTrailer Trailer => Assert.Single(TrailerManager.Instance!.SpawnedTrailers);
    /// <summary>
    /// The cargo belongs to the tractor and takes in the trailer's slots only while the two are
    /// coupled, so its capacity is 0 without a trailer.
    /// </summary>
    private static VehicleCargo Cargo => Tractor.GetInChildren<VehicleCargo>()!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Tractor_and_trailer_are_bought_hitched_loaded_and_bring_24_barrels_to_the_terminal_once()
    {
        Wallet.SetMoney(1_000_000);
        BuyTractor();
        BuyTrailer();
        Assert.Equal(1_000_000 - 260_000 - 350_000, Wallet.Money);

        // The trailer was brought to the dealership.
        _stage.GetIn(Tractor);
        _stage.DriveTo(Tractor.Position.X, 244);
        // Passing 30 and then 50 metres ahead of the trailer leaves the tractor on its line with
        // the rear towards it, as BackIn needs.
        LineUp(30, 50);
        Assert.Same(Trailer.Node, MinimapUI.Instance!.GetDynamicMarkerTarget());
        BackIn();
        _stage.Run(1);
        Assert.NotSame(Trailer.Node, MinimapUI.Instance.GetDynamicMarkerTarget());
        _stage.GetOut();
        Load();

        SaveManager.Instance!.QuickSave();
        _stage.Kill();
        // The load leaves the two uncoupled, so the barrels must be on the trailer alone: 24
        // there, no capacity on the tractor, and none moved to the warehouse.
        Assert.Equal((Barrels, 0, 0), (BarrelsOnTrailer(), Cargo.Capacity, ResourceWarehouse.Instance!.GetAmount(ResourceType.Oil)));
        Assert.Equal(Barrels, Scenes.FindAll<OilBarrel>().Count(static barrel => barrel.SourceRig is null));
        _stage.RunUntil(() => _stage.Sees(Loc.Get("trailer_back_in_park")), within: 4);

        _stage.GetIn(Tractor);
        LineUp(28, 48);
        BackIn();
        Assert.Equal(Barrels, Cargo.TotalOilAmount);
        _stage.DriveTo(764.4f, 487.3f, heedsLimits: false);
        var (before, price) = (Wallet.Money, OilPriceManager.Instance!.GetCurrentPricePerUnit());
        _stage.Press(Key.E);
        _stage.Run(0.5);
        _stage.Tap("Sell");
        _stage.Run(Barrels);
        Assert.Equal((before + (Barrels * price), 0), (Wallet.Money, BarrelsOnTrailer()));

        if (Modal.Topmost is not null)
            _stage.Press(Key.Escape);
        _stage.Run(0.5);
        Assert.True(_stage.Sees("DetachTrailer"));
        _stage.Press(Key.T);
        _stage.Run(0.3);
        Assert.False(Trailer.IsAttached || Cargo.HasTrailerSlots || _stage.Sees("DetachTrailer"));
    }

    [Fact]
    public void The_tractor_won_at_the_customs_drives_to_its_trailer_and_pulls_it()
    {
        LootScenes.Win("vehicle_truck_mack");
        _stage.Kill();
        _stage.Run(1);
        var parked = Trailer.Node.Position;

        _stage.GetIn(Tractor);
        _stage.DriveTo(Tractor.Position.X, 244);
        LineUp(28, 48);
        BackIn();
        _stage.Hold(Key.W, 4);

        Assert.True(Trailer.IsAttached && Vector3.Distance(parked, Trailer.Node.Position) > 8);
        Assert.Equal(0, GarageManager.Instance!.GetSellPrice(Tractor));
    }

    [Fact]
    public void The_camera_steps_back_for_it_the_way_back_to_the_road_takes_it_along_and_a_gamepad_lets_it_go()
    {
        Hitch("truck_man", "trailer_plane");
        var camera = Scenes.Find<Veltra_Camera>()!;
        _stage.Run(2);
        Assert.Equal(CameraMode.TRUCKTRAILER, camera.cameraMode);
        Assert.InRange(camera.TPSDistance, 18, 23);

        // Folded in, far out in the fields.
        _stage.Hold([Key.W, Key.D], 3);
        // Holding W and D has bent the rig, and the tractor is set down 1 metre above the ground,
        // so R has to recover a folded pair.
        Veltra.Transport(Tractor.Get<Veltra_CarController>(), Land.On(1200, 420) + Vector3.UnitY, Maths.Yaw(30));
        _stage.Hold(Key.Space, 3);
        _stage.Press(Key.R);
        _stage.Hold(Key.Space, 4);
        Assert.True(Trailer.IsAttached && Trailer.Node.Up.Y > 0.99f);
        Assert.True(TrafficRoadLocator.TryGetClosest(Trailer.Node.Position, out var road) && road.distance < 2);
        Assert.InRange(Vector3.Distance(Tractor.Position, Trailer.Node.Position), 6.4f, 6.9f);

        // Folded in on the road.
        Tractor.Get<Body>()!.Teleport(Tractor.Position, Maths.Yaw(Tractor.Angles.Y + 70));
        // The teleport turned the tractor alone, by 70 degrees against the trailer; the press must
        // straighten that by itself, as no run follows before the check.
        _stage.Press(Key.R);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(Tractor.Angles.Y, Trailer.Node.Angles.Y)), 0, 5);
        _stage.Run(3);

        _stage.Press(Key.GamepadStart);
        _stage.Run(0.4);
        _stage.Tap(Loc.Get("trailer_detach"));
        _stage.Run(3);
        Assert.False(Trailer.IsAttached);
        Assert.Equal(CameraMode.TPS, camera.cameraMode);
        Assert.InRange(camera.TPSDistance, 5, 12);
    }

    [Fact]
    public void A_hitch_of_the_other_class_is_refused_and_says_what_is_needed()
    {
        // Waits for the refusal message instead of the coupling; passing until also makes Hitch
        // check that no success message is shown.
        Hitch("truck_man", "trailer_farm", until: () => _stage.Sees(Loc.Get("hitch_wrong_drawbar")));
        Assert.False(Trailer.IsAttached || Cargo.HasTrailerSlots);
        Assert.Null(Trailer.Get<Veltra_TrailerController>()!.carController);
    }

    [Fact]
    public void After_a_load_it_stands_beside_the_tractor_that_was_left_in_its_bay()
    {
        Hitch("truck_man", "trailer_plane");
        var (place, bay) = (Tractor.Position, Trailer.Node.Position);
        _stage.Restart();
        _stage.Run(2);
        Assert.InRange(Vector3.Distance(place, Tractor.Position), 0, 0.2f);
        Assert.InRange(Vector3.Distance(bay, Trailer.Node.Position), 6, 8);
    }

    [Fact]
    public void Parked_together_they_rest_a_barrel_is_taken_out_at_the_tractor_and_the_garage_fetches_that_alone()
    {
        Hitch("truck_man", "trailer_plane");
        Cargo.TrySpawnPack(ResourceType.Oil);
        _stage.GetOut();
        var side = Tractor.ToWorld(new(-2, 0, -1));
        _stage.WalkTo(side.X, side.Z);
        _stage.Run(3);
        Assert.True(Trailer.Get<Body>()!.IsAsleep);
        _stage.Press(Key.E);
        Assert.True(PlayerInteraction.Local!.Carry!.HasBarrel && !Trailer.HasAnyCargo);

        var place = Trailer.Node.Position;
        // Fetching the tractor to a free spot must leave the trailer behind, within 20 centimetres
        // of where it stood.
        GarageManager.Instance!.ParkVehicleToFreeSpot(Tractor);
        _stage.Run(2);
        Assert.InRange(Vector3.Distance(place, Trailer.Node.Position), 0, 0.2f);
        Assert.True(_stage.Sees(Loc.Get("trailer_load_not_attached")));
    }

    [Fact]
    public void Let_go_in_the_middle_of_a_sale_it_keeps_what_was_not_paid_for()
    {
        Hitch("truck_man", "trailer_plane");
        while (Cargo.TrySpawnPack(ResourceType.Oil)) { }
        Veltra.Transport(Tractor.Get<Veltra_CarController>(), Land.On(765, 487) + new Vector3(0, 0.3f, 0), Maths.Yaw(180));
        _stage.Hold(Key.Space, 2);
        var (before, price) = (Wallet.Money, OilPriceManager.Instance!.GetCurrentPricePerUnit());
        _stage.Press(Key.E);
        _stage.Run(0.5);
        _stage.Tap("Sell");
        // Lets at least three barrels go, 21 being the first count below 22, so the trailer is let
        // go with the sale under way.
        _stage.RunUntil(static () => BarrelsOnTrailer() < Barrels - 2);
        Trailer.Detach();
        // Long enough for the sale to go on if letting go had not stopped it; the restart then
        // shows that the saved state agrees.
        _stage.Run(Barrels);
        _stage.Restart();
        Assert.InRange(BarrelsOnTrailer(), 1, Barrels - 3);
        // Paid and kept barrels must add up to 24: with 20 left, exactly 4 times the price has
        // come in.
        Assert.Equal(before + ((Barrels - BarrelsOnTrailer()) * price), Wallet.Money);
    }

    /// <summary>
    /// Without until, the pair is expected to couple and show its message; with it, the caller
    /// names another end and that message must be missing.
    /// </summary>
    private void Hitch(string vehicle, string trailer, Func<bool>? until = null)
    {
        GarageManager.Instance!.SpawnIAPVehicleToGarage(GarageManager.Instance.GetVehicleData(vehicle));
        TrailerManager.Instance!.GrantTrailer(TrailerManager.Instance.GetTrailerData(trailer), "test");
        Tractor.Get<CarEnterExit>()!.EnterCar();
        _stage.Run(1.5);
        // Starts 13 metres ahead of the trailer in the same direction and 0.3 to one side, so that
        // BackIn also has an offset to steer out.
        Veltra.Transport(Tractor.Get<Veltra_CarController>(), Trailer.Node.ToWorld(new(0.3f, 0.2f, 13)), Trailer.Node.Rotation);
        _stage.Run(1.5);
        BackIn(until);
        Assert.Equal(until is null, _stage.Sees(Loc.Get("trailer_hitched")));
    }

    private void BuyTractor()
    {
        Player.SetPlace(Land.On(716, 440) + new Vector3(0, 0.1f, 0), Maths.Yaw(180));
        _stage.Run(0.5);
        _stage.Press(Key.E);
        _stage.Run(0.5);
        _stage.Wheel(-6, over: "Vehicle_jeep");
        _stage.Run(1);
        _stage.Tap("Vehicle_truck_man");
        _stage.Run(0.1);
        _stage.Tap("Buy");
        _stage.RunUntil(() => _stage.Sees("Continue"));
        _stage.Tap("Continue");
        _stage.Run(0.5);
    }

    private void BuyTrailer()
    {
        var counter = TrailerParkingZone.Instance!.Node.Position;
        Player.SetPlace(Land.On(1530, 244) + new Vector3(0, 0.1f, 0), Quaternion.Identity);
        _stage.WalkTo(counter.X, counter.Z - 1);
        _stage.Press(Key.E);
        _stage.Run(0.5);
        _stage.Tap(TrailerManager.Instance!.GetTrailerData("trailer_plane")!.FormattedPrice);
        Assert.True(_stage.Sees($"{Loc.Get("trailer_delivered_dealer_msg")}\n{Loc.Get("port_disp_marked")}"));
        _stage.Press(Key.Escape);
        _stage.Run(0.5);
        _stage.WalkTo(counter.X, 246);
        _stage.WalkTo(Tractor.Position.X + 2, 248);
    }

    /// <summary>Drives to some metres before the trailer, and on in its direction.</summary>
    private void LineUp(params float[] ahead)
    {
        foreach (var metres in ahead)
        {
            var point = Trailer.Node.ToWorld(new(0, 0, metres));
            _stage.DriveTo(point.X, point.Z);
        }
    }

    /// <summary>At a walk, steering the rear onto the trailer's line.</summary>
    private void BackIn(Func<bool>? until = null)
    {
        var car = Tractor.Get<Veltra_CarController>()!;
        until ??= static () => Trailer.IsAttached;
        _stage.RunUntil(
            () =>
            {
                // The aim is a point on the trailer's centre line, 7 metres further back than the
                // tractor, seen from the tractor. From 13 ahead and 0.3 aside with equal headings
                // it lies at Z 6 and X 0 for the trailer and at X -0.3 for the tractor, so A goes
                // down.
                var aim = Tractor.ToLocal(Trailer.Node.ToWorld(new(0, 0, Trailer.Node.ToLocal(Tractor.Position).Z - 7)));
                // Speed is negative in reverse, so S is let go at -7 and faster, which keeps the
                // approach slow enough to steer.
                Keys(car.speed > -7, aim.X);
                return until();
            },
            within: 60
        );
        // Fed keys stay down, so all three are released before Space brings the tractor to a
        // stand.
        Keys(reverse: false, aside: 0);
        _stage.Hold(Key.Space, 1.5f);

        static void Keys(bool reverse, float aside)
        {
            Input.FeedKey(Key.S, reverse);
            Input.FeedKey(Key.A, aside < -0.15f);
            Input.FeedKey(Key.D, aside > 0.15f);
        }
    }

    private void Load()
    {
        var hands = PlayerInteraction.Local!.Carry!;
        var side = Trailer.Node.ToWorld(new(-2.2f, 0, 0));
        _stage.WalkTo(side.X, side.Z);
        for (var i = 0; i < Barrels; i++)
        {
            Assert.True(hands.TryPickUpBarrel(Resources.Load<Node>("Cargo/Barrel")!.Copy(position: Player.Position).Get<OilBarrel>()));
            _stage.Run(0.8);
            _stage.Press(Key.E);
            _stage.RunUntil(() => !hands.HasBarrel, within: 2);
            _stage.Run(0.5);
        }
        Assert.False(Cargo.HasFreeSlot);
    }

    /// <summary>
    /// Counts from the trailer's own save data and not from the tractor's cargo, so it works
    /// uncoupled as well.
    /// </summary>
    private static int BarrelsOnTrailer() => Trailer.BuildCargoSaveData().Sum(static packs => packs.packCount);
}
