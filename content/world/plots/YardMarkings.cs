/*
 * Draws flat markings for paved ground as props without solids or shadows. Make wraps a drawing
 * into such a prop, and the drawings consist of Stroke, which lays thin beams from point to point,
 * and Frame, which closes a rectangle with it. Points are two-dimensional here: their Y is the z
 * of the model. A marking is drawn at height 0, so put it on a plot with Put, which lifts it clear
 * of the paving.
 */
namespace Quarnby.Content;

/// <summary>What paint and wheels leave on paved yards. They lie a hair above it: see <see cref="Put"/>.</summary>
internal static class YardMarkings
{
    public const float BayWidth = 3;
    private const float BayLength = 5.4f;

    private static readonly Finish Rubber = Finish.Of("#47474A", 0).Flat;

    /// <summary>Points the way along +z.</summary>
    public static readonly Prop Arrow = Make(
        "painted arrow",
        static kit =>
        {
            Stroke(kit, Palette.White, 0.22f, new(0, -1.6f), new(0, 0.7f));
            kit.Plate(Paint(Palette.White), Facing.Up, 0.02f, 0, new(-0.6f, 0.5f), new(0, 1.7f), new(0.6f, 0.5f));
        }
    );

    /// <summary>Nobody may park there: 6 × 2.6 m.</summary>
    public static readonly Prop KeepClear = Make(
        "painted hatching",
        static kit =>
        {
            Frame(kit, Palette.Yellow, 0.14f, 6, 2.6f);
            // Gives five slanting lines, from x = -2.6 to 1.8. The last ends at 3, on the frame's
            // right side.
            for (var x = -2.6f; x < 2; x += 1.1f)
                Stroke(kit, Palette.Yellow, 0.14f, new(x, -1.1f), new(x + 1.2f, 1.1f));
        }
    );

    /// <summary>Two black tracks of somebody who was in a hurry, bending to the right.</summary>
    public static readonly Prop SkidMarks = Make(
        "skid marks",
        static kit =>
        {
            foreach (var side in (ReadOnlySpan<float>)[-0.8f, 0.8f])
            {
                // Seven pieces need eight points, hence the array's extra place and the `<=`
                // below.
                const int pieces = 7;
                var points = new Vector2[pieces + 1];
                for (var i = 0; i <= pieces; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * 0.11f);
                    // Both tracks turn about the point (12, -4), with radii of 12.8 and 11.2, so
                    // they stay 1.6 apart. The right one runs from (0.8, -4) to about (4, 3.8).
                    points[i] = new(12 - ((12 - side) * cos), ((12 - side) * sin) - 4);
                }
                Stroke(kit, Rubber, 0.2f, points);
            }
        }
    );

    /// <summary>Side by side along x, open toward +z.</summary>
    public static readonly Prop FourBays = Make(
        "4 parking bays",
        static kit =>
        {
            const int count = 4;
            const float half = count * BayWidth / 2;
            // Four bays need five lines, at x = -6, -3, 0, 3 and 6. The stroke after the loop
            // closes them at the rear.
            foreach (var _ in kit.Row(count + 1, new(BayWidth, 0, 0)))
                Stroke(kit, Palette.White, 0.12f, new(-half, -BayLength / 2), new(-half, BayLength / 2));
            Stroke(kit, Palette.White, 0.12f, new(-half, -BayLength / 2), new(half, -BayLength / 2));
        }
    );

    public static void Put(this Plot plot, Prop marking, float right, float ahead, float turn = 0) =>
        plot.Add(marking, right, ahead, turn, above: 0.035f);

    public static Prop Make(string name, Action<ModelKit> build) =>
        new(ModelRecipe.Make(name, build, Baking.Floating with { Levels = 1, LongestEdge = 12 }, vanishAt: 110))
        {
            Layer = "PropsSmall",
            CastsShadow = false,
        };

    /// <summary>
    /// Width and depth are measured between the middles of the lines, so the paint reaches half a
    /// line farther out. The first corner is given again at the end to close the frame.
    /// </summary>
    public static void Frame(ModelKit kit, Finish paint, float line, float width, float depth)
    {
        var (x, z) = (width / 2, depth / 2);
        Stroke(kit, paint, line, new(-x, -z), new(x, -z), new(x, z), new(-x, z), new(-x, -z));
    }

    /// <summary>
    /// Draws nothing for fewer than two points. Neighbouring points must differ, since a length of
    /// zero has no direction to normalise.
    /// </summary>
    public static void Stroke(ModelKit kit, Finish paint, float width, params ReadOnlySpan<Vector2> points)
    {
        for (var i = 1; i < points.Length; i++)
        {
            Vector3 from = new(points[i - 1].X, 0, points[i - 1].Y),
                to = new(points[i].X, 0, points[i].Y);
            // Makes each piece longer by 0.3 of its width at both ends, so that corners overlap
            // and show no notch: 0.06 for a line of 0.2.
            var over = Vector3.Normalize(to - from) * (width * 0.3f);
            kit.Beam(from - over, to + over, width, 0.02f, Paint(paint), 0);
        }
    }

    private static Finish Paint(Finish color) => (color with { Gloss = 0.05f }).Darker(0.85f).Flat;
}
