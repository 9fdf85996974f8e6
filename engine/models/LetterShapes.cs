using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>Cuts the outlines of a text, holes and all, into pieces with level upper and lower edges.</summary>
internal static class LetterShapes
{
    private const float FontSize = 1000;

    /// <summary>Centred on the origin, y up, a capital 1 high.</summary>
    public static List<Piece> Of(string text)
    {
        var edges = EdgesOf(text);
        var levels = edges.SelectMany(static edge => (float[])[edge.Low.Y, edge.High.Y]).Distinct().Order().ToArray();
        // Between the same two edges, band after band makes one piece.
        var spans = new Dictionary<(Edge Left, Edge Right), (float Bottom, float Top)>();
        foreach (var (bottom, top) in levels.Zip(levels.Skip(1)))
        {
            var crossing = edges.Where(edge => edge.Low.Y <= bottom && edge.High.Y >= top).OrderBy(edge => edge.XAt((bottom + top) / 2));
            var (winding, left) = (0, default(Edge));
            foreach (var edge in crossing)
            {
                if (winding == 0)
                    left = edge;
                winding += edge.Winding;
                if (winding == 0)
                    spans[(left, edge)] = (spans.TryGetValue((left, edge), out var below) ? below.Bottom : bottom, top);
            }
        }
        return [.. spans.Select(static span => new Piece(span.Key.Left, span.Key.Right, span.Value.Bottom, span.Value.Top))];
    }

    private static List<Edge> EdgesOf(string text)
    {
        using var font = new SKFont(Fonts.BoldTypeface, FontSize);
        using var path = font.GetTextPath(text, SKPoint.Empty);
        using var steps = path.CreateIterator(forceClose: true);
        var (middle, unit) = (path.TightBounds.MidX, font.Metrics.CapHeight);
        var edges = new List<Edge>();
        var points = new SKPoint[4];
        for (var verb = steps.Next(points); verb != SKPathVerb.Done; verb = steps.Next(points))
        {
            var p = Array.ConvertAll(points, point => new Vector2((point.X - middle) / unit, (-point.Y / unit) - 0.5f));
            Vector2[] line = verb switch
            {
                SKPathVerb.Line => [p[0], p[1]],
                SKPathVerb.Quad => [p[0], (p[0] + (2 * p[1]) + p[2]) / 4, p[2]],
                SKPathVerb.Cubic => [p[0], (p[0] + (3 * (p[1] + p[2])) + p[3]) / 8, p[3]],
                _ => [],
            };
            foreach (var (from, to) in line.Zip(line.Skip(1)))
                if (from.Y != to.Y)
                    edges.Add(from.Y < to.Y ? new(from, to, 1) : new(to, from, -1));
        }
        return edges;
    }

    public readonly record struct Edge(Vector2 Low, Vector2 High, int Winding)
    {
        public float XAt(float y) => float.Lerp(Low.X, High.X, (y - Low.Y) / (High.Y - Low.Y));
    }

    public readonly record struct Piece(Edge Left, Edge Right, float Bottom, float Top)
    {
        public float Width => MathF.Max(Right.XAt(Bottom) - Left.XAt(Bottom), Right.XAt(Top) - Left.XAt(Top));

        /// <summary>By shares from its lower left corner.</summary>
        public Vector2 At(float across, float up)
        {
            var y = float.Lerp(Bottom, Top, up);
            return new(float.Lerp(Left.XAt(y), Right.XAt(y), across), y);
        }
    }
}
