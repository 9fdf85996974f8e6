using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class NightTests
{
    private static void SetClock(int hour, int minute)
    {
        var record = GameTimeManager.Instance!.GetSaveData();
        (record.hour, record.minute) = (hour, minute);
        GameTimeManager.Instance.LoadFromSave(record);
    }

    [Theory]
    [InlineData(12.75f, true, 65, 0.95f)]
    [InlineData(6, true, 0, 0)]
    [InlineData(19.5f, true, 0, 0)]
    [InlineData(0.75f, false, 50, 0.35f)]
    public void Sun_and_moon_keep_their_ways(float hour, bool isSunUp, float elevation, float intensity)
    {
        using var run = new Run(withGame: true);
        var sky = run.Scene.Add("Sky").Add<DayNightVisualController>(static c => c.cycle.sunIntensityCurve = new());
        sky.SetTimeManual(hour / 24);
        Assert.Equal(isSunUp, sky.IsSunUp);
        Assert.Equal(elevation, sky.ActiveBodyElevation, 0.05f);
        Assert.Equal(intensity, Daylight.SunIntensity, 0.001f);
        Assert.Equal(1, Daylight.Haze);
    }

    [Fact]
    public void A_room_keeps_its_light_until_it_is_left()
    {
        using var stage = Stage.NewGame();
        DayNightVisualController.Current!.SetInteriorOverride(true);
        stage.Run(0.2);
        Assert.Equal((0, 0, true), (Daylight.SunIntensity, Daylight.Haze, Daylight.IsAmbientFlat));
        DayNightVisualController.Current.SetInteriorOverride(false);
        Assert.True(Daylight.SunIntensity > 0.5f && !Daylight.IsAmbientFlat);
    }

    [Fact]
    public void Lamps_light_two_by_two_at_dusk_and_all_at_once_after_a_sleep_or_a_load()
    {
        using var stage = Stage.NewGame();
        var lamps = Enumerable.Range(0, 10).Select(static _ => Scenes.Active.Add("Lamp").Add<LampSource>().Add<NightLight>()).ToArray();
        SetClock(18, 20);
        stage.Run(0.1);
        Assert.DoesNotContain(lamps, static l => l.light!.IsEnabled);
        stage.RunUntil(() => NightLightsManager.Instance!.IsNight, within: 10);
        Assert.Equal(2, lamps.Count(static l => l.IsLit));
        stage.Run(0.2);
        Assert.Equal(4, lamps.Count(static l => l.IsLit));
        Assert.InRange(Daylight.Lamps, 0.05f, 0.15f);
        stage.Run(2.5);
        Assert.All(lamps, static l => Assert.True(l.light!.IsEnabled));

        var clock = GameTimeManager.Instance!;
        clock.SkipHours(clock.HoursUntil(12), notifyDays: false);
        Assert.All(lamps, static l => Assert.False(l.light!.IsEnabled));
        Assert.Equal(0, Daylight.Lamps);

        clock.SkipHours(clock.HoursUntil(23), notifyDays: false);
        stage.Restart();
        Assert.Equal(1, Daylight.Lamps);
    }

    [Fact]
    public void A_post_that_is_run_over_falls_goes_dark_and_is_taken_away()
    {
        using var stage = Stage.NewGame();
        SetClock(22, 0);
        var truck = CarEnterExit.All[0];
        truck.EnterCar();
        stage.Run(1.5);
        var body = truck.Get<Body>()!;
        var spot = Scenes.FindNode(static n => n.Name == "street lamp" && Vector3.Distance(n.Position, new(1100, 8, 350)) < 80)!;
        var (foot, along) = (spot.Position, spot.Right);
        body.Teleport(foot - (along * 9) + new Vector3(0, 0.4f, 0), Maths.LookRotation(along));
        stage.Run(1.5);
        var post = Scenes.FindAll<DestructibleProp>().Single(p => Vector3.Distance(p.Node.Position, foot) < 0.1f);
        var lamp = post.Node.GetInChildren<NightLight>()!;
        Assert.True(lamp.IsLit && post.Get<Body>()!.IsAsleep);

        body.Velocity = along * 12;
        stage.Hold(Key.W, 1.5f);
        Assert.True(post.IsKnockedOver);
        Assert.False(lamp.IsLit);
        Assert.True(Vector3.Dot(truck.Node.Position - foot, along) > 2, "The vehicle gets through.");
        stage.Hold(Key.Space, 4);
        Assert.InRange(post.Node.Up.Y, -0.5f, 0.5f);
        stage.Run(6);
        Assert.True(post.IsDestroyed && !spot.IsActive);
    }

    [Fact]
    public void A_post_on_a_slope_stands_until_it_is_touched()
    {
        using var run = new Run(withGame: true);
        var ground = run.Scene.Add("Slope");
        ground.SetPlace(new(0, -0.5f, 0), Maths.FromAngles(15, 0, 0));
        ground.Add<BoxCollider>(static box => box.Size = new(20, 1, 20));
        var post = run
            .Scene.Add("Post")
            .Add<BoxCollider>(static box => box.Fit(new(new(-0.1f, 0, -0.1f), new(0.1f, 3, 0.1f))))
            .Add<DestructibleProp>();
        Run.Frames(5);
        post.Get<Body>()!.Wake();
        Run.Frames(200);
        Assert.Equal(1, post.Node.Up.Y, 0.001f);
    }

    [Theory]
    [InlineData(0, 20, 1)]
    [InlineData(70, 20, 0.573f)]
    [InlineData(101, 20, 0)]
    [InlineData(0, 110, 0.5f)]
    [InlineData(0, 160, 0)]
    public void A_flare_fades_beside_its_beam_and_far_away(float degrees, float metres, float strength)
    {
        using var run = new Run(withGame: true);
        var camera = run.Scene.Add("Camera");
        (camera.Tag, camera.Position) = ("MainCamera", Vector3.Transform(new(0, 0, metres), Maths.Yaw(degrees)));
        camera.Add<Camera>();
        var flare = run.Scene.Add("Lamp").Add<LampSource>(static l => l.Strength = 1).Add<VehicleLightFlare>();
        Run.Frames(2);
        Assert.Equal(strength, flare.Strength, 0.002f);
    }
}
