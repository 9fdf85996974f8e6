namespace Quarnby.Tests;

public sealed class GhostModelTests : GhostPlay
{
    [Fact]
    public void Every_vehicle_and_trailer_has_a_ghost_with_its_wheels_seats_and_lamps_and_nothing_that_acts()
    {
        foreach (var model in GarageManager.Instance!.vehicleCatalog)
        {
            var ghost = Check(GhostModelFactory.CreateVehicleGhost(model.vehicleId, null)!, model.vehiclePrefab!);
            Assert.Equal(2, ghost.GetAllInChildren<GhostWheel>().Count(static wheel => wheel.isFront));
            Assert.Equal([0, 1, 2], ghost.GetAllInChildren<GhostPassengerSeat>().Select(static seat => seat.slot));
            Assert.Single(ghost.GetAllInChildren<GhostSeat>());
            Assert.Equal(model.isTractor, ghost.GetInChildren<GhostHitch>() is not null);
        }
        foreach (var model in TrailerManager.Instance!.trailerCatalog)
        {
            var ghost = Check(GhostModelFactory.CreateTrailerGhost(model.trailerId, null)!, model.trailerPrefab!);
            Assert.Equal(model.cargoSlots, ghost.GetAllInChildren<GhostCargoSlot>().Count);
            Assert.Empty(Shown(ghost, "Legs"));
        }
        Stage.RunFrames(2);

        static Node Check(Node ghost, Node source)
        {
            Assert.All(
                ghost.GetAllInChildren<Component>(evenInactive: true),
                static part => Assert.Matches("^(Ghost|ModelRenderer|LampSource|Steering)", part.GetType().Name)
            );
            Assert.Equal(source.GetAllInChildren<WheelCollider>().Count, ghost.GetAllInChildren<GhostWheel>().Count);
            Assert.NotEmpty(ghost.Get<GhostLamps>()!.beams);
            return ghost;
        }
    }

    [Theory]
    [InlineData(4, 10, "555555")]
    [InlineData(0, 6, "222555")]
    [InlineData(11, 13, "55")]
    [InlineData(20, 20, "")]
    public void A_bed_shows_the_units_after_those_that_it_skips(int skip, int consumed, string shown)
    {
        var bed = Scenes.Active.Add("Bed");
        for (var i = 0; i < 6; i++)
            new Node("Place", bed).Add<GhostCargoSlot>();
        var rig = bed.Add<GhostCargoRig>();
        rig.SetCount(100);
        Assert.Equal(consumed, rig.SetComposition([2, 3, 4, -1, 5, 10], skip));
        Assert.Equal(shown, string.Concat(Shown(bed, "GhostTemplate").Select(static pack => pack.Name["GhostTemplate_pack_".Length])));
    }

    [Fact]
    public void A_vehicle_that_is_left_stands_on_unlit_until_it_is_parked_and_keeps_its_paint_and_cargo()
    {
        var ghost = new Puppet(2).Drive("jeep", Road).Drive("pickup", Road).Publish(("vp", 4), ("cg", 3));
        var truck = Assert.Single(Shown(ghost.Node, "veh_"));
        Assert.All(truck.Get<GhostLamps>()!.beams, static beam => Assert.Null(beam.Strength));
        Assert.True(ghost.View.CharacterAnimator!.Node.IsBelow(truck));

        ghost.Drives = false;
        ghost.Send(Road + new Vector3(0, 0, 3));
        Stage.Run(2.9);
        Assert.True(truck.IsActiveInTree && Maths.FlatDistance(truck.Position, Road) < 0.01f && ghost.View.IsWalkingVisible);
        Assert.All(truck.Get<GhostLamps>()!.beams, static beam => Assert.Equal(0, beam.Strength));
        Stage.Run(0.2);
        Assert.False(truck.IsActiveInTree);

        ghost.Park("pickup", Road);
        var parked = Scenes.FindNamed("NetParked_2")!;
        Assert.Equal(3, Shown(parked, "barrel").Count);
        Assert.Equal(1, parked.FindDeep("Shell")!.Get<ModelRenderer>()!.Values!.Float("_VehiclePaintBlend"));
        Assert.True(IsSolid(parked));
        ghost.Publish(("pk", new object[] { "pickup", 1f, 2f, 3f }));
        Assert.False(ghost.View.HasParkedVisible);
    }

    [Fact]
    public void What_the_hands_hold_is_there_again_after_a_change_of_skin_and_gone_at_the_wheel()
    {
        var drink = ItemRegistry.Instance!.items.First(static item => item.useAnimation == ItemUseAnimation.Drink);
        var skins = SkinCatalog.Instance!.skins;
        (Action<Puppet> Take, string Thing, string Pose)[] cases =
        [
            (static p => p.CarriesBarrel = true, "barrel", "IsCarrying"),
            (static p => p.View.OnCarryState(LocalPlayerRig.CarryPack, 5), "pack_5", "IsCarrying"),
            (static p => p.View.OnCarryState(LocalPlayerRig.CarryCanister, 0), "_canister", "IsCarryingCanister"),
            (static p => p.Chop = 2, "tool_", "IsChopping"),
            (p => p.View.OnConsumeState(17, ItemRegistry.Instance.NetCodeOf(drink)), "prop_" + drink.itemId, "IsDrinking"),
        ];
        foreach (var (take, thing, pose) in cases)
        {
            var ghost = new Puppet(2);
            take(ghost);
            foreach (var skin in skins[..2])
            {
                ghost.Send(Road).Publish(("sk", skin.skinId));
                Stage.RunFrames(2);
                Assert.Single(Shown(Assert.Single(Shown(ghost.Node, "GhostSkin_" + skin.skinId)), thing));
                Assert.True(ghost.View.CharacterAnimator!.GetBool(pose), pose);
            }
            ghost.Drive("truck_mack", Road);
            Stage.RunFrames(2);
            Assert.Empty(Shown(ghost.Node, thing));
            Assert.False(ghost.View.CharacterAnimator!.GetBool(pose), pose);
            ghost.Node.Destroy();
        }
    }

    [Fact]
    public void A_passenger_sits_with_its_driver_gets_off_when_they_part_and_outlives_them()
    {
        var passenger = new Puppet(3).Send(Road).Publish(("ps", 2));
        var figure = passenger.View.CharacterAnimator!.Node;
        var driver = new Puppet(2).Drive("pickup", Road);
        Stage.Run(0.6);
        Assert.True(figure.IsBelow(driver.Node));

        passenger.Send(Road + new Vector3(10, 0, 0), teleport: true);
        Stage.RunFrames(1);
        passenger.Send(Road, teleport: true);
        Stage.Run(2.9);
        Assert.True(figure.IsBelow(passenger.Node));
        Stage.Run(0.2);
        Assert.True(figure.IsBelow(driver.Node));

        driver.Node.Destroy();
        Stage.RunFrames(2);
        Assert.True(figure.IsBelow(passenger.Node) && passenger.View.IsWalkingVisible);
    }

    [Fact]
    public void The_ride_is_switched_off_but_carries_the_player_until_the_key_or_the_driver_ends_it()
    {
        var driver = new Puppet(2).Drive("pickup", Road, 90);
        Assert.False(PassengerRideController.TryBoard(driver.View));
        var ride = Scenes.Active.Add("Ride").Add<PassengerRideController>();
        Assert.True(ride.Board(driver.View));
        driver.Send(Road + new Vector3(12, 0, 0), 90, teleport: true);
        Stage.Run(0.5);
        Assert.True(Vector3.Distance(Player.Position, driver.Node.Position) < 1);
        Stage.Press(Key.F);
        Assert.False(PassengerRideController.IsRiding);
        Assert.Equal(2.2f, Maths.FlatDistance(Player.Position, driver.Node.Position), 0.1f);

        Assert.True(ride.Board(driver.View));
        driver.Drive("jeep", Road);
        Stage.RunFrames(1);
        Assert.False(PassengerRideController.IsRiding);
        Stage.WalkTo(Player.Position.X + 3, Player.Position.Z - 1);
    }
}
