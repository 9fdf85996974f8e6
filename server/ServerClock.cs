namespace Quarnby.Server;

/// <summary>
/// The time of the rules: stamps, days, rates, empty rooms. A test steps it, so rules compare times when asked and set no
/// timers. It is no <see cref="TimeProvider"/> on purpose: Orleans would take it, and find itself sick after a jump.
/// </summary>
internal sealed class ServerClock(ServerOptions options)
{
    public DateTime UtcNow => options.Clock();
    public long UnixMilliseconds => (UtcNow - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;
}
