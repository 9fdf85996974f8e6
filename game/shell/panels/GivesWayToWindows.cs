namespace Quarnby;

/// <summary>On a notice that comes unasked: while a window or the phone is open, it is neither seen nor hit.</summary>
public sealed class GivesWayToWindows : Component
{
    private AlphaGroup _group = null!;

    /// <summary>A mode that is played in the world leaves the screen free.</summary>
    private static bool IsScreenFree => Modal.Topmost is not { KeepsCursor: false };

    protected override void Created() => _group = Node.GetOrAdd<AlphaGroup>();

    protected override void Frame() => (_group.Alpha, _group.CatchesTaps) = (IsScreenFree ? 1 : 0, IsScreenFree);

    /// <summary>A notice's time on the screen: real seconds, of which those behind a window don't count.</summary>
    public static IEnumerator<Wait> BeSeenFor(float seconds)
    {
        for (var seen = 0f; seen < seconds; seen += IsScreenFree ? Time.RealDelta : 0)
            yield return Wait.Frame;
    }
}
