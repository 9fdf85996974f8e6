using System.Collections.Concurrent;

namespace Quarnby.Engine;

/// <summary>
/// What of the graphics device's memory was dropped without being given back. The driver keeps it until the game ends, and nothing
/// else would tell.
/// </summary>
public static class ForgottenMemory
{
    private static readonly ConcurrentQueue<string> Found = [];

    /// <summary>All that was forgotten since the last call. Too slow for a game: it collects the garbage first.</summary>
    public static string[] Find()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var found = Found.ToArray();
        Found.Clear();
        return found;
    }

    internal static void Add(string what) => Found.Enqueue(what);
}
