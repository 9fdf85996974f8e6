namespace Quarnby.Content;

/// <summary>A place where roads meet, with its mouths clockwise by compass.</summary>
public sealed class Crossing(string id, Vector3 centre, RoadMouth[] mouths)
{
    public string Id { get; } = id;
    public Vector3 Centre { get; } = centre;
    public RoadMouth[] Mouths { get; } = mouths;

    /// <summary>The round kerb from the right edge of a mouth, seen outward, to the left edge of the next one.</summary>
    public Vector3[] KerbAfter(int mouth, int points) => Round(mouth, Mouths[mouth].RightWidth, Next(mouth).LeftWidth, points);

    /// <summary>The edge of the lanes there, which is the kerb too unless a lay-by begins at a mouth.</summary>
    public Vector3[] LanesAfter(int mouth, int points) => Round(mouth, Mouths[mouth].HalfLanes, Next(mouth).HalfLanes, points);

    /// <summary>The paved area, clockwise.</summary>
    public Vector2[] Outline() =>
        [.. Enumerable.Range(0, Mouths.Length).SelectMany(i => KerbAfter(i, 6)).Select(static p => new Vector2(p.X, p.Z))];

    private RoadMouth Next(int mouth) => Mouths[(mouth + 1) % Mouths.Length];

    private Vector3[] Round(int mouth, float right, float left, int points)
    {
        var (from, to) = (Mouths[mouth], Next(mouth));
        var (cos, sin) = (-Vector3.Dot(from.Outward, to.Outward), -Vector3.Cross(from.Outward, to.Outward).Y);
        // A lay-by goes on straight until its corner is as round as the lanes'.
        var straight = MathF.Max(0, sin / (1 + cos));
        var (start, end) = (from.EdgeAt(right), to.EdgeAt(-left));
        var round = Bend.Between(
            start - (from.Outward * ((right - from.HalfLanes) * straight)),
            -from.Outward,
            end - (to.Outward * ((left - to.HalfLanes) * straight)),
            to.Outward,
            points
        );
        (round[0], round[^1]) = (start, end);
        return round;
    }
}
