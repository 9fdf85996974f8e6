using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class HeadOutOfViewTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();
    private readonly Node _player = Scenes.FindTagged("Player")!;

    private bool IsHeadInPicture =>
        !_player.Get<CharacterSkinController>()!.CurrentInstance!.Get<SkinnedRenderer>()!.IsShadowOnly
        && Camera.Main!.ToScreen(_player.ToWorld(new(0, 1.6f, 0))).Y > 0;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0.5f, 6)]
    [InlineData(0.9f, 6)]
    [InlineData(1.2f, 6)]
    [InlineData(0.9f, 1.9f)]
    public void With_his_back_to_a_wall_or_a_truck_the_player_does_not_fill_the_picture(float away, float height)
    {
        _stage.Run(1);
        Assert.True(IsHeadInPicture);

        var wall = Scenes.Active.Add("wall");
        wall.SetPlace(_player.ToWorld(new(0, height / 2, -away - 0.2f)), _player.Rotation);
        wall.Add<BoxCollider>(b => b.Size = new(6, height, 0.4f));
        _stage.Run(1);
        Assert.False(IsHeadInPicture);

        wall.Destroy();
        _stage.Run(1.5);
        Assert.True(IsHeadInPicture);
    }

    [Theory]
    [InlineData(2.1f, true)]
    [InlineData(1.2f, false)]
    public void The_view_stays_behind_whoever_it_sees_well_from_there(float room, bool stays)
    {
        var wall = Scenes.Active.Add("wall");
        wall.SetPlace(_player.ToWorld(new(0, 3, -room - 0.3f)), _player.Rotation);
        wall.Add<BoxCollider>(static b => b.Size = new(6, 6, 0.4f));
        _stage.RunFrames(2);
        WalkingView.LookAhead(_player);
        var turn = Maths.DeltaAngle(_player.Angles.Y, _player.Get<ThirdPersonController>()!.CameraYaw);
        Assert.Equal(stays, MathF.Abs(turn) < 1);
    }

    [Theory]
    [InlineData("truck_box", -3.75f)]
    [InlineData("van_town", -2.6f)]
    public void With_his_back_to_an_open_hold_the_player_does_not_look_out_of_it(string id, float rear)
    {
        var garage = GarageManager.Instance!;
        var vehicle = garage.SpawnIAPVehicleToGarage(garage.GetVehicleData(id))!;
        vehicle.Get<Body>()!.Teleport(Land.On(1200, 420), Quaternion.Identity);
        _stage.Run(2);
        foreach (var behind in (float[])[0.6f, 1.5f, 2.5f])
        foreach (var turn in (float[])[150, 180, 210])
        {
            _player.SetPlace(vehicle.ToWorld(new(0, 0.1f, rear - behind)), Maths.Yaw(turn));
            _player.Get<ThirdPersonController>()!.ResetCameraYaw(turn);
            _stage.Run(1);
            var eye = vehicle.ToLocal(Camera.Main!.Node.Position);
            Assert.False(eye.Z > rear && MathF.Abs(eye.X) < 0.9f, $"{behind} m behind it, turned by {turn}°: {eye}");
        }
    }

    [Fact]
    public void Who_can_only_get_out_before_his_truck_sees_himself()
    {
        var garage = GarageManager.Instance!;
        var truck = garage.SpawnIAPVehicleToGarage(garage.GetVehicleData("truck_box"))!;
        truck.Get<Body>()!.Teleport(Land.On(1200, 420), Quaternion.Identity);
        _stage.Run(2);
        _player.SetPlace(truck.ToWorld(new(-2.5f, 0.1f, 0)), Quaternion.Identity);
        _stage.GetIn(truck);
        foreach (var side in (float[])[-1.9f, 1.9f])
            Scenes.Active.Add("wall").Add<BoxCollider>(static b => b.Size = new(0.4f, 5, 14)).Node.Position = truck.ToWorld(
                new(side, 2, 0)
            );
        _stage.GetOut();
        _stage.Run(1);
        Assert.InRange(truck.ToLocal(_player.Position).Z, 3, 6);
        Assert.True(IsHeadInPicture);
        Assert.InRange(Maths.FlatDistance(_player.Position, Camera.Main!.Node.Position), 3, 5);
    }
}
