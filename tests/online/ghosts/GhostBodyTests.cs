using Quarnby.Content;

namespace Quarnby.Tests;

public sealed class GhostBodyTests : GhostPlay
{
    private sealed class Witness : Component
    {
        public List<Collider> Seen { get; } = [];

        protected override void TriggerEntered(Collider other) => Seen.Add(other);
    }

    [Fact]
    public void A_vehicle_is_solid_while_it_crawls_outside_the_safe_zones()
    {
        var ghost = new Puppet(2).Drive("pickup", Road);
        foreach (var (speed, isSolid) in (ReadOnlySpan<(float, bool)>)[(0, true), (4, true), (4.7f, false), (4, false), (3.5f, true)])
            Assert.Equal(isSolid, IsSolid(ghost.Send(Road, speed: speed).Node));
        Assert.False(IsSolid(ghost.Send(WorldMap.Plan.PlaceOf("garage").Position, teleport: true).Node));
        // Nor does it close around the player.
        Assert.False(IsSolid(ghost.Send(Player.Position, teleport: true).Node));
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void The_player_walks_into_a_ghost_and_through_one_that_lies_knocked_out(bool isKnockedOut, bool stops)
    {
        Player.Get<ThirdPersonController>()!.ResetCameraYaw(90);
        var place = Ground(Player.Position.X + 1.5f, Player.Position.Z);
        new Puppet(2).Send(place).View.SuppressBodyCollider = isKnockedOut;
        var nearest = float.MaxValue;
        for (var i = 0; i < 15; i++)
        {
            Stage.Hold(Key.W, 0.1f);
            nearest = MathF.Min(nearest, Maths.FlatDistance(Player.Position, place));
        }
        Assert.Equal(stops, nearest > 0.45f);
    }

    [Fact]
    public void Ghosts_set_off_no_zone_and_the_zones_still_notice_the_player()
    {
        var zones = Scenes.FindAll<Collider>().FindAll(static zone => zone.IsTrigger);
        var witnesses = zones.ConvertAll(static zone => zone.Node.GetOrAdd<Witness>());
        var (walker, driver) = (new Puppet(2), new Puppet(3).Drive("pickup", Road));
        foreach (var zone in Scenes.FindAll<GhostSafeZoneVolume>())
            (zone.radius, zone.boxSize) = (0, default);
        foreach (var zone in zones)
        {
            walker.Send(zone.Bounds.Centre, teleport: true);
            driver.Send(zone.Bounds.Centre + new Vector3(1.2f, 0, 0), teleport: true);
            // Awake wherever they are, for they don't move on.
            (walker.View.IsEnabled, driver.View.IsEnabled) = (false, false);
            Stage.RunFrames(2);
        }
        Assert.True(IsSolid(walker.Node));
        Assert.DoesNotContain(witnesses.SelectMany(static w => w.Seen), static seen => seen.Node.Name.Contains("BodyCollider"));

        var pumps = Scenes.Find<FuelStationZone>()!;
        var truck = CarEnterExit.All[0].Node;
        truck.Position = pumps.Node.ToWorld(new(0, 0.3f, 10));
        Stage.Run(0.2);
        Assert.Contains(pumps.Get<Witness>()!.Seen, seen => seen.Node.IsBelow(truck));
    }

    [Fact]
    public void Wherever_a_truck_is_served_no_ghost_can_stand_in_its_way()
    {
        var places = Scenes
            .FindAll<Component>(evenInactive: true)
            .Where(static c => c is VehicleBay or FuelStationZone or CarDealershipZone or TrailerParkingZone or OilRigController)
            .Select(static c => (c.ToString(), Middle: c.Get<Collider>()?.Bounds.Centre ?? c.Node.Position))
            .Concat(WorldMap.Plan.Interiors.Select(static room => (room.Key, room.Value)))
            .Concat(GarageManager.Instance!.parkingSpots.Select(static spot => (spot!.Name, spot.Position)))
            .ToList();
        Assert.All(places, static place => Assert.True(GhostSafeZone.Contains(place.Item2)));
        Assert.False(GhostSafeZone.Contains(Road));
    }

    [Fact]
    public void Without_volumes_the_garage_is_safe_and_a_box_turns_with_its_node()
    {
        Scenes.FindNamed("GhostSafeZones")!.IsActive = false;
        var spot = GarageManager.Instance!.GetSpotTransform(0)!.Position;
        Assert.True(GhostSafeZone.Contains(spot));

        var box = Scenes.Active.Add("Box");
        box.SetPlace(Road, Maths.Yaw(90));
        box.Add<GhostSafeZoneVolume>(static zone => (zone.shape, zone.boxSize) = (GhostSafeZoneVolume.ZoneShape.Box, new(80, 20)));
        Assert.True(GhostSafeZone.Contains(Road + new Vector3(0, 100, 30)));
        Assert.False(GhostSafeZone.Contains(Road + new Vector3(30, 0, 0)));
        Assert.False(GhostSafeZone.Contains(spot));
    }

    [Fact]
    public void Of_vehicles_parked_on_one_spot_the_own_is_shown_or_else_the_first()
    {
        var own = CarEnterExit.All[0].Node;
        var (first, second) = (new Puppet(2).Send(Road), new Puppet(3).Send(Road));
        first.Park("pickup", own.Position, own.Angles.Y);
        second.Park("jeep", own.Position, own.Angles.Y + 20);
        Stage.Run(0.6);
        Assert.Equal((false, false), (first.View.HasParkedVisible, second.View.HasParkedVisible));

        own.Position += own.Forward * 15;
        Stage.Run(0.6);
        Assert.Equal((true, false), (first.View.HasParkedVisible, second.View.HasParkedVisible));
    }
}
