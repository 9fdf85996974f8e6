namespace Quarnby.Content;

/// <summary>A colour of the ground, how it is laid, and how much is driven there. The ground's shader draws joints and tyre marks.</summary>
internal readonly record struct Paving(Color Color, float Joints = 0, float Driven = 0)
{
    public const float Slabs = 0.5f,
        Flagstones = 1;

    /// <summary>As joints of asphalt: the middle of a painted line, for which the ground beside it has this many metres to 0.</summary>
    private const float Line = 0.2f;
    public const float LineReach = 0.4f;

    public static readonly Paving Concrete = new(Color.Hex("#8F887A"), Slabs),
        Asphalt = new(Color.Hex("#585858")),
        Footway = new(Color.Hex("#958A7A"), Flagstones),
        Kerb = new(Color.Hex("#A59E91"));

    /// <summary>The ground's shader paints it, as a share of each pixel: drawn as a strip it would break into dots far away.</summary>
    public Paving WithLine() => this with { Joints = Line };

    public Surface Surface => new(Gloss: Joints, Glow: 1, Paint: Driven);

    public static implicit operator Paving(Color color) => new(color);
}
