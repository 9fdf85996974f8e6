namespace Quarnby.Engine;

/// <summary>
/// A value on its way, in real time. It replaces an earlier one of the same kind on the same component or node; when that is
/// switched off, the value is at its end at once, so that nothing is found half-way later.
/// </summary>
public sealed class Tween
{
    private static readonly List<Tween> Running = [];

    private readonly IAlive _owner;
    private readonly string _kind;
    private readonly Action<float> _apply;
    private float _from,
        _to,
        _seconds,
        _time;
    private float _delay;
    private float _rounds = 1;
    private bool _goesBack;
    private Action? _then;

    private Tween(IAlive owner, string kind, float from, float to, float seconds, Action<float> apply)
    {
        _owner = owner;
        _kind = kind;
        _from = from;
        _to = to;
        _seconds = seconds;
        _apply = apply;
    }

    internal Ease Ease { get; private set; } = Ease.OutCubic;
    public bool IsPaused { get; set; }
    public bool IsDone { get; private set; }

    private bool IsOwnerOn => _owner is Component { IsActiveAndEnabled: true } or Node { IsActiveInTree: true, IsDestroyed: false };
    private bool IsEndless => float.IsInfinity(_rounds);
    private float EndValue => IsEndless || (_goesBack && _rounds % 2 == 0) ? _from : _to;

    /// <summary>Calls with every value from start to end.</summary>
    public static Tween Start(IAlive owner, string kind, float from, float to, float seconds, Action<float> apply)
    {
        Find(owner, kind)?.Stop();
        var tween = new Tween(owner, kind, from, to, seconds, apply);
        if (!tween.IsOwnerOn)
        {
            tween.IsDone = true;
            apply(to);
            return tween;
        }
        Running.Add(tween);
        apply(from);
        return tween;
    }

    public static Tween? Find(IAlive owner, string kind)
    {
        foreach (var tween in Running)
            if (tween._owner == owner && tween._kind == kind && !tween.IsDone)
                return tween;
        return null;
    }

    /// <summary>Ends everything on its way on this component or node where it is now.</summary>
    public static void StopAll(IAlive owner)
    {
        foreach (var tween in Running)
            if (tween._owner == owner)
                tween.Stop();
    }

    /// <summary>Takes everything on its way on this component or node to its end.</summary>
    public static void CompleteAll(IAlive owner)
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i]._owner == owner)
                Running[i].Complete();
    }

    public Tween With(Ease ease)
    {
        Ease = ease;
        return this;
    }

    /// <summary>Once, after the end. Not when the tween is stopped or replaced.</summary>
    public Tween Then(Action call)
    {
        if (IsDone)
            Guard.Call(call, _owner);
        else
            _then = call;
        return this;
    }

    /// <summary>Back and forth until it is stopped; it then returns to its start.</summary>
    public Tween Forever() => Repeat(float.PositiveInfinity, goesBack: true);

    /// <summary>From the start again and again, as a spinner turns, until it is stopped; it then returns to its start.</summary>
    public Tween Loop() => Repeat(float.PositiveInfinity, goesBack: false);

    /// <summary>Back and forth, each way counting one: an even number ends at the start.</summary>
    public Tween Swings(int count) => Repeat(Math.Max(1, count), goesBack: true);

    /// <summary>Waits at its start for some seconds first.</summary>
    public Tween After(float seconds)
    {
        _delay = seconds;
        return this;
    }

    private Tween Repeat(float rounds, bool goesBack)
    {
        (_rounds, _goesBack) = (rounds, goesBack);
        // With its owner switched off it has ended already, but not where it now ends.
        if (IsDone && !_owner.IsDestroyed)
            _apply(EndValue);
        return this;
    }

    internal void Restart()
    {
        _time = 0;
        if (!IsDone)
            return;
        IsDone = false;
        if (!Running.Contains(this))
            Running.Add(this);
    }

    internal float Value => _from + ((_to - _from) * Ease.At(Progress));

    private float Progress
    {
        get
        {
            if (_seconds <= 0)
                return 1;
            var rounds = Math.Min(_time / _seconds, _rounds);
            if (!_goesBack)
                return IsEndless ? rounds % 1 : rounds;
            rounds %= 2;
            return rounds > 1 ? 2 - rounds : rounds;
        }
    }

    /// <summary>Ends here and now, without the last call.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        if (IsEndless)
            _apply(_from);
    }

    public void Complete()
    {
        if (IsDone)
            return;
        IsDone = true;
        _apply(EndValue);
        if (_then is { } then)
            Guard.Call(then, _owner);
    }

    internal static void AdvanceAll()
    {
        for (var i = 0; i < Running.Count; i++)
        {
            var tween = Running[i];
            if (!tween.IsDone)
                tween.Advance();
        }
        Running.RemoveAll(static t => t.IsDone);
    }

    private void Advance()
    {
        if (!IsOwnerOn)
        {
            IsDone = true;
            if (!_owner.IsDestroyed)
                _apply(EndValue);
            return;
        }
        if (IsPaused)
            return;
        var waited = Math.Min(_delay, Time.RealDelta);
        _delay -= waited;
        if (_delay > 0)
            return;
        _time += Time.RealDelta - waited;
        if (!IsEndless && _time >= _seconds * _rounds)
            Complete();
        else
            _apply(Value);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Running.Clear();
}
