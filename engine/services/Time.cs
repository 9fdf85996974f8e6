namespace Quarnby.Engine;

/// <summary>
/// All clocks of the game. Scaled time belongs to the world and stands still while it is paused; real time belongs to
/// the interface. Nothing else reads the machine's clocks, so that a test can step them.
/// </summary>
public static class Time
{
    private const float LongestFrame = 1f / 3;
    private static readonly double Start = SteadyClock.Seconds;
    private static double s_owed;
    private static float s_scale = 1;
    private static float s_frameDelta;

    /// <summary>Scaled seconds of this frame, or the length of the step inside a physics step.</summary>
    public static float Delta { get; private set; }
    public static float RealDelta { get; private set; }

    /// <summary>Scaled seconds since the start; fixed within a frame.</summary>
    public static double Now { get; private set; }
    public static double RealNow { get; private set; }
    public static long FrameNumber { get; private set; }

    /// <summary>Length of a physics step.</summary>
    public static float Step { get; set; } = 0.02f;

    /// <summary>How far the frame is between the last two physics steps, 0 to 1.</summary>
    internal static float StepShare { get; private set; }
    internal static bool IsInPhysicsStep { get; private set; }

    public static float Scale
    {
        get => s_scale;
        set => s_scale = Math.Max(0, value);
    }

    /// <summary>Real seconds since the start that run on inside a frame, and while the machine sleeps.</summary>
    public static double SinceStart => GameLoop.IsSteppedByHand ? RealNow : SteadyClock.Seconds - Start;

    /// <summary>The device's clock, right or wrong. A test may replace <see cref="DeviceClock"/>.</summary>
    public static DateTime UtcNow => DeviceClock();
    public static Func<DateTime> DeviceClock { get; set; } = static () => DateTime.UtcNow;

    internal static void BeginFrame(double seconds)
    {
        FrameNumber++;
        RealDelta = (float)seconds;
        RealNow += seconds;
        s_frameDelta = Delta = Math.Min((float)seconds, LongestFrame) * s_scale;
        Now += Delta;
        s_owed += Delta;
    }

    internal static bool TakePhysicsStep()
    {
        // The small surplus keeps frames as long as a step from skipping one by rounding.
        IsInPhysicsStep = s_owed >= Step - 1e-6;
        Delta = IsInPhysicsStep ? Step : s_frameDelta;
        if (IsInPhysicsStep)
            s_owed -= Step;
        else
            StepShare = Math.Clamp((float)(s_owed / Step), 0, 1);
        return IsInPhysicsStep;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Now = 0;
        RealNow = 0;
        FrameNumber = 0;
        s_owed = 0;
        s_scale = 1;
        Step = 0.02f;
        Delta = RealDelta = s_frameDelta = 0;
        DeviceClock = static () => DateTime.UtcNow;
    }
}
