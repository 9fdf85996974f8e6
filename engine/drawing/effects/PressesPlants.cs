namespace Quarnby.Engine;

/// <summary>Something large that stands or drives here: plants that would grow through it lie down below it.</summary>
public sealed class PressesPlants : Component
{
    internal const int Most = 4;
    private const float Farthest = 25,
        Around = 0.2f;

    private static readonly List<PressesPlants> Active = [],
        Near = [];

    private float _distance;

    /// <summary>In the space of the node.</summary>
    public Bounds Box { get; set; }

    private Vector3 Underside => Node.ToWorld(Box.Centre with { Y = Box.Min.Y });

    protected internal override void Activated() => Active.Add(this);

    protected internal override void Deactivated() => Active.Remove(this);

    /// <summary>The nearest ones.</summary>
    internal static void Fill(ref ViewData data)
    {
        var eye = new Vector3(data.Eye.X, data.Eye.Y, data.Eye.Z);
        Near.Clear();
        foreach (var one in Active)
        {
            one._distance = Vector3.Distance(one.Node.Position, eye);
            if (one._distance < Farthest)
                Near.Add(one);
        }
        if (Near.Count > Most)
            Near.Sort(static (a, b) => a._distance.CompareTo(b._distance));
        data.Gusts.W = Math.Min(Near.Count, Most);
        for (var i = 0; i < data.Gusts.W; i++)
            Near[i].Fill(out data.Pressing[2 * i], out data.Pressing[(2 * i) + 1]);
    }

    private void Fill(out Vector4 place, out Vector4 floor)
    {
        var (middle, ahead, up, half) = (Underside, Node.Forward, Node.Up, (Box.Size / 2) + new Vector3(Around));
        var along = Vector2.Normalize(new(ahead.X, ahead.Z)) / half.Z;
        place = new(middle.X, middle.Z, along.X, along.Y);
        // One on its side has no slope.
        var steepness = MathF.Max(up.Y, 0.3f);
        floor = new(middle.Y, -up.X / steepness, -up.Z / steepness, half.Z / half.X);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Active.Clear();
}
