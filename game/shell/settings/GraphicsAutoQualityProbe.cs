namespace Quarnby;

/// <summary>Counts the frames of real play, has the quality lowered when they are too few, and leaves when that is settled.</summary>
public sealed class GraphicsAutoQualityProbe : PlayProbe
{
    private const float WarmupSeconds = 15,
        WindowSeconds = 20;

    private double? _windowStart;
    private int _frames;

    protected override float FirstWarmupSeconds => WarmupSeconds;

    public static void TryAttach(Node? host)
    {
        if (host.Live is { } node && GameSettings.ShouldRunAutoQualityProbe)
            node.GetOrAdd<GraphicsAutoQualityProbe>();
    }

    /// <summary>The picture has become another one, so what was measured of it says nothing.</summary>
    public void BeginAnew()
    {
        if (_windowStart is not null)
            BeginWarmup(ResumeWarmupSeconds);
    }

    protected override void Measure()
    {
        if (_windowStart is not { } start)
        {
            _windowStart = Time.RealNow;
            return;
        }
        _frames++;
        if (Time.RealNow - start is >= WindowSeconds and var seconds)
            Report((float)(_frames / seconds));
    }

    protected override void Forget() => (_windowStart, _frames) = (null, 0);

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
        HudHintToastUI.Instance?.ShowNext(
            Loc.GetOr("settings_quality_auto_lowered", "Графика снижена до «{0}» для плавной игры. Изменить можно в настройках", quality)
        );
    }
}
