/*
 * Builds a model with four levels of detail for each piece of section and each junction. PiecesOf
 * splits a section into runs of steps, and MakePiece joins two cuts across the road at each step
 * with strips. MakeJunction collects a clockwise rim, fills it with Pave and lays the strips
 * beside the road round the corners with AddKerb. Each mesh gets its own GroundSkin, so models can
 * be made in parallel; only the paint is shared between threads.
 */
namespace Quarnby.Content;

/// <summary>The roads as they are drawn: strips of asphalt, paint, kerb and verge along the sections, and fans in the junctions.</summary>
internal sealed class RoadMesh(GroundPaint paint)
{
    /// <summary>
    /// KerbPoints needs one entry for each level, and SwitchAt one fewer, as it holds the distances
    /// between them.
    /// </summary>
    private const int Levels = 4;
    private const float StepLength = 4;
    private const int StepsInPiece = 16;
    private static readonly float[] SwitchAt = [42, 95, 280];
    private static readonly int[] KerbPoints = [14, 8, 5, 4];

    public static Model[] Make(RoadLayout roads, GroundPaint paint)
    {
        var mesh = new RoadMesh(paint);
        return
        [
            .. roads.Sections.AsParallel().AsOrdered().SelectMany(mesh.PiecesOf),
            .. roads.Crossings.AsParallel().AsOrdered().Select(mesh.JunctionOf),
        ];
    }

    private IEnumerable<Model> PiecesOf(RoadSection section)
    {
        // Rounding makes steps of about 4 metres that fill the section exactly: 131 metres give 33
        // steps of 3.97, in pieces of 16, 16 and 1.
        var steps = Math.Max(1, (int)MathF.Round(section.Length / StepLength));
        for (var first = 0; first < steps; first += StepsInPiece)
        {
            var last = Math.Min(steps, first + StepsInPiece);
            var name = $"{section.Path.Road.Id} {section.FromJunction} {first}";
            yield return new(
                name,
                [.. Enumerable.Range(0, Levels).Select(level => MakePiece(name, section, steps, first, last, level))],
                SwitchAt
            )
            {
                CoversGround = true,
            };
        }
    }

    private Mesh MakePiece(string name, RoadSection section, int steps, int first, int last, int level)
    {
        var skin = new GroundSkin(paint);
        var road = section.Path.Road;
        var beside = RoadProfile.Beside(road.Kind, section.HasFootways, level);
        RoadStrip[] driven = [.. RoadProfile.Lane(road.Kind, level), .. beside[..RoadProfile.DrivenStrips(level)]];
        var verge = beside[RoadProfile.DrivenStrips(level)..];
        // Coarse levels skip cuts by using their own number as the stride.
        var stride = level < RoadProfile.Plain ? 1 : level;
        for (var step = first; step < last; step += stride)
        {
            // Measured from the section's start rather than the piece's, so neighbouring pieces
            // meet in the same cut.
            var from = section.From + (step * section.Length / steps);
            // The Min ends the piece at the same cut on every level: with a stride of 3, the last
            // of 16 steps goes from 15 to 16 only.
            var to = section.From + (Math.Min(last, step + stride) * section.Length / steps);
            foreach (var onRight in (ReadOnlySpan<bool>)[true, false])
            {
                var (near, far) = (new HalfCut(section, from, onRight), new HalfCut(section, to, onRight));
                // The cut halfway decides between drive and verge for the whole step, so that both
                // its ends carry the same strips.
                var between = new HalfCut(section, (from + to) / 2, onRight);
                foreach (var strip in driven)
                    AddStrip(skin, near, far, strip);
                foreach (
                    var strip in level <= RoadProfile.Plain && between.DriveTo is { } place ? DriveStrips(place, between.Verge) : verge
                )
                    AddStrip(skin, near, far, strip);
            }
            if (level < RoadProfile.Plain)
                AddMiddle(skin, new(section, from, true), new(section, to, true), IsPainted(road, step));
        }
        return skin.ToMesh(name);
    }

    /// <summary>Paving in strips narrow enough to follow the slope. The last one ends at the plot.</summary>
    private static IEnumerable<RoadStrip> DriveStrips(Place place, float length)
    {
        const float width = 1.5f;
        var paving = PlotMesh.PavingOf(place);
        // Starts slightly inside the road's edge and runs one width past the length, since the
        // verge at either end may be longer than halfway. HalfCut.DistanceOf holds each line back
        // at the plot: a length of 2 gives three strips up to 4.4, and what lies beyond the plot
        // shrinks to nothing.
        for (var at = -0.1f; at < length + width; at += width)
            yield return RoadProfile.Strip(RoadAnchor.Edge, at, at + width, paving, paving);
    }

    private static void AddStrip(GroundSkin skin, in HalfCut near, in HalfCut far, RoadStrip strip)
    {
        var (a, b) = (Corner(skin, near, strip.Inner), Corner(skin, far, strip.Inner));
        var (c, d) = (Corner(skin, far, strip.Outer), Corner(skin, near, strip.Outer));
        // On the left, outward points the other way, so the order is reversed to keep the quad
        // facing up.
        if (near.OnRight)
            skin.Quad(a, b, c, d);
        else
            skin.Quad(d, c, b, a);
    }

    /// <summary>Four metres of line, eight metres of gap.</summary>
    private static bool IsPainted(Road road, int step) => road.Kind != RoadKind.Yard && step % 3 == 1;

    private static void AddMiddle(GroundSkin skin, in HalfCut from, in HalfCut to, bool isPainted)
    {
        var asphalt = new Paving(RoadProfile.Asphalt);
        var middle = isPainted ? asphalt.WithLine() : asphalt;
        var (start, end) = (skin.Corner(from.At(0), middle), skin.Corner(to.At(0), middle));
        // Both cuts are right-hand ones, so a negative distance reaches the left side. The line's
        // paving lies on the middle corners alone, with plain asphalt on either side.
        skin.Quad(Beside(from, -1), Beside(to, -1), end, start);
        skin.Quad(start, end, Beside(to, 1), Beside(from, 1));

        int Beside(in HalfCut cut, int side) => skin.Corner(cut.At(side * Paving.LineReach), asphalt);
    }

    /// <summary>
    /// Sunk counts downward, while the skin takes a height above the ground, hence the minus.
    /// </summary>
    private static int Corner(GroundSkin skin, in HalfCut cut, RoadLine line) =>
        skin.Corner(cut.At(cut.DistanceOf(line)), line.Paving, -line.Sunk);

    private Model JunctionOf(Crossing crossing)
    {
        var name = $"junction {crossing.Id}";
        return new(name, [.. Enumerable.Range(0, Levels).Select(level => MakeJunction(name, crossing, level))], SwitchAt)
        {
            CoversGround = true,
        };
    }

    private Mesh MakeJunction(string name, Crossing crossing, int level)
    {
        var skin = new GroundSkin(paint);
        var rim = new List<(Vector3 Place, Color Color)>();
        // Each turn adds one mouth and the bend after it, so the rim closes clockwise without a
        // seam.
        for (var i = 0; i < crossing.Mouths.Length; i++)
        {
            var (mouth, next) = (crossing.Mouths[i], crossing.Mouths[(i + 1) % crossing.Mouths.Length]);
            var lanes = new Border(crossing.LanesAfter(i, KerbPoints[level]), mouth, next);
            var kerb = new Border(crossing.KerbAfter(i, KerbPoints[level]), mouth, next);
            rim.AddRange(RoadProfile.AcrossMouth(mouth.HalfLanes).Select(p => (mouth.EdgeAt(p.Right), p.Color)));
            // The first and last points of the bend lie on the edges of the two mouths, which
            // AcrossMouth covers, so they are left out here.
            for (var k = 1; k < lanes.Length - 1; k++)
                rim.Add((lanes.At(k, RoadProfile.PavedTo), RoadProfile.Asphalt));
            AddKerb(
                skin,
                lanes,
                kerb,
                RoadProfile.Beside(KindBetween(mouth, next), mouth.Section.HasFootways || next.Section.HasFootways, level)
            );
        }
        // Where a road only turns, the plan's junction point lies outside the bend.
        var middle = rim.Aggregate(Vector3.Zero, static (sum, point) => sum + point.Place) / rim.Count;
        // Nearer levels get more rings, as each adds corners that can follow the ground.
        Pave(
            skin,
            middle,
            rim,
            level switch
            {
                0 => 3,
                1 => 2,
                _ => 1,
            }
        );
        if (level < RoadProfile.Plain)
            RoadMarkings.Add(skin, crossing);
        return skin.ToMesh(name);
    }

    private static RoadKind KindBetween(RoadMouth a, RoadMouth b)
    {
        var (one, other) = (a.Section.Path.Road.Kind, b.Section.Path.Road.Kind);
        // Between different kinds town wins, so its kerb goes on round the corner; any other mix,
        // such as Main and Yard, gets the edge of a field road.
        return one == other ? one
            : one == RoadKind.Town || other == RoadKind.Town ? RoadKind.Town
            : RoadKind.Field;
    }

    private static void AddKerb(GroundSkin skin, Border lanes, Border kerb, RoadStrip[] strips)
    {
        // Each strip becomes a ribbon from mouth to mouth: the first point only sets its starting
        // edge, and every later one adds a quad.
        foreach (var (inner, outer) in strips)
        {
            int lastInner = 0,
                lastOuter = 0;
            for (var i = 0; i < kerb.Length; i++)
            {
                var (a, b) = (On(i, inner), On(i, outer));
                if (i > 0)
                    skin.Quad(lastInner, lastOuter, b, a);
                (lastInner, lastOuter) = (a, b);
            }
        }

        // Lines anchored to the lane follow the lanes' bend and the others the kerb's; the two
        // part where a lay-by begins at a mouth.
        int On(int i, RoadLine line) =>
            skin.Corner((line.Anchor == RoadAnchor.Lane ? lanes : kerb).At(i, line.Offset), line.Paving, -line.Sunk);
    }

    /// <summary>Rings from the middle to the rim, so that the asphalt follows the ground.</summary>
    private static void Pave(GroundSkin skin, Vector3 centre, List<(Vector3 Place, Color Color)> rim, int rings)
    {
        // The centre must see the whole rim, and the rim must run clockwise, or triangles would
        // overlap or face down.
        var middle = skin.Corner(centre, RoadProfile.Asphalt);
        var inner = new int[rim.Count];
        Array.Fill(inner, middle);
        for (var ring = 1; ring <= rings; ring++)
        {
            // With three rings the corners lie at a third, two thirds and all of the way out. Only
            // the last ring takes the rim's colours, so paint at the mouths fades into asphalt
            // within one ring.
            var outer = rim.ConvertAll(p =>
                skin.Corner(Vector3.Lerp(centre, p.Place, ring / (float)rings), ring == rings ? p.Color : RoadProfile.Asphalt)
            );
            for (var i = 0; i < rim.Count; i++)
            {
                var next = (i + 1) % rim.Count;
                // The first ring meets in a single corner, where a quad would have two equal ones.
                if (ring == 1)
                    skin.Triangle(middle, outer[i], outer[next]);
                else
                    skin.Quad(inner[i], outer[i], outer[next], inner[next]);
            }
            inner = [.. outer];
        }
    }
}
