using static Quarnby.BilliardShapes;

namespace Quarnby;

/// <summary>A strip of ticks that is dragged sideways, like the edge of a thumb wheel, to aim finely.</summary>
public sealed class BilliardFineTuneWheel : OneFingerControl
{
    public Rectangle ticksRoot = null!;
    public float degreesPerUnit = 0.02f;
    public float tickSpacing = 18;
    public int ticksPerPattern = 5;

    private float _offset;

    /// <summary>Radians; a drag to the right lowers the angle.</summary>
    public Signal<float> OnAngleDelta { get; } = new();

    public float Period => tickSpacing * Math.Max(ticksPerPattern, 1);

    public static BilliardFineTuneWheel Build(Node parent, int tickCount)
    {
        var strip = PartyUiBuild.CreateImage("FineTuneWheel", parent, new(0, 0, 0, 0.55f), raycast: true).Node;
        strip.Add<Mask>(static mask => mask.ShowsImage = true);
        var ticks = PartyUiBuild.CreateRect("Ticks", strip).Spanning(0, 0, 1, 1);
        Shape("Marker", strip, PartyUiBuild.Gold).Spanning(0.5f, 0.05f, 0.5f, 0.95f).Rect.ExtraSize = new(4, 0);
        var wheel = strip.Add<BilliardFineTuneWheel>(w => w.ticksRoot = ticks);
        wheel.AddTicksUpTo(tickCount);
        return wheel;
    }

    // Scrolled by a whole period, the ticks must still reach the right edge.
    protected override void Activated() => AddTicksUpTo((int)MathF.Ceiling((Node.Rect.Width + Period) / tickSpacing) + 1);

    protected override void Moved(PointerEvent pointer)
    {
        var units = Node.Rect.ToLocal(pointer.Position).X - Node.Rect.ToLocal(pointer.Position - pointer.Delta).X;
        if (units == 0)
            return;
        _offset += units;
        ticksRoot.Position = ticksRoot.Position with { X = _offset - (Period * MathF.Floor(_offset / Period)) - Period };
        OnAngleDelta.Raise(-units * degreesPerUnit * Maths.ToRadians);
    }

    private void AddTicksUpTo(int count)
    {
        for (var i = ticksRoot.Node.ChildCount; i < count; i++)
        {
            var tick = Shape("Tick", ticksRoot.Node, Color.White.WithAlpha(i % ticksPerPattern == 0 ? 0.55f : 0.28f))
                .Spanning(0, 0.2f, 0, 0.8f)
                .Rect;
            (tick.ExtraSize, tick.Position) = (new(2, 0), new(i * tickSpacing, 0));
        }
    }
}
