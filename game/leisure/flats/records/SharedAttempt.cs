namespace Quarnby;

/// <summary>One try at a time at a job on the server. Who asks meanwhile waits for the same answer; a try that hangs is replaced.</summary>
internal sealed class SharedAttempt(string job)
{
    public const float StaleSeconds = 20;

    private readonly List<Action<bool>> _callbacks = new(2);
    private double? _startedAt;
    private int _generation;
    private string _uid = "";

    /// <summary>The generation of the try that the caller must now begin, or null when one is under way.</summary>
    public int? Join(Action<bool>? onDone)
    {
        if (onDone is not null)
            _callbacks.Add(onDone);
        if (_startedAt is { } since && _uid == ApartmentService.MyUid)
        {
            if (Time.RealNow - since < StaleSeconds)
                return null;
            Log.Warning($"[{job}] Предыдущая попытка зависла — перезапуск");
        }
        (_startedAt, _uid) = (Time.RealNow, ApartmentService.MyUid);
        return ++_generation;
    }

    /// <summary>
    /// Whether a try goes on after an answer. An older one just stops; this one fails on a failure, and when the user has changed,
    /// for its next step would be taken in another's name.
    /// </summary>
    public bool GoesOn(int generation, bool ok)
    {
        if (generation != _generation)
            return false;
        if (ok && _uid == ApartmentService.MyUid)
            return true;
        Finish(false);
        return false;
    }

    public void Finish(bool ok)
    {
        _startedAt = null;
        Action<bool>[] waiting = [.. _callbacks];
        _callbacks.Clear();
        foreach (var callback in waiting)
            callback.Raise(ok);
    }
}
