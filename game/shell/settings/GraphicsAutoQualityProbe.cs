namespace Quarnby;

/// <summary>Counts the frames of real play, has the quality lowered when they are too few, and leaves when that is settled.</summary>
public sealed class GraphicsAutoQualityProbe : Component
{
    private const float WarmupSeconds = 15,
        ResumeWarmupSeconds = 5,
        WindowSeconds = 20;

    private double _warmupEnd;
    private double? _windowStart;
    private int _frames;

    public static void TryAttach(Node? host)
    {
        if (host.Live is { } node && GameSettings.ShouldRunAutoQualityProbe)
            node.GetOrAdd<GraphicsAutoQualityProbe>();
    }

    protected override void Activated() => BeginWarmup(WarmupSeconds);

    // A minimised window idles along at a few frames a second.
    protected override void AppPaused(bool paused) => BeginWarmup(paused ? float.PositiveInfinity : ResumeWarmupSeconds);

    protected override void Frame()
    {
        if (HidesWorld.IsHidden)
            BeginWarmup(ResumeWarmupSeconds);
        if (Time.RealNow < _warmupEnd)
            return;
        if (_windowStart is not { } start)
        {
            _windowStart = Time.RealNow;
            return;
        }
        _frames++;
        if (Time.RealNow - start is >= WindowSeconds and var seconds)
            Report((float)(_frames / seconds));
    }

    public void BeginWarmup(float seconds) => (_warmupEnd, _windowStart, _frames) = (Time.RealNow + seconds, null, 0);

    private void Report(float averageFps)
    {
        if (GameSettings.ReportAutoQualityProbe(averageFps))
            TellPlayer();
        BeginWarmup(ResumeWarmupSeconds);
        if (!GameSettings.ShouldRunAutoQualityProbe)
            Destroy();
    }

    private static void TellPlayer()
    {
        var quality =
            GameSettings.Quality == GraphicsQuality.Low
                ? Loc.GetOr("settings_quality_low", "Низкое")
                : Loc.GetOr("settings_quality_medium", "Среднее");
        HudHintToastUI.Instance?.Show(
            Loc.GetOr("settings_quality_auto_lowered", "Графика снижена до «{0}» для плавной игры. Изменить можно в настройках", quality)
        );
    }
}
