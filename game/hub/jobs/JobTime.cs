namespace Quarnby;

/// <summary>The time that a job still takes, in its two largest units.</summary>
public static class JobTime
{
    public static string Of(int seconds) =>
        (seconds / 60) switch
        {
            _ when seconds <= 0 => Loc.Get("build_done"),
            0 => Loc.Get("build_fmt_s", seconds),
            < 60 and var minutes when seconds % 60 != 0 => Loc.Get("build_fmt_m_s", minutes, seconds % 60),
            < 60 and var minutes => Loc.Get("build_fmt_m", minutes),
            var minutes when minutes % 60 == 0 => Loc.Get("build_fmt_h", minutes / 60),
            var minutes => Loc.Get("build_fmt_h_m", minutes / 60, minutes % 60),
        };
}
