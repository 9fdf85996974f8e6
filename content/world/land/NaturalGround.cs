namespace Quarnby.Content;

/// <summary>The land before anybody built on it: coast, hills and sea floor.</summary>
internal sealed class NaturalGround
{
    private const float DeepestSea = 9;
    private const float HarbourDepth = 6;

    private readonly WorldMap _map;
    private readonly Vector2[] _land;
    private readonly Vector2[] _shore;
    private readonly Vector2[][] _islands;

    public NaturalGround(WorldMap map)
    {
        _map = map;
        // The outline closes along the southern edge of the map, which is no shore.
        _shore = Round(map.Coast[..^2]);
        _land = [.. _shore, .. map.Coast[^2..]];
        _islands = [.. map.Islands.Select(i => Round([.. i.Outline, i.Outline[0]]))];
    }

    /// <summary>Of the mainland and of each island.</summary>
    public Vector2[][] Outlines => [_land, .. _islands];

    /// <summary>Metres to the shore, negative in the sea.</summary>
    public float InlandAt(Vector2 p)
    {
        var inland = Outline.DistanceToLine(_shore, p);
        if (Outline.Contains(_land, p))
            return MathF.Min(inland, InlandOfEnd(p));
        foreach (var island in _islands)
        {
            var fromIsland = Outline.DistanceToLine(island, p, isClosed: true);
            if (Outline.Contains(island, p))
                return fromIsland;
            inland = MathF.Min(inland, fromIsland);
        }
        return -inland;
    }

    public float HeightAt(Vector2 p, float inland)
    {
        if (inland < 0)
            return MathF.Max(0.12f * inland, -DeepestSea);
        for (var i = 0; i < _islands.Length; i++)
            if (Outline.Contains(_islands[i], p))
                return (0.5f * Rise(inland / 5)) + (_map.Islands[i].Top * Rise(inland / 26));

        // The plains rise towards the middle of the land, and a beach begins at the water, not above it.
        return (0.4f * Rise(inland / 5))
            + (5.6f * Rise(inland / 130))
            + (0.011f * MathF.Max(MathF.Min(inland, FromEnds(p)) - 130, 0))
            + (HillsAt(p) * MathF.Min(inland / 60, 1));
    }

    /// <summary>Ships lie at the quay, so the sea is deep there at once.</summary>
    public bool IsHarbourBasin(Vector2 p) =>
        p.Y > _map.PortMax.Y && p.Y < _map.PortMax.Y + 60 && p.X > _map.PortMin.X - 10 && p.X < _map.PortMax.X + 10;

    public static float BasinFloor => -HarbourDepth;

    /// <summary>The hills reach the end of the map. What is level there would be cut off, so it has a shore of its own before it.</summary>
    private float InlandOfEnd(Vector2 p)
    {
        const float water = 35,
            plain = 130;
        var away = FromEnds(p) - water;
        return away > plain ? float.MaxValue : away + (water * Rise(away / plain)) + (400 * Rise(HillsAt(p) / 15));
    }

    private float FromEnds(Vector2 p) => MathF.Min(MathF.Min(p.X - _map.Corner.X, _map.Corner.X + _map.Edge - p.X), p.Y - _map.Corner.Y);

    private float HillsAt(Vector2 p)
    {
        var height = 0f;
        foreach (var hill in _map.Hills)
        {
            var fromRidge = Outline.DistanceToLine(hill.Ridge, p);
            if (fromRidge < hill.Radius)
                height += hill.Height * Peaks(hill, p) * Rise(1 - (fromRidge / hill.Radius));
        }
        return height;
    }

    /// <summary>A long range has summits and saddles.</summary>
    private static float Peaks(Hill hill, Vector2 p) =>
        hill.Ridge.Length <= 2 ? 1 : 0.55f + (0.9f * Patches.At(p.X, p.Y, 150, 11)) + (0.25f * Patches.At(p.X, p.Y, 60, 12));

    private static float Rise(float t)
    {
        t = Maths.Clamp01(t);
        return t * t * (3 - (2 * t));
    }

    /// <summary>Bends the outline softly, except at the harbour's walls.</summary>
    private Vector2[] Round(Vector2[] line)
    {
        const int parts = 4;
        var round = new List<Vector2> { line[0] };
        for (var i = 0; i < line.Length - 1; i++)
        {
            Vector2 b = line[i],
                c = line[i + 1];
            if (IsWall(b) || IsWall(c))
            {
                round.Add(c);
                continue;
            }
            var a = i > 0 ? line[i - 1] : b;
            var d = i + 2 < line.Length ? line[i + 2] : c;
            for (var part = 1; part <= parts; part++)
            {
                var t = part / (float)parts;
                round.Add(
                    0.5f * ((2 * b) + ((c - a) * t) + (((2 * a) - (5 * b) + (4 * c) - d) * t * t) + (((3 * (b - c)) + d - a) * t * t * t))
                );
            }
        }
        return [.. round];
    }

    private bool IsWall(Vector2 p) => p.Y == _map.PortMax.Y && p.X >= _map.PortMin.X && p.X <= _map.PortMax.X;
}
