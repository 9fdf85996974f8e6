using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BayRoomTests
{
    [Fact]
    public void A_tractor_with_its_trailer_stands_free_in_each_bay_and_drives_on_past_full_pads()
    {
        using var stage = Stage.NewGame();
        foreach (var line in RefineryController.All[0].Lines)
            line.stored = 40;
        var (garage, trailers) = (GarageManager.Instance!, TrailerManager.Instance!);
        var tractor = garage.SpawnIAPVehicleToGarage(garage.GetVehicleData("truck_man")!)!;
        trailers.GrantTrailer(trailers.GetTrailerData("trailer_plane"), "test");
        var trailer = trailers.SpawnedTrailers[0];
        stage.Run(5);
        tractor.Get<CarEnterExit>()!.EnterCar();
        stage.Run(1.5);
        tractor.SetPlace(trailer.Node.ToWorld(new(0, 0.2f, 9)), trailer.Node.Rotation);
        Input.FeedKey(Key.S, true);
        stage.RunUntil(() => trailer.IsAttached, within: 10);
        Input.FeedKey(Key.S, false);

        var (body, id) = (tractor.Get<Body>()!, VehicleIdentity.IdOf(tractor));
        // At the city's station the lane ends before the tank.
        foreach (var bay in Scenes.FindAll<VehicleBay>().Where(static bay => bay is not GasStationFuelDropZone))
        {
            VehicleConditionManager.Instance!.SetCondition(id, 1);
            (body.Velocity, body.AngularVelocity) = (default, default);
            tractor.SetPlace(bay.Node.ToWorld(new(5, 0.3f, 0)), bay.Node.Rotation * Maths.Yaw(90));
            trailer.SnapBehind(tractor.Get<Veltra_CarController>()!);
            var placed = tractor.Position;
            stage.Hold(Key.Space, 1);
            Assert.True(Vector3.Distance(placed, tractor.Position) < 0.5f, $"{bay.Node.Parent!.Name} has no room for it.");
            stage.Hold(Key.W, 3);
            Assert.True(Vector3.Distance(placed, tractor.Position) > 8, $"It is held in {bay.Node.Parent!.Name}.");
            Assert.True(VehicleConditionManager.Instance.GetCondition(id) > 0.99f, $"Something stands before {bay.Node.Parent!.Name}.");
        }
    }
}
