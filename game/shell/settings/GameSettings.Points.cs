namespace Quarnby;

// A graphics card draws more points than the settings ask for, while it has time for them. When it hasn't, they go before the quality does.
//
// What a picture of 1920 × 1080 then costs at medium quality, in millions of pixels:
//
//   Scale    Points   Nine passes over them   Resizing   Sharp shadows
//   0.755     1.2              3.3              2.1           1.0        what the settings ask for
//   1         2.1              5.8               -            4.2        the window's own
//   1.25      3.2              9.1              2.1           4.2
//   1.5       4.7             13.1              2.1           4.2
//   2         8.3             23.3              2.1           4.2
//
// The passes are sky, occlusion (two at half size), glow (five at a quarter) and finish; models, land and grass come on top.
public static partial class GameSettings
{
    private static PointBudget s_points = new();

    /// <summary>Who wants fewer points than his quality has, or the lowest quality, gets just what he wants.</summary>
    private static bool TakesMorePoints =>
        !GraphicsSettings.IsSoftware && Quality != GraphicsQuality.Low && ResolutionPercent >= CurrentPreset.ResolutionPercent;

    // Each card has its own; a laptop may have two.
    private static string PointsKey => "settings.pointsInTime " + GraphicsSettings.DeviceName;
    private static string TooManyKey => "settings.pointsTooMany " + GraphicsSettings.DeviceName;

    private static float AskedScale => Maths.Lerp(MinRenderScale, 1, ResolutionPercent / MaxResolutionPercent);

    /// <summary>Share of the window's width and height that is drawn beyond what the settings ask for; 0 if none.</summary>
    private static float ScaleInTime => TakesMorePoints ? s_points.Scale : 0;

    /// <returns>True when the picture has another number of points from now on.</returns>
    public static bool CountFrame(double seconds, TimeSpan onDevice)
    {
        var scale = Math.Max(AskedScale, ScaleInTime);
        // The retro look has a scale of its own, which says nothing of this one.
        var isJudged = TakesMorePoints && GraphicsSettings.RenderScale == scale;
        if (!isJudged || !s_points.Count(seconds, GraphicsSettings.FrameLength, onDevice.TotalSeconds, scale))
            return false;
        Prefs.SetInt(PointsKey, s_points.Points);
        Prefs.SetInt(TooManyKey, s_points.TooMany);
        Apply();
        return true;
    }

    public static void ForgetFrames() => s_points.Forget();

    /// <summary>Another size needs as many points, but not as large a share.</summary>
    public static void FollowWindow()
    {
        if (TakesMorePoints)
            Apply();
    }

    private static void LoadPoints() => (s_points.Points, s_points.TooMany) = (Prefs.GetInt(PointsKey), Prefs.GetInt(TooManyKey));
}
