using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quarnby.Staging;

/// <summary>
/// Plays the real game without a window: <c>using var stage = Stage.NewGame(seed: 1);</c>. Time passes only when asked
/// for, in even frames; input is real input. A logged error that nobody expected fails the test at the end.
/// </summary>
public sealed partial class Stage : IDisposable
{
    private static readonly Assembly[] GameAssemblies = [Load("KelvaneInstancedRenderer"), Load("Quarnby.Game"), Load("Quarnby.Content")];

    /// <summary>Baked models outlive the stage: each would take seconds again.</summary>
    public static readonly string SharedModels = Path.Combine(Path.GetTempPath(), "quarnby-models");

    private readonly StageLog _log = new();
    private readonly ILogHandler _earlierLog = Log.Handler;
    private readonly bool _draws;
    private readonly string _folder = Directory.CreateTempSubdirectory("quarnby-").FullName;
    private readonly string _firstScene;
    private readonly int _seed;
    private bool _isGuided;
    private double _sinceHitch;

    // The device's clock runs with the frames, so that an absence is exactly as long as the test says.
    private DateTime _startedAt;

    /// <summary>A single C# file is run as if it were to be compiled ahead, which switches off what JSON needs.</summary>
    static Stage() => AppContext.SetSwitch("System.Text.Json.JsonSerializer.IsReflectionEnabledByDefault", true);

    private Stage(int seed, bool draw, string firstScene, DateTime? at = null)
    {
        _startedAt = at ?? DateTime.UtcNow;
        _seed = seed;
        _draws = draw || AlwaysDraws;
        _firstScene = firstScene;
        // First, for a machine may be unable to draw.
        if (_draws)
        {
            _window = OpenWindow(1280, 720);
            // What was drawn without a stage before isn't this game's to give back.
            ForgottenMemory.Find();
        }
        // Another test may have left a screen too small for the buttons.
        else
            Screen.Resize(1280, 720);
        Log.Handler = _log;
        DataFolder.Use(_folder);
        ModelCache.Folder = SharedModels;
    }

    /// <summary>Also the stages that don't ask for it, when pictures are wanted of what they show.</summary>
    public static bool AlwaysDraws { get; set; }

    /// <summary>How stages that draw get their window.</summary>
    public static Func<int, int, GameWindow> OpenWindow { get; set; } = GameWindow.OpenOffscreen;

    /// <summary>The folder with this stage's saves and settings.</summary>
    public string Folder => _folder;

    /// <summary>Frames a second, as on a slower or faster computer.</summary>
    public double FrameRate { get; set; } = 50;

    /// <summary>Seconds that the last frame of every second takes, from now on, as on a busy computer; 0 for none.</summary>
    public double Hitch
    {
        get;
        set => (field, _sinceHitch) = (value, 0);
    }

    /// <summary>How far the device's clock is ahead of <see cref="Now"/>.</summary>
    public TimeSpan ClockError { get; set; }

    /// <summary>What the device's clock should say.</summary>
    public DateTime Now => _venue?.Now() ?? _startedAt.AddSeconds(Time.RealNow);

    /// <summary>All that was logged so far.</summary>
    public IReadOnlyList<string> Lines => _log.Lines;

    /// <summary>
    /// A new game as a worker, without the menu and the guide. Another scene starts there at once. The roads are empty unless the stage asks for
    /// <paramref name="traffic"/> or draws. An <paramref name="online"/> game has a fresh server, which it takes for this computer's own
    /// unless that is <paramref name="elsewhere"/>.
    /// </summary>
    public static Stage NewGame(
        int seed = 1,
        bool draw = false,
        string? scene = null,
        bool? traffic = null,
        bool online = false,
        bool elsewhere = false,
        DateTime? at = null
    ) => Begin(new(seed, draw, scene ?? StageDoor.SceneName, at), emptiesRoads: !(traffic ?? draw), online, elsewhere);

    /// <summary>A new game as a player gets it: at the intro's card, with the guide and its first day ahead.</summary>
    public static Stage AtIntro(int seed = 1, bool draw = false, bool? traffic = null, bool online = false, DateTime? at = null) =>
        Begin(new(seed, draw, StageDoor.SceneName, at) { _isGuided = true }, emptiesRoads: !(traffic ?? draw), online);

    /// <summary>The main menu of a first start, in its intro. A restart ends there too.</summary>
    public static Stage AtMenu(int seed = 1, bool draw = false, bool online = false, bool elsewhere = false) =>
        Begin(new(seed, draw, "Menu"), emptiesRoads: !draw, online, elsewhere);

    private static Stage Begin(Stage stage, bool emptiesRoads, bool online = false, bool elsewhere = false)
    {
        try
        {
            if (online || elsewhere)
                stage.OpenMeeting(elsewhere);
            Venue.Announce(stage._venue);
            stage.Start(isFirst: true, emptiesRoads);
        }
        catch
        {
            // Nobody has the stage yet who could end it, and the next one must begin afresh.
            GameLoop.Abandon();
            stage.PutBack();
            throw;
        }
        return stage;
    }

    /// <summary>Quits as a player would and continues from the saved files, at once or after a time away.</summary>
    public void Restart(TimeSpan away = default)
    {
        GameLoop.End();
        _startedAt = Now + away;
        _venue?.Pass(away);
        Start();
    }

    /// <summary>Ends as when the power fails: nothing gets a last word.</summary>
    public void Kill(TimeSpan away = default)
    {
        _startedAt = Now + away;
        GameLoop.Abandon();
        DataFolder.Placed = null;
        DataFolder.Use(_folder);
        _venue?.Pass(away);
        Start();
    }

    /// <summary>
    /// The power fails in the middle of a frame, once so many more files are in their place: what the game writes or says after that is lost.
    /// <see cref="Kill"/> it when that frame is over.
    /// </summary>
    public void FailPowerAfter(int files)
    {
        if (files == 0)
        {
            DataFolder.Use(Path.Combine(_folder, "lost"));
            ServerLink.Faults.Hold(frames: int.MaxValue);
        }
        DataFolder.Placed = files == 0 ? null : () => FailPowerAfter(files - 1);
    }

    /// <param name="frame">Seconds of each frame, a third at most. The longer they are, the sooner the time has passed.</param>
    public void Run(double seconds, double? frame = null)
    {
        for (var left = seconds; left > 1e-9; )
            left -= Step(frame);
    }

    public void RunFrames(int count)
    {
        for (var i = 0; i < count; i++)
            Step();
    }

    /// <summary>Lets time pass until the condition holds, and fails with its text when it never does.</summary>
    public void RunUntil(Func<bool> condition, double within = 30, [CallerArgumentExpression(nameof(condition))] string awaited = "")
    {
        for (var left = within; left > 0; left -= Step())
            if (condition())
                return;
        if (!condition())
            throw new StageException($"Waited {within} s in vain for: {awaited}");
    }

    /// <summary>An error with this text in its line is part of the test.</summary>
    public void ExpectError(string partOfLine) => _log.Expect(partOfLine);

    public void Dispose()
    {
        try
        {
            GameLoop.End();
            _log.ThrowUnexpected();
            Leftovers.Check(GameAssemblies);
        }
        finally
        {
            PutBack();
        }
    }

    private void PutBack()
    {
        DeviceFacts.IsDevelopment = false;
        // A window left open would make the next stage set up all that is only seen, too.
        _window?.Dispose();
        Log.Handler = _earlierLog;
        Directory.Delete(_folder, recursive: true);
        Venue.Announce(null);
        _meeting?.Dispose();
    }

    private void Start(bool isFirst = false, bool emptiesRoads = false)
    {
        // First, for the first scene draws from it.
        Chance.Seed(_seed);
        GameLoop.Start(_firstScene, [.. GameAssemblies, typeof(Stage).Assembly], steppedByHand: true, () => Now + ClockError);
        if (isFirst)
            FixQuality();
        if (emptiesRoads)
        {
            TrafficPrefs.Density = 0;
            TrafficPrefs.Save();
        }
        if (_firstScene == StageDoor.SceneName)
        {
            if (!_isGuided)
                Scenes.Loaded.Join(FreeGame);
            StageDoor.Enter();
            RunUntil(() => Scenes.Active.Name == "Game", within: 60);
            Scenes.Loaded.Leave(FreeGame);
        }
        else if (!_isGuided)
            StageDoor.MakeGameFree();
        RunFrames(5);
    }

    private static void FreeGame(Scene entered)
    {
        if (entered.Name == "Game")
            StageDoor.MakeGameFree();
    }

    /// <summary>Pictures and measurements are compared with earlier ones: the best quality, at three quarters of the size.</summary>
    private static void FixQuality()
    {
        GameSettings.ChoosePreset(GraphicsQuality.High);
        GameSettings.ResolutionPercent = 100 * Maths.InverseLerp(GameSettings.MinRenderScale, 1, 0.75f);
        GameSettings.DrawDistance = GameSettings.MaxDrawDistance;
        GameSettings.Apply();
        GameSettings.Save();
    }

    /// <returns>The seconds that passed.</returns>
    private double Step(double? seconds = null)
    {
        var frame = seconds ?? NextFrame();
        if (_venue is null)
            GameLoop.RunFrame(frame);
        else
            _venue.Step(frame);
        return frame;
    }

    private double NextFrame()
    {
        var isHitch = Hitch > 0 && _sinceHitch + Hitch > 1 - 1e-9;
        _sinceHitch = isHitch ? 0 : _sinceHitch + (1 / FrameRate);
        return isHitch ? Hitch : 1 / FrameRate;
    }

    private static Assembly Load(string name) => Assembly.Load(name);
}
