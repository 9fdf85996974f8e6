namespace Quarnby.Engine;

/// <summary>Steps that go on over several frames, as long as their node is active.</summary>
public sealed class Routine
{
    private readonly Stack<IEnumerator<Wait>> _steps = [];
    private Wait _wait;
    private double _due;

    internal Component Owner { get; }
    public bool IsDone { get; private set; }

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        _steps.Push(steps);
    }

    public void Stop()
    {
        IsDone = true;
        // Lets the "finally" of the steps run.
        while (_steps.TryPop(out var steps))
            Guard.Call(steps.Dispose, Owner);
    }

    internal bool WaitsForPhysics => _wait.What == Wait.Kind.PhysicsStep;

    internal bool IsDue =>
        _wait.What switch
        {
            Wait.Kind.Frames => Time.FrameNumber >= _due,
            Wait.Kind.Seconds => Time.Now >= _due - 1e-6,
            Wait.Kind.RealSeconds => Time.RealNow >= _due - 1e-6,
            Wait.Kind.Until => ((Func<bool>)_wait.Other!)(),
            Wait.Kind.Routine => ((Routine)_wait.Other!).IsDone,
            _ => true,
        };

    /// <summary>Goes on up to the next wait.</summary>
    internal void Advance()
    {
        while (!IsDone && _steps.TryPeek(out var steps))
        {
            if (!steps.MoveNext())
            {
                if (_steps.Count > 0 && _steps.Peek() == steps)
                    _steps.Pop();
                steps.Dispose();
                continue;
            }
            if (IsDone)
                return;
            if (steps.Current.What == Wait.Kind.Steps)
            {
                _steps.Push((IEnumerator<Wait>)steps.Current.Other!);
                continue;
            }
            Begin(steps.Current);
            return;
        }
        IsDone = true;
    }

    private void Begin(Wait wait)
    {
        _wait = wait;
        _due = wait.What switch
        {
            Wait.Kind.Frames => Time.FrameNumber + wait.Amount,
            Wait.Kind.Seconds => Time.Now + wait.Amount,
            Wait.Kind.RealSeconds => Time.RealNow + wait.Amount,
            _ => 0,
        };
    }
}
