using System.Collections.Concurrent;

namespace Quarnby.Engine;

/// <summary>Brings answers from other threads to the game, which lives on one.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> Waiting = new();
    private static int s_thread = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == s_thread;

    /// <summary>Runs the call at the start of the next frame.</summary>
    public static void Post(Action call) => Waiting.Enqueue(call);

    internal static void RunPosted()
    {
        for (var count = Waiting.Count; count > 0 && Waiting.TryDequeue(out var call); count--)
            Guard.Call(call);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Waiting.Clear();
        s_thread = Environment.CurrentManagedThreadId;
    }
}
