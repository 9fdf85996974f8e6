namespace Quarnby.Engine;

// Cabins that one looks into.
public sealed partial class ModelKit
{
    private readonly List<Opening> _openings = [];

    /// <summary>
    /// A cabin with room for people. Near by its windows are open, for panes of real glass (<see cref="Glass"/>), and its
    /// inside is lined; from afar they are dark panels.
    /// </summary>
    public void Cabin(Hull hull, Finish finish, Finish lining, Finish glass, Panes panes)
    {
        if (Level > 0)
        {
            Body(hull, finish, finish);
            Glass(panes, glass);
            return;
        }
        foreach (var outline in panes.Middle.Concat(panes.Right))
            _openings.Add(new(outline));
        // Of the two skins in one place only the inner casts shade, or each would darken the other.
        Body(hull, finish.Flat, finish.Flat);
        _isInsideOut = true;
        Body(hull, lining, lining);
        _isInsideOut = false;
        _openings.Clear();
    }

    /// <summary>A body with a flat hole, such as the one above the seats.</summary>
    public void Body(Hull hull, Finish finish, Finish underside, params Vector3[] opening)
    {
        if (Level == 0)
            _openings.Add(new(opening));
        Body(hull, finish, underside);
        _openings.Clear();
    }

    public void Glass(Panes panes, Finish finish)
    {
        foreach (var outline in panes.Middle)
            Panel(finish, 0.012f, outline);
        foreach (var _ in BothSides())
        foreach (var outline in panes.Right)
            Panel(finish, 0.012f, outline);
    }

    /// <summary>The inside of a box that is open above.</summary>
    public void Tub(Bounds inside, Finish finish)
    {
        if (!Shows(inside.Size))
            return;
        BeginPart(finish, EdgeCrease);
        var (a, b) = (inside.Min, inside.Max);
        _isInsideOut = true;
        FaceAwayFrom(inside.Centre, a, new(b.X, a.Y, a.Z), new(b.X, a.Y, b.Z), new(a.X, a.Y, b.Z));
        FaceAwayFrom(inside.Centre, a, new(a.X, b.Y, a.Z), new(a.X, b.Y, b.Z), new(a.X, a.Y, b.Z));
        FaceAwayFrom(inside.Centre, b, new(b.X, a.Y, b.Z), new(b.X, a.Y, a.Z), new(b.X, b.Y, a.Z));
        FaceAwayFrom(inside.Centre, a, new(b.X, a.Y, a.Z), new(b.X, b.Y, a.Z), new(a.X, b.Y, a.Z));
        FaceAwayFrom(inside.Centre, b, new(a.X, b.Y, b.Z), new(a.X, a.Y, b.Z), new(b.X, a.Y, b.Z));
        _isInsideOut = false;
    }
}
