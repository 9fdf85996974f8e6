using Quarnby.Wire;

namespace Quarnby.Engine;

// The server's clock and the time that a message takes, both learnt from pings.
public static partial class ServerLink
{
    private const double PingSeconds = 2;

    // A network that has become slower for good must be believed in the end.
    private const double Forgetting = 1.1;

    private static readonly Ping Ping = new();

    private static double s_pingAt;
    private static double s_roundTrip;
    private static double s_quickestTrip;

    // The server's seconds since 1970, less the game's since its start.
    private static double? s_clockOffset;
    private static bool s_hasStirred;

    /// <summary>From asking to hearing the answer, the wait for the frame's end included.</summary>
    internal static int RoundTripMs => (int)Math.Round(1000 * s_roundTrip);

    /// <summary>The server's clock in milliseconds since 1970. It runs on when the link is lost; before the first, it is the device's.</summary>
    public static long UnixMilliseconds =>
        s_clockOffset is { } offset
            ? (long)Math.Round(1000 * (Time.SinceStart + offset))
            : (Time.UtcNow - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;

    public static DateTime UtcNow => DateTime.UnixEpoch.AddMilliseconds(UnixMilliseconds);

    /// <summary>Asks afresh, for who can't trust the time that has passed since the last pong. Null when no answer comes.</summary>
    public static void AskForTime(Action<DateTime?> told) =>
        Ask(Ping, pong => told(DateTime.UnixEpoch.AddMilliseconds(pong.Time)), _ => told(null));

    /// <summary>For whoever steps the game by hand: whether the server has heard of this game since the last call.</summary>
    public static bool TakeHasStirred()
    {
        var hasStirred = s_hasStirred;
        s_hasStirred = false;
        return hasStirred;
    }

    /// <summary>For the same: waits until the server has dealt with all that has left, and all that it has for this game is here.</summary>
    /// <exception cref="TimeoutException">The server hangs.</exception>
    public static void Settle()
    {
        if (IsUp)
            s_session!.Settle();
    }

    private static void PingWhenDue()
    {
        if (Time.RealNow >= s_pingAt)
            SendPing();
    }

    // Apart, or its closure would be made in every frame.
    private static void SendPing()
    {
        s_pingAt = double.PositiveInfinity;
        var sentAt = Time.SinceStart;
        Ask(Ping, pong => TakePong(pong, sentAt), refused: _ => s_pingAt = Time.RealNow + PingSeconds);
    }

    private static void TakePong(Pong pong, double sentAt)
    {
        s_pingAt = Time.RealNow + PingSeconds;
        s_roundTrip = Time.SinceStart - sentAt;
        // A pong that was held up, by the network or by a long frame, says little about when it was stamped.
        s_quickestTrip = Math.Min(s_roundTrip, s_quickestTrip * Forgetting);
        if (s_roundTrip <= 1.5 * s_quickestTrip)
            s_clockOffset = pong.Time / 1000.0 - (sentAt + s_roundTrip / 2);
    }

    /// <summary>Roughly, from the welcome; the first ping leaves at once.</summary>
    private static void SetClock(long serverTime)
    {
        s_clockOffset = serverTime / 1000.0 - Time.SinceStart;
        (s_pingAt, s_quickestTrip) = (0, double.PositiveInfinity);
    }

    private static void ForgetClock() => (s_clockOffset, s_roundTrip) = (null, 0);
}
