namespace Quarnby.Wire;

/// <summary>
/// What lies unsent in all queues of one server. A few hundred links that read nothing would otherwise fill its memory within seconds, each
/// within its own limit.
/// </summary>
public sealed class Backlog
{
    private long _bytes;

    /// <summary>What one queue may hold now.</summary>
    internal int Share => Volatile.Read(ref _bytes) > Limits.UnsentBytesOfAll ? Limits.UnsentBytesWhenMany : Limits.UnsentBytes;

    internal void Add(int bytes) => Interlocked.Add(ref _bytes, bytes);
}
