using Jitter2;

namespace Quarnby.Engine;

/// <summary>
/// The world of weight: bodies, what they touch, and questions about what stands where. Nodes may be moved freely between
/// steps; the next question or step sees them where they are.
/// </summary>
public static partial class Physics
{
    /// <summary>How often contacts are gone through. A truck that presses a car against a wall would sink into it with fewer.</summary>
    private static readonly (int Solve, int Relax) Usual = (6, 4),
        InCrash = (30, 10);

    private static readonly List<Body> Bodies = [];
    private static readonly List<Body> MovedBodies = [];
    private static readonly List<Body> ReweighedBodies = [];
    private static readonly List<Collider> ChangedColliders = [];
    private static World? s_world;
    private static bool s_isSettling,
        s_isFirstPart;

    /// <summary>Metres per second squared.</summary>
    public static Vector3 Gravity => World.Gravity;

    internal static World World => s_world ??= MakeWorld();

    /// <summary>True while results are written to the nodes, so that this doesn't count as moving them by hand.</summary>
    internal static bool IsWriting { get; private set; }

    private static World MakeWorld()
    {
        var world = new World
        {
            BroadPhaseFilter = new TouchRules(),
            // Two halves hold joints and ragdolls together; wheels take finer ones of their own.
            SubstepCount = 2,
            // The same game goes the same way every time.
            SolveMode = SolveMode.Deterministic,
            Gravity = new(0, -9.81f, 0),
        };
        world.PreStep += static _ => s_isFirstPart = true;
        world.PreSubStep += static step =>
        {
            if (s_isFirstPart)
                World.SolverIterations = Contacts.Prepare() ? InCrash : Usual;
            Wheels.Drive(step.SubstepDt, s_isFirstPart);
            s_isFirstPart = false;
        };
        world.PostSubStep += static _ => Contacts.AddImpulses();
        return world;
    }

    /// <summary>Everything stands where the last step left it, not between two steps as it was drawn.</summary>
    internal static void BeginStep() => Show(1);

    internal static void Step()
    {
        Settle();
        Joints.Refresh();
        var seconds = Time.Step;
        foreach (var body in Bodies)
            body.BeforeStep(seconds);
        World.Step(seconds, multiThread: false);
        IsWriting = true;
        foreach (var body in Bodies)
            body.TakeResult();
        IsWriting = false;
        Joints.BreakOverloaded();
        Triggers.Tell();
        Contacts.Tell();
    }

    /// <summary>Draws bodies that ask for it between their last two steps.</summary>
    internal static void Interpolate() => Show(Time.StepShare);

    private static void Show(float share)
    {
        IsWriting = true;
        foreach (var body in Bodies)
            body.ShowResult(share);
        // Those that came along with their carriers must go on telling when they are moved by hand.
        for (var i = Bodies.Count - 1; i >= 0 && Bodies[i].Depth > 0; i--)
            Bodies[i].ReadPlaces();
        IsWriting = false;
    }

    /// <summary>Brings over what was moved, switched or changed since.</summary>
    internal static void Settle()
    {
        if (s_isSettling || MovedBodies.Count + ReweighedBodies.Count + ChangedColliders.Count == 0)
            return;
        s_isSettling = true;
        for (var i = 0; i < MovedBodies.Count; i++)
            MovedBodies[i].TakePlace();
        MovedBodies.Clear();
        for (var i = 0; i < ChangedColliders.Count; i++)
            ChangedColliders[i].Refresh();
        ChangedColliders.Clear();
        for (var i = 0; i < ReweighedBodies.Count; i++)
            ReweighedBodies[i].Weigh();
        ReweighedBodies.Clear();
        s_isSettling = false;
    }

    internal static void Join(Body body)
    {
        // Bodies below others come after them: what carries them is written first.
        var place = Bodies.Count;
        while (place > 0 && Bodies[place - 1].Depth > body.Depth)
            place--;
        Bodies.Insert(place, body);
    }

    internal static void Reorder(Body body)
    {
        Bodies.Remove(body);
        Join(body);
    }

    internal static void Leave(Body body)
    {
        Bodies.Remove(body);
        MovedBodies.Remove(body);
        ReweighedBodies.Remove(body);
    }

    internal static void Moved(Body body) => MovedBodies.Add(body);

    internal static void Reweigh(Body body) => ReweighedBodies.Add(body);

    internal static void Changed(Collider collider) => ChangedColliders.Add(collider);

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Bodies.Clear();
        MovedBodies.Clear();
        ReweighedBodies.Clear();
        ChangedColliders.Clear();
        s_world?.Dispose();
        s_world = null;
        s_isSettling = false;
        IsWriting = false;
    }
}
