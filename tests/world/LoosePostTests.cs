using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class LoosePostTests
{
    [Theory]
    [InlineData("pickup", 10)]
    [InlineData("truck_mack", 70)]
    public void Whatever_gives_way_lets_a_vehicle_through_and_is_soon_gone(string model, float speed)
    {
        using var vehicle = new DrivenVehicle(model);
        var front = Veltra_GetBounds.Around(vehicle.Node).Max.Z;
        foreach (var prop in WorldProps.Field.All.Select(static p => p.Prop).Where(static p => p.Topples).Distinct())
        {
            Veltra.Transport(vehicle.Car, new(0, 0.3f, 0), Quaternion.Identity);
            DrivenVehicle.Run(0.5f);
            var solid = prop.Solids[0];
            var thing = LoosePosts.PutLoose(prop, vehicle.Node.Scene!.Add("Way"), new(new(-solid.Centre.X, 0, front - solid.Min.Z + 1), 0));
            vehicle.Body.Velocity = Vector3.UnitZ * speed / 3.6f;
            vehicle.Cruise(speed, 3);
            Assert.True(vehicle.Car.speed > speed / 2, $"{prop.Model.Name} stops a {model}");
            DrivenVehicle.Run(thing.destroyDelay);
            Assert.True(thing.IsDestroyed, $"{prop.Model.Name} lies on the road");
        }
    }

    [Fact]
    public void None_lifts_a_vehicle_that_presses_it_against_a_wall()
    {
        using var vehicle = new DrivenVehicle("jeep");
        var front = Veltra_GetBounds.Around(vehicle.Node).Max.Z;
        vehicle.Node.Scene!.Add("wall").Add<BoxCollider>(box => box.Fit(new(new(-5, 0, front + 8), new(5, 1, front + 9))));
        foreach (var prop in WorldProps.Field.All.Select(static p => p.Prop).Where(static p => p.Topples).Distinct())
        {
            Veltra.Transport(vehicle.Car, new(0, 0.3f, 0), Quaternion.Identity);
            DrivenVehicle.Run(0.5f);
            var solid = prop.Solids[0];
            var thing = LoosePosts.PutLoose(prop, vehicle.Node.Scene!.Add("Way"), new(new(-solid.Centre.X, 0, front - solid.Min.Z + 2), 0));
            vehicle.Body.Velocity = Vector3.UnitZ * 34;
            var highest = 0f;
            vehicle.Cruise(120, 2, () => highest = MathF.Max(highest, vehicle.Node.Position.Y));
            Assert.True(highest < 1, $"{prop.Model.Name} lifts a jeep by {highest:0.0} m");
            thing.Node.Destroy();
        }
    }

    [Fact]
    public void A_sign_takes_its_words_along()
    {
        using var stage = Stage.NewGame(draw: true);
        var truck = CarEnterExit.All[0];
        truck.EnterCar();
        stage.Run(1.5);
        var sign = Scenes.FindAll<BoxCollider>().First(static solid => solid.Node.Name == "direction sign").Node;
        var (foot, ahead) = (sign.Position, sign.Forward);
        truck.Get<Body>()!.Teleport(foot - (ahead * 7) + new Vector3(0, 0.6f, 0), sign.Rotation);
        stage.Run(1);
        var board = Scenes.FindAll<DestructibleProp>().Single(post => Vector3.Distance(post.Node.Position, foot) < 0.1f);
        Assert.InRange(Words().Count(words => words.Node.IsBelow(board.Node)), 2, 6);

        truck.Get<Body>()!.Velocity = ahead * 9;
        stage.Hold(Key.W, 1);
        stage.Run(11);
        Assert.True(board.IsDestroyed);
        Assert.Empty(Words());

        IEnumerable<Canvas> Words() =>
            Scenes.FindAll<Canvas>().Where(words => words.Node.Name == "Sign" && Maths.FlatDistance(words.Node.Position, foot) < 3);
    }
}
