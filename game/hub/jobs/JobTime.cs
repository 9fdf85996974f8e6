namespace Quarnby;

/// <summary>The time that a job still takes, in its two largest units.</summary>
public static class JobTime
{
    public static string OfMinutes(int minutes) =>
        minutes switch
        {
            <= 0 => Loc.Get("build_done"),
            < 60 => Loc.Get("build_fmt_m", minutes),
            _ when minutes % 60 == 0 => Loc.Get("build_fmt_h", minutes / 60),
            _ => Loc.Get("build_fmt_h_m", minutes / 60, minutes % 60),
        };

    public static string OfSeconds(int seconds) =>
        seconds switch
        {
            > 0 and < 60 => Loc.Get("build_fmt_s", seconds),
            > 60 and < 3600 when seconds % 60 != 0 => Loc.Get("build_fmt_m_s", seconds / 60, seconds % 60),
            _ => OfMinutes(seconds / 60),
        };
}
