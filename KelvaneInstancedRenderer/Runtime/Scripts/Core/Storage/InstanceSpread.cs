namespace Quarnby;

/// <summary>
/// Where the origins of a prototype's instances have been, and their scales by the longest axis. It only ever widens, but not for an
/// instance that was lost to nowhere: that would hide all others.
/// </summary>
public readonly record struct InstanceSpread(Bounds Origins, float LeastScale, float MostScale)
{
    public static readonly InstanceSpread None = new(Bounds.None, float.MaxValue, 0);

    /// <summary>Some may then stand outside the box of their chunk.</summary>
    public bool HaveMoved { get; init; }

    public InstanceSpread WithOrigin(Vector3 origin) =>
        float.IsFinite(origin.X + origin.Y + origin.Z) ? this with { Origins = Origins.With(origin) } : this;

    public InstanceSpread WithScale(Vector3 scale)
    {
        var size = Vector3.Abs(scale);
        var longest = float.MaxNumber(size.X, float.MaxNumber(size.Y, size.Z));
        if (!float.IsFinite(longest))
            return this;
        return this with { LeastScale = MathF.Min(LeastScale, longest), MostScale = MathF.Max(MostScale, longest) };
    }
}
