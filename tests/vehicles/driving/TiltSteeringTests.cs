namespace Quarnby.Tests;

public sealed class TiltSteeringTests : IDisposable
{
    private readonly Run _run = new();

    public TiltSteeringTests() => MobileTiltSteering.Recalibrate();

    public void Dispose() => _run.Dispose();

    private static float Steer(float degrees, float pull = 1, float neutral = 270)
    {
        var angle = (neutral + degrees) * Maths.ToRadians;
        Input.FeedAcceleration(new(MathF.Cos(angle) * pull, MathF.Sin(angle) * pull, 0));
        Run.Frames(1, 0.3);
        Run.Frames(1, 0.3);
        return MobileTiltSteering.ReadSteer();
    }

    [Theory]
    [InlineData(1, 2.4f, 1, 0)]
    [InlineData(1, 13.75f, 1, 0.5f)]
    [InlineData(1, -13.75f, 1, -0.5f)]
    [InlineData(1, 40, 1, 1)]
    [InlineData(2, 12.5f, 1, 1)]
    [InlineData(1, 40, 0.35f, 0.5f)]
    public void The_device_is_turned_like_a_wheel(float sensitivity, float degrees, float pull, float steer)
    {
        ControlPrefs.TiltSensitivity = sensitivity;
        Steer(0);
        // The pull is smoothed.
        for (var i = 0; i < 5; i++)
            _ = Steer(degrees, pull);
        Assert.Equal(steer, Steer(degrees, pull), 0.01f);
    }

    [Fact]
    public void Straight_ahead_is_how_it_is_held_unless_it_lies_flat()
    {
        Assert.Equal(0, Steer(30, pull: 0.3f));
        Assert.Equal(0, Steer(0, neutral: 180));
        MobileTiltSteering.Recalibrate();
        Assert.Equal(0, Steer(0, neutral: 90));
        Assert.True(Steer(30, neutral: 90) > 0.5f);
    }
}
