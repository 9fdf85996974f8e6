namespace Quarnby.Engine;

// Vehicle bodies and what lies on them.
public sealed partial class ModelKit
{
    /// <summary>Skins a hull; its underside and wheel houses have their own finish.</summary>
    public void Body(Hull hull, Finish finish, Finish underside)
    {
        var sections = hull.Sections(Detail);
        foreach (var _ in BothSides())
        {
            BeginPart(finish, EdgeCrease);
            for (var i = 1; i < sections.Count; i++)
            for (var row = 2; row < sections[i].Length; row++)
                Face(sections[i - 1][row - 1], sections[i - 1][row], sections[i][row], sections[i][row - 1]);
            Face([sections[0][0], .. Reversed(sections[0].AsSpan(1))]);
            Face(sections[^1]);
            BeginPart(underside, EdgeCrease);
            for (var i = 1; i < sections.Count; i++)
                Face(sections[i - 1][0], sections[i - 1][1], sections[i][1], sections[i][0]);
        }
    }

    /// <summary>A thin line on the right side of a hull, following its bends: the gap of a door, a trim.</summary>
    public void SideLine(Hull hull, Finish finish, float width, params ReadOnlySpan<(float Z, float Y)> points)
    {
        const float lift = 0.008f;
        if (!Shows(1, width))
            return;
        BeginPart(finish.Flat, EdgeCrease);
        for (var i = 1; i < points.Length; i++)
        {
            var from = new Vector2(points[i - 1].Z, points[i - 1].Y);
            var to = new Vector2(points[i].Z, points[i].Y);
            var across = Vector2.Normalize(new(to.Y - from.Y, from.X - to.X)) * (width / 2);
            var last = from;
            foreach (var share in hull.BendsBetween(from, to))
            {
                var next = Vector2.Lerp(from, to, share);
                FaceAwayFrom(new(0, next.Y, next.X), On(last - across), On(next - across), On(next + across), On(last + across));
                last = next;
            }
        }

        Vector3 On(Vector2 p) => hull.OnSide(p.X, p.Y, lift);
    }
}
