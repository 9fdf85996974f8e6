using System.Collections.Concurrent;

namespace Quarnby.Engine;

/// <summary>
/// What of the graphics device's memory was dropped without being given back. The driver keeps it until the game ends, and nothing
/// else would tell.
/// </summary>
public static class ForgottenMemory
{
    private static readonly ConcurrentQueue<string> Found = [];

    /// <summary>All that was forgotten since the last call. Only between two games: it drops all meshes and collects the garbage.</summary>
    public static string[] Find()
    {
        MeshStore.DropIdle(frames: 0);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var found = Found.ToArray();
        Found.Clear();
        return found;
    }

    internal static void Add(string what) => Found.Enqueue(what);
}
