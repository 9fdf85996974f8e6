namespace Quarnby.Tests;

public sealed class SpeedAddonTests : IDisposable
{
    private readonly DrivenVehicle _vehicle = new();

    public void Dispose() => _vehicle.Dispose();

    [Fact]
    public void A_limiter_holds_the_cap_also_downhill()
    {
        _vehicle.Node.Add<Veltra_Limiter>(static l => l.limitSpeedAtGear = [30, 30, 30, 30, 30]);
        DrivenVehicle.Hold(Key.W, 8);
        Assert.InRange(_vehicle.Car.speed, 25, 31.5f);
        _vehicle.Body.AddVelocity(_vehicle.Node.Forward * 10);
        DrivenVehicle.Run(1);
        Assert.InRange(_vehicle.Car.speed, 20, 31.5f);
    }

    [Theory]
    [InlineData(0.02)]
    [InlineData(1 / 144.0)]
    public void Nitrous_lasts_three_seconds_and_pulls_alike_at_any_frame_rate(double frame)
    {
        DrivenVehicle.HoldUntil(Key.W, () => _vehicle.Car.speed > 70);
        var plain = Gain(frame);
        var nitrous = _vehicle.Car.OtherAddonsManager!.Node.Add<Veltra_Nos>();
        DrivenVehicle.HoldUntil(Key.S, () => _vehicle.Car.speed < 65);
        DrivenVehicle.HoldUntil(Key.W, () => _vehicle.Car.speed > 70);
        Input.FeedKey(Key.LeftShift, down: true);
        var boosted = Gain(frame);
        Assert.InRange(boosted / plain, 1.3f, 2.6f);
        Input.FeedKey(Key.W, down: true);
        DrivenVehicle.Run(2.5f);
        Assert.Equal((0, false), (nitrous.amount, nitrous.nosInUse));
        Input.FeedKey(Key.LeftShift, down: false);
        DrivenVehicle.Run(5.2f);
        Assert.Equal(1, nitrous.amount);
    }

    [Fact]
    public void Slow_zones_may_overlap_and_give_the_damping_back()
    {
        _vehicle.Body.Damping = 0.07f;
        var first = AddZone(10, 40);
        AddZone(30, 60);
        var most = 0f;
        Input.FeedKey(Key.W, down: true);
        for (var i = 0; i < 3000 && _vehicle.Node.Position.Z < 70; i++)
        {
            Run.Frames(1);
            most = MathF.Max(most, _vehicle.Body.Damping);
            if (_vehicle.Node.Position.Z > 45)
                first.Live?.Destroy();
        }
        Assert.InRange(most, 0.3f, 1.5f);
        Assert.Equal(0.07f, _vehicle.Body.Damping);
    }

    private float Gain(double frame)
    {
        var before = _vehicle.Car.speed;
        Input.FeedKey(Key.W, down: true);
        Run.Frames((int)(0.8 / frame), frame);
        Input.FeedKey(Key.W, down: false);
        return _vehicle.Car.speed - before;
    }

    private Node AddZone(float from, float to)
    {
        var zone = _vehicle.Node.Scene!.Add("zone");
        zone.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Fit(new(new(-5, 0, from), new(5, 4, to)));
        });
        zone.Add<Veltra_SpeedLimiter>();
        return zone;
    }
}
