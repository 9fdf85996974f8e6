/*
 * Plays the export pier in the scene itself: loads arrive by truck, tank or hand, packs stand on
 * the pad, and a ship leaves and returns. The trade manager holds the count, while pad and ship
 * are what is seen of it, so the tests compare both sides, often across a restart or kill. Others
 * check the place by moving through it: the depth at the quay, the ships' courses, the quay's edge
 * and the sign at the gangway. Begin sets the batch, and CarryToScale brings a pack to the scale.
 */
using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.Tests.PierScenes;
using static Quarnby.Tests.PortScenes;

namespace Quarnby.Tests;

public sealed class ExportPierTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PortShip Ship => ExportPier.Ship!;
    /// <summary>
    /// The name as shown to the player; in this class the type is written out as ResourceType.Oil.
    /// </summary>
    private static string Oil => PortBerthTexts.Name(ResourceType.Oil);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Key.E)]
    [InlineData(Key.GamepadWest)]
    public void Crude_from_the_first_rig_fills_a_ship_that_pays_once_after_a_quit_at_sea(Key act)
    {
        if (act != Key.E)
            _stage.TravelByGamepad();
        // By keys the whole batch is hauled; the gamepad brings its last load.
        Begin(act == Key.E ? 0 : 12);
        while (!Trade.CanSendTanker)
        {
            // At most 4 barrels a trip and no more than the batch still needs: 4, 4, 4 and 3 from
            // empty, or a single trip of 3 after 12.
            FirstBarrelTests.LoadBarrels(_stage, Math.Min(4, 15 - Trade.ExportLoaded));
            _stage.DriveTo(ExportPier.MarkerTarget);
            _stage.Press(act);
            _stage.Run(1);
            // The truck is emptied, and the pad shows one pack for each unit counted.
            Assert.Equal((0, Trade.ExportLoaded), (Truck.CurrentCount, PacksOn(ExportPier.Pad!).Count));
            _stage.GetOut();
        }
        _stage.WalkToGangway();
        _stage.Press(act);
        // Read after the departure, when the payout is fixed but not yet in the wallet.
        var due = Wallet.Money + Trade.TankerPayout;
        _stage.RunUntil(() => Ship.IsAtSea);
        Assert.Empty(PacksOn(ExportPier.Pad!));
        // Else it would earn meanwhile.
        OilRigController.All[0].StopProduction();

        _stage.Restart(TimeSpan.FromMinutes(1));
        // After a minute the voyage goes on: the ship is hidden at sea and nothing has been paid.
        Assert.True(Ship is { IsAtSea: true, Model.IsActive: false } && Wallet.Money < due);
        // The first restart ends the voyage; the second must not pay it again, though still more
        // time has passed.
        foreach (var away in (int[])[5, 10])
        {
            _stage.Restart(TimeSpan.FromMinutes(away));
            _stage.Run(0.2);
            Assert.Equal((due, 1, true), (Wallet.Money, Trade.ExportTrips, Ship.IsAtBerth));
        }
    }

    [Fact]
    public void The_mission_leads_to_the_pier_and_is_done_when_a_ship_that_was_sped_up_sails_in()
    {
        var mission = SkipToMission("story_first_export");
        _stage.Run(1);
        Assert.Same(OilRigController.All[0].Node, MinimapUI.Instance!.GetDynamicMarkerTarget());
        // A full batch moves the marker from the rig to the gangway, with no barrel hauled in this
        // test.
        Begin(15);
        _stage.Run(1);
        Assert.Same(Scenes.Find<PortExportGangway>()!.Node, MinimapUI.Instance.GetDynamicMarkerTarget());
        _stage.ParkAt(ExportPier.MarkerTarget);
        _stage.GetOut();
        _stage.WalkToGangway();
        // This key opens a dialog, which is closed again before the departure; the ship must still
        // be there for the next key.
        _stage.Press(Key.Z);
        Assert.NotNull(Modal.Topmost);
        _stage.Press(Key.Escape);
        _stage.Run(0.5);
        _stage.Press(Key.E);
        _stage.RunUntil(() => Ship.IsAtSea);

        // At sea the same key offers to bring the ship home for gems.
        _stage.Press(Key.E);
        _stage.PayGems();
        // The mission is done as soon as the ship is called in, while it is still moving, and does
        // not wait for it to dock.
        Assert.Equal((MissionStatus.Completed, true), (mission.Status, Ship.IsMoving));
        _stage.RunUntil(() => Ship.IsAtBerth);
    }

    [Fact]
    public void The_guide_does_not_take_the_barrels_on_the_pad_for_those_of_a_rig()
    {
        var announced = 0;
        // Joined before the batch is loaded, so that barrels set on the pad by the load would be
        // heard. It is left before the assertion, which could otherwise leave the handler behind
        // when it fails.
        FtueBarrelSpawnNotifier.OnSpawned.Join(Count);
        Begin(5);
        _stage.RunFrames(5);
        FtueBarrelSpawnNotifier.OnSpawned.Leave(Count);
        Assert.Equal((5, 0), (PacksOn(ExportPier.Pad!).Count, announced));

        void Count(OilBarrel barrel) => announced++;
    }

    [Fact]
    public void Both_ships_lie_in_deep_water_right_beside_the_quay()
    {
        foreach (var berth in (Vector3[])[Ship.BerthPosition, ImportPier.Ship!.BerthPosition])
            Assert.True(Land.On(berth.X, WorldMap.Plan.PortMax.Y + 2).Y < -4);
    }

    [Fact]
    public void Who_walks_off_the_quay_stands_on_it_again_whichever_step_was_his_last()
    {
        var player = PlayerInteraction.Local!.Node;
        // Starting a tenth further each time shifts the steps, so the last one falls at different
        // distances from the edge.
        for (var start = 688f; start < 689; start += 0.1f)
        {
            player.SetPlace(new(745, 2.5f, start), Maths.Yaw(0));
            player.Get<ThirdPersonController>()!.ResetCameraYaw(0);
            _stage.Run(1);
            _stage.Hold(Key.W, 1.5f);
            _stage.Run(3);
            // Looked at six times in a row, for a player who is falling or being thrown up could
            // be at the right height for one moment.
            for (var look = 0; look < 6; look++)
            {
                _stage.Run(0.2);
                Assert.True(player.Position.Y > 2.2f, $"From {start}: {player.Position}");
            }
        }
    }

    [Fact]
    public void A_tanker_unloads_what_the_batch_has_room_for_and_a_stopped_run_is_saved()
    {
        Begin(5);
        var garage = GarageManager.Instance!;
        garage.SpawnIAPVehicleToGarage(garage.GetVehicleData("truck_tank_small")!);
        var tanker = garage.GetAllVehicles().Single(static v => v.GetInChildren<VehicleOilTank>() is not null);
        var id = VehicleIdentity.IdOf(tanker)!;
        // With 5 on the pier and 15 in the tank there are 20 units in all, and the batch has room
        // for 10.
        Tank().AddOil(15);
        _stage.ParkAt(ExportPier.MarkerTarget, tanker);
        Assert.True(_stage.Sees(Loc.Get("port_berth_zone_btn", Oil, 10)));
        _stage.Press(Key.E);
        _stage.Run(0.25);
        // The second press stops the unloading after a quarter of a second, in the middle of the
        // run.
        _stage.Press(Key.E);
        _stage.Run(0.3);
        _stage.Kill();
        // At least one unit has moved and the batch is not full, so the run was really cut short.
        // The kill comes without a save by the test, and the sum of 20 shows that pier and tank
        // were saved at the same moment.
        Assert.InRange(Trade.ExportLoaded, 6, 12);
        Assert.Equal(20, Trade.ExportLoaded + Tank().CurrentUnits);

        _stage.ParkAt(ExportPier.MarkerTarget, Tank().Node.Root);
        _stage.Press(Key.E);
        // The second run fills the batch to 15 and reports the 5 units left in the tank.
        _stage.RunUntil(() => _stage.Sees(Loc.Get("port_berth_zone_full_toast", 5)), within: 2);

        // Looked up by id each time, because the kill replaces the vehicle.
        VehicleOilTank Tank() => GarageManager.Instance!.GetVehicleById(id)!.GetInChildren<VehicleOilTank>()!;
    }

    [Theory]
    [InlineData(ResourceType.Beer, 0, 1, "port_berth_not_export")]
    [InlineData(ResourceType.Wood, 0, 1, "port_berth_locked")]
    [InlineData(ResourceType.Gasoline, 3, 1, "port_berth_wrong_good")]
    [InlineData(ResourceType.Oil, 15, 1, "port_berth_full")]
    [InlineData(ResourceType.Gasoline, 0, 16, "port_berth_full")]
    public void The_scale_says_why_it_refuses_and_leaves_the_pack_in_the_hands(ResourceType type, int loaded, int units, string reason)
    {
        Begin(loaded, trips: 2);
        // Changed once the pack is in the hands. 16 units do not fit even an empty batch, and the
        // scale refuses the whole pack instead of splitting it.
        CarryToScale(type).unitsInPack = units;
        _stage.Press(Key.E);
        _stage.Run(0.3);

        // Once a batch is begun the message names its good, otherwise the one in the hands.
        Assert.True(_stage.Sees(Loc.Get(reason, loaded > 0 ? Oil : PortBerthTexts.Name(type), 3)));
        Assert.Equal((true, loaded), (Carry.HasCargo, Trade.ExportLoaded));
    }

    [Fact]
    public void A_barrel_flies_from_the_hands_and_counts_once_in_a_save_made_that_moment()
    {
        var held = CarryToScale(ResourceType.Oil).Node.Position;
        // Saves at each change of the trade, and so also at the moment the barrel is counted but
        // still in the air.
        Trade.OnStateChanged.Join(static () => SaveManager.Instance!.QuickSave());
        _stage.Press(Key.E);
        // The pack belongs to the pad from the start of its flight; only its position lags behind.
        var pack = Assert.Single(PacksOn(ExportPier.Pad!)).Node;
        var early = Maths.FlatDistance(held, pack.Position);
        _stage.Run(0.6);
        Assert.True(Maths.FlatDistance(held, pack.Position) > early + 1);

        _stage.Kill();
        // Had the flying barrel been saved as loose goods too, the reload would give one unit
        // twice.
        Assert.Equal((1, 0), (Trade.ExportLoaded, SaveManager.Instance!.CurrentData!.looseGoods.Count));
    }

    [Fact]
    public void Neither_ship_touches_the_quay_or_the_other_on_its_way()
    {
        foreach (var (ship, other) in ((PortShip, PortShip)[])[(Ship, ImportPier.Ship!), (ImportPier.Ship!, Ship)])
        {
            ship.SnapAtBerth();
            ship.Depart(0);
            // IsClear stands first so that it runs at every look along the way. It does not return
            // false: its assertions end the test where the ship touches.
            _stage.RunUntil(() => IsClear() && ship.IsAtSea);
            ship.Arrive();
            // The ship must be in at least 2 seconds before the import pier stops waiting for it.
            _stage.RunUntil(() => IsClear() && ship.IsAtBerth, within: ImportPier.revealTimeout - 2);

            bool IsClear()
            {
                // The hull as five points: two at the stern, two further forward and the bow.
                foreach (var corner in (Vector3[])[new(6, 0, -33), new(-6, 0, -33), new(6, 0, 20), new(-6, 0, 20), new(0, 0, 35)])
                {
                    var point = ship.Model.ToWorld(corner);
                    // Closer than 690 is the quay itself; between 690 and 700 the ground must lie
                    // under water.
                    Assert.True(point.Z > 690 && (point.Z < 700 || Content.Land.On(point.X, point.Z).Y < 0), $"Aground at {point}.");
                    Assert.False(Vector3.Abs(point - other.BerthPosition) is { X: < 36, Z: < 6 }, $"In the other berth at {point}.");
                }
                return true;
            }
        }
    }

    [Fact]
    public void A_ship_that_is_switched_off_on_its_way_is_where_it_was_going()
    {
        Ship.SnapAtSea();
        Ship.Arrive();
        _stage.Run(3);
        // A sync during the voyage does not turn the ship round or stop it.
        Ship.SyncTo(atSea: true);
        Assert.True(Ship.IsMoving);

        Ship.IsEnabled = false;
        _stage.Run(1);
        // Switched off halfway, it stands exactly at the berth it was heading for and does not
        // stay between the two places.
        Assert.Equal((true, Ship.BerthPosition), (Ship.IsAtBerth, Ship.Model.Position));
    }

    /// <summary>
    /// Loads a batch of oil. With 0 barrels the type does not bind: another good can still be
    /// judged as the first of a new batch.
    /// </summary>
    private static void Begin(int barrels, int trips = 0) =>
        Trade.LoadFromSave(
            new()
            {
                exportTrips = trips,
                exportLoaded = barrels,
                activeExportTypeInt = (int)ResourceType.Oil,
            }
        );

    private CargoPack CarryToScale(ResourceType type)
    {
        _stage.ParkAt(ExportPier.MarkerTarget);
        _stage.GetOut();
        Load(Truck, type, 1);
        // Oil barrels and other packs are taken by different calls; the second is tried only if
        // the first finds nothing to take.
        Assert.True(Truck.TryTakeBarrelToHands(Carry) || Truck.TryTakeNonOilPackToHands(Carry));
        _stage.WalkBefore(Scenes.Find<PortExportIntakePoint>()!);
        return Carry.CarriedBarrel ?? Carry.CarriedPack!;
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Nobody_walks_into_the_posts_of_the_sign_at_the_gangway(int side)
    {
        var gangway = Scenes.Find<PortExportGangway>()!.Node;
        var player = Scenes.FindTagged("Player")!;
        player.SetPlace(gangway.ToWorld(new(side * 2.2f, -0.9f, 0.08f)), gangway.Rotation);
        // Turned towards the middle of the sign, so that holding W leads straight at the post.
        player.Get<ThirdPersonController>()!.ResetCameraYaw(gangway.Angles.Y - (side * 90));
        _stage.Run(0.5);
        _stage.Hold(Key.W, 1.5f);
        // He starts 1.25 from the post. Stopping no nearer than 0.35 shows that it is solid, and
        // no further than 0.8 that he did reach it.
        Assert.InRange(Maths.FlatDistance(player.Position, gangway.ToWorld(new(side * 0.95f, 0, 0.08f))), 0.35f, 0.8f);
    }
}
