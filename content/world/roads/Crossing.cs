namespace Quarnby.Content;

/// <summary>A place where roads meet, with its mouths clockwise by compass.</summary>
public sealed class Crossing(string id, Vector3 centre, RoadMouth[] mouths)
{
    public string Id { get; } = id;
    public Vector3 Centre { get; } = centre;
    public RoadMouth[] Mouths { get; } = mouths;

    /// <summary>The round kerb from the right edge of a mouth, seen outward, to the left edge of the next one.</summary>
    public Vector3[] KerbAfter(int mouth, int points)
    {
        var (from, to) = (Mouths[mouth], Mouths[(mouth + 1) % Mouths.Length]);
        return Bend.Between(from.EdgeAt(from.HalfWidth), -from.Outward, to.EdgeAt(-to.HalfWidth), to.Outward, points);
    }

    /// <summary>The paved area, clockwise.</summary>
    public Vector2[] Outline() =>
        [.. Enumerable.Range(0, Mouths.Length).SelectMany(i => KerbAfter(i, 6)).Select(static p => new Vector2(p.X, p.Z))];
}
