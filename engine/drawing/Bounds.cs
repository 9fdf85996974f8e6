/*
 * Holds a box by its lowest and highest corners; each operation returns a new box. To gather one,
 * start from None and fold in points or boxes by With. Only Through checks for an empty box, so
 * ask IsEmpty before using Centre or Size.
 */
namespace Quarnby.Engine;

/// <summary>A box along the axes.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>
    /// Turned inside out, so the first With replaces both corners: the smaller of infinity and 2 is
    /// 2.
    /// </summary>
    public static readonly Bounds None = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;
    public bool IsEmpty => Min.X > Max.X;

    public static Bounds Around(Vector3 centre, Vector3 size) => new(centre - (size / 2), centre + (size / 2));

    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public Bounds Grown(float by) => new(Min - new Vector3(by), Max + new Vector3(by));

    public bool Contains(Vector3 p) => p.X >= Min.X && p.Y >= Min.Y && p.Z >= Min.Z && p.X <= Max.X && p.Y <= Max.Y && p.Z <= Max.Z;

    /// <summary>
    /// Touching counts: 0 to 1 overlaps 1 to 2.
    /// </summary>
    public bool Overlaps(Bounds o) =>
        Min.X <= o.Max.X && Max.X >= o.Min.X && Min.Y <= o.Max.Y && Max.Y >= o.Min.Y && Min.Z <= o.Max.Z && Max.Z >= o.Min.Z;

    public Vector3 Nearest(Vector3 p) => Vector3.Clamp(p, Min, Max);

    /// <summary>The box around this box after a move and turn.</summary>
    public Bounds Through(in Matrix4x4 m)
    {
        // Infinite corners would turn into NaN below.
        if (IsEmpty)
            return this;
        var centre = Vector3.Transform(Centre, m);
        var half = Size / 2;
        // The rows show where each axis goes; their absolute values add up to the furthest corner.
        // Half sizes (2, 1, 0.5), turned 90 degrees about y, give (0.5, 1, 2).
        var reach =
            (Vector3.Abs(new(m.M11, m.M12, m.M13)) * half.X)
            + (Vector3.Abs(new(m.M21, m.M22, m.M23)) * half.Y)
            + (Vector3.Abs(new(m.M31, m.M32, m.M33)) * half.Z);
        return new(centre - reach, centre + reach);
    }
}
