namespace Quarnby.Content;

/// <summary>A wall as one room has it. In its own axes x runs along it from its middle, and z into the room.</summary>
internal sealed class WallSide(Spot spot, float length, float height, Walls look, WallOpening[] ofPlan)
{
    public Spot Spot => spot;
    public float Length => length;
    public float Height => height;
    public Walls Look => look;

    /// <summary>From left to right.</summary>
    public (WallOpening Opening, float X)[] Openings { get; } =
    [.. from opening in ofPlan let x = opening.Along(spot, length) where x is not null orderby x select (opening, x.Value)];

    /// <summary>What is left of a band along the wall when some openings are cut out of it.</summary>
    public IEnumerable<(float Left, float Right, float Low, float High)> Pieces(float low, float high, Func<WallOpening, bool> cuts)
    {
        var left = -length / 2;
        foreach (var (opening, x) in Openings)
        {
            if (!cuts(opening) || opening.Top <= low || opening.Bottom >= high)
                continue;
            var (from, to) = (x - (opening.Width / 2), x + (opening.Width / 2));
            if (from > left)
                yield return (left, from, low, high);
            if (opening.Bottom > low)
                yield return (from, to, low, opening.Bottom);
            if (opening.Top < high)
                yield return (from, to, opening.Top, high);
            left = to;
        }
        if (left < length / 2)
            yield return (left, length / 2, low, high);
    }

    /// <summary>In the plan's axes. Only doorways let anyone through.</summary>
    public IEnumerable<Bounds> Solids(float low, float high)
    {
        var place = Matrix4x4.CreateFromQuaternion(spot.Rotation) * Matrix4x4.CreateTranslation(spot.Position);
        return Pieces(low, high, static opening => opening.Kind == WallOpeningKind.Doorway)
            .Select(p => new Bounds(new(p.Left, p.Low, -FloorPlan.HalfWall), new(p.Right, p.High, FloorPlan.HalfWall)).Through(place));
    }
}
