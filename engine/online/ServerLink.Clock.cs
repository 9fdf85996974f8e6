using Quarnby.Wire;

namespace Quarnby.Engine;

// The server's clock and the time that a message takes, both learnt from pings.
public static partial class ServerLink
{
    private const double PingSeconds = 2;

    private static readonly Ping Ping = new();

    private static double s_pingAt;
    private static double s_roundTrip;

    // The server's seconds since 1970, less the game's since its start.
    private static double s_clockOffset;
    private static bool s_hasStirred;

    /// <summary>From asking to hearing the answer, the wait for the frame's end included.</summary>
    public static int RoundTripMs => (int)Math.Round(1000 * s_roundTrip);

    /// <summary>The server's clock in milliseconds since 1970. It runs on when the link is lost; before the first, it is the device's.</summary>
    public static long UnixMilliseconds =>
        s_clockOffset == 0
            ? (Time.UtcNow - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond
            : (long)Math.Round(1000 * (Time.SinceStart + s_clockOffset));

    public static DateTime UtcNow => DateTime.UnixEpoch.AddMilliseconds(UnixMilliseconds);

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
        if (Time.RealNow < s_pingAt)
            return;
        s_pingAt = Time.RealNow + PingSeconds;
        var sentAt = Time.SinceStart;
        Ask(Ping, pong => TakePong(pong, sentAt), refused: null);
    }

    private static void TakePong(Pong pong, double sentAt)
    {
        var roundTrip = Time.SinceStart - sentAt;
        var isFirst = s_roundTrip == 0;
        // A pong that was held up, by the network or by a long frame, says little about when it was stamped.
        if (isFirst || roundTrip <= 1.5 * s_roundTrip)
            s_clockOffset = pong.Time / 1000.0 - (GameLoop.IsSteppedByHand ? sentAt : sentAt + roundTrip / 2);
        s_roundTrip = isFirst ? roundTrip : double.Lerp(s_roundTrip, roundTrip, 0.25);
    }

    private static void SetClock(long serverTime) => (s_clockOffset, s_roundTrip, s_pingAt) = (serverTime / 1000.0 - Time.SinceStart, 0, 0);

    private static void ForgetClock() => (s_clockOffset, s_roundTrip) = (0, 0);
}
