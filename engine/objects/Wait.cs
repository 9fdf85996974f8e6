namespace Quarnby.Engine;

/// <summary>
/// What a routine waits for: <c>yield return Wait.Seconds(2);</c>. Write routines as <c>IEnumerator&lt;Wait&gt;</c> and start
/// them with <see cref="Component.Run"/>.
/// </summary>
public readonly struct Wait
{
    internal enum Kind : byte
    {
        Frames,
        Seconds,
        RealSeconds,
        PhysicsStep,
        Until,
        Steps,
        Routine,
    }

    internal Kind What { get; init; }
    internal double Amount { get; init; }
    internal object? Other { get; init; }

    public static Wait Frame => new() { What = Kind.Frames, Amount = 1 };
    public static Wait PhysicsStep => new() { What = Kind.PhysicsStep };

    public static Wait Frames(int count) => new() { What = Kind.Frames, Amount = count };

    public static Wait Seconds(float scaled) => new() { What = Kind.Seconds, Amount = scaled };

    public static Wait RealSeconds(float seconds) => new() { What = Kind.RealSeconds, Amount = seconds };

    public static Wait Until(Func<bool> condition) => new() { What = Kind.Until, Other = condition };

    public static Wait For(IEnumerator<Wait> steps) => new() { What = Kind.Steps, Other = steps };

    public static Wait For(Routine routine) => new() { What = Kind.Routine, Other = routine };

    public static Wait For(Task task) => Until(() => task.IsCompleted);
}
