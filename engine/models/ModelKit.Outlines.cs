namespace Quarnby.Engine;

// Parts cut along an outline.
public sealed partial class ModelKit
{
    /// <summary>
    /// A plate of any outline without crossings and holes, centred in its thickness. Without a thickness it is a mere face: dark sides
    /// of something thin would be seen as a row of dots.
    /// </summary>
    public void Plate(Finish finish, Facing facing, float thickness, float bevel, params ReadOnlySpan<Vector2> outline)
    {
        var (min, max) = (outline[0], outline[0]);
        foreach (var point in outline)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        if (!Shows(new Vector3(max - min, thickness)))
            return;
        BeginPart(finish, EdgeCrease);
        bevel = BevelOf(bevel, thickness);

        var rim = Outlines.Clockwise(outline);
        var face = bevel > 0 ? Outlines.Inset(rim, bevel) : rim;
        var half = thickness / 2;
        foreach (var (a, b, c) in Outlines.Triangles(face))
        {
            Face(On(facing, face[a], half), On(facing, face[b], half), On(facing, face[c], half));
            if (thickness == 0)
                continue;
            Face(On(facing, face[a], -half), On(facing, face[c], -half), On(facing, face[b], -half));
        }
        for (var i = 0; i < rim.Length && thickness > 0; i++)
        {
            var next = (i + 1) % rim.Length;
            var edge = half - bevel;
            Face(On(facing, rim[i], edge), On(facing, rim[i], -edge), On(facing, rim[next], -edge), On(facing, rim[next], edge));
            if (bevel <= 0)
                continue;
            Face(On(facing, face[i], half), On(facing, rim[i], edge), On(facing, rim[next], edge), On(facing, face[next], half));
            Face(On(facing, face[next], -half), On(facing, rim[next], -edge), On(facing, rim[i], -edge), On(facing, face[i], -half));
        }
    }

    private static Vector3 On(Facing facing, Vector2 p, float depth) =>
        facing switch
        {
            // Each of the three turns the outline the same way round for whoever looks at its face.
            Facing.Front => new(p.X, p.Y, -depth),
            Facing.Side => new(depth, p.Y, p.X),
            _ => new(p.X, depth, p.Y),
        };
}
