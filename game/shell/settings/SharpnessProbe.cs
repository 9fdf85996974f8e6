namespace Quarnby;

/// <summary>Has a graphics card draw as many points as it has time for.</summary>
public sealed class SharpnessProbe : PlayProbe
{
    private const float SettlingSeconds = 0.5f;

    protected override void Created() => Listen(Screen.Resized, BeginAnew);

    protected override void Measure()
    {
        if (GameSettings.CountFrame(Time.RealDelta, GpuClock.Last ?? default))
            BeginAnew();
    }

    protected override void Forget() => GameSettings.ForgetFrames();

    /// <summary>The quality, too, is judged by the picture that is drawn from now on.</summary>
    private void BeginAnew()
    {
        BeginWarmup(SettlingSeconds);
        Get<GraphicsAutoQualityProbe>()?.BeginAnew();
    }
}
