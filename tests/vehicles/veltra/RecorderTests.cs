namespace Quarnby.Tests;

public sealed class RecorderTests : IDisposable
{
    private readonly DrivenVehicle _vehicle = new();

    public void Dispose() => _vehicle.Dispose();

    [Fact]
    public void A_recorded_drive_is_driven_again_the_same_way()
    {
        var car = _vehicle.Car;
        var recorder = new Node("Recorder", car.OtherAddonsManager!.Node).Add<Veltra_Recorder>();
        Assert.Same(recorder, car.OtherAddonsManager.Recorder);

        Veltra_InputManager.Instance.Record();
        var start = _vehicle.Node.Position;
        Input.FeedKey(Key.D, down: true);
        DrivenVehicle.Hold(Key.W, 4);
        Input.FeedKey(Key.D, down: false);
        var (end, heading) = (_vehicle.Node.Position, _vehicle.Node.Angles.Y);
        Veltra_InputManager.Instance.Record();
        Assert.True(Vector3.Distance(start, end) > 10);

        Veltra.Transport(car, new(200, 1, 200), Quaternion.Identity);
        Veltra_InputManager.Instance.Replay();
        DrivenVehicle.Run(3);
        Assert.Equal(Veltra_Recorder.RecorderMode.Play, recorder.mode);
        Assert.True(car.throttleInput_P > 0.9f && car.engineRPM > 1500);
        DrivenVehicle.Run(1);
        Assert.InRange(Vector3.Distance(_vehicle.Node.Position, end), 0, 0.5f);
        Assert.InRange(MathF.Abs(Maths.DeltaAngle(_vehicle.Node.Angles.Y, heading)), 0, 2);

        // The wheel belongs to the driver again.
        DrivenVehicle.Run(0.2f);
        Assert.Equal(Veltra_Recorder.RecorderMode.Neutral, recorder.mode);
        DrivenVehicle.Run(1);
        Assert.Equal(0, car.throttleInput_P);
    }
}
