using System.Reflection;
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>
/// An empty scene, stepped by the test: in the bare engine, or among the game's rules and content. A logged error that
/// nobody expected fails the test at the end.
/// </summary>
public sealed class Run : IDisposable
{
    private static readonly Assembly[] Game = [typeof(KelvaneRenderer).Assembly, typeof(Loc).Assembly, typeof(Content.Balance).Assembly];

    private readonly TestFolder _folder = new();
    private readonly ILogHandler _earlierLog = Log.Handler;
    private readonly StageLog _log = new(alsoTo: Log.Handler as CaughtLog);

    public Scene Scene { get; }
    public IReadOnlyList<string> Lines => _log.Lines;

    public Run(bool withGame = false)
        : this(withGame ? Game : []) { }

    /// <summary>The engine and what one assembly brings.</summary>
    public Run(Assembly only)
        : this([only]) { }

    private Run(Assembly[] assemblies)
    {
        Log.Handler = _log;
        GameLoop.Start("", assemblies, steppedByHand: true);
        Scene = Scenes.OpenEmpty("Test");
    }

    public static void Frames(int count, double seconds = 0.02)
    {
        for (var i = 0; i < count; i++)
            GameLoop.RunFrame(seconds);
    }

    /// <summary>An error with this text in its line is part of the test.</summary>
    public void ExpectError(string partOfLine) => _log.Expect(partOfLine);

    public void Dispose()
    {
        GameLoop.End();
        Log.Handler = _earlierLog;
        _folder.Dispose();
        _log.ThrowUnexpected();
    }
}
