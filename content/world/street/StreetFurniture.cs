/*
 * Walks each section of the road plan and sets beside it what its kind calls for, then adds the
 * bus stops once for the whole land. Positions come from BesideRoad, which measures outward from
 * the road's edge and gives the heading back to the road, and IsFree decides whether something may
 * stand there. IsFree knows roads, plots and drives, but not what was placed before, so distances
 * between props rest on the spacing in each method.
 */
namespace Quarnby.Content;

/// <summary>Sets lamps, trees, poles, signs and the rest beside the roads.</summary>
internal static class StreetFurniture
{
    private const float LampFromEdge = 1.2f,
        SignFromEdge = 2.2f,
        PoleFromEdge = 5,
        TreeFromEdge = 2.6f,
        BenchFromEdge = 1.5f;

    public static void Place(PropField field)
    {
        foreach (var section in RoadLayout.Plan.Sections)
        {
            switch (section.Path.Road.Kind)
            {
                case RoadKind.Main:
                    Lamps(field, section, StreetProps.Lamp, 19);
                    Signs(field, section);
                    break;
                case RoadKind.Town:
                    Lamps(field, section, StreetProps.Lamp, 19);
                    TownTrees(field, section);
                    Benches(field, section);
                    break;
                case RoadKind.Yard:
                    Lamps(field, section, StreetProps.YardLamp, 24);
                    break;
                case RoadKind.Field:
                    PowerPoles(field, section);
                    break;
            }
            GuardRails(field, section);
        }
        foreach (var (place, inward) in BusStops())
            field.Add(StreetProps.BusStop, place, inward);
    }

    /// <summary>
    /// Lamps change sides at each step, even after a step that found no room. If the wanted side
    /// has no free spot nearby, the other is searched, and the next step still alternates as if
    /// nothing had happened.
    /// </summary>
    private static void Lamps(PropField field, RoadSection section, Prop lamp, float every)
    {
        var lit = new List<Vector3>();
        var onRight = false;
        for (var along = section.From + 2; along < section.To - 2; along += every)
        {
            onRight = !onRight;
            if ((FreeSpotNear(along, onRight) ?? FreeSpotNear(along, !onRight)) is not { } spot)
                continue;
            field.Add(lamp, spot.Place, spot.Inward);
            lit.Add(spot.Place);
        }

        // Drives and yards take up most of a working road.
        (Vector3 Place, float Inward)? FreeSpotNear(float along, bool onRight)
        {
            // Tries the wanted place first, then 3 m ahead, 3 m back, 6 m ahead and so on up to 15
            // m. As shifted lamps could crowd their neighbours, a spot must also be more than 0.7
            // of the spacing from those already lit in this section: 13.3 m for a spacing of 19.
            for (var step = 0; step <= 15; step += 3)
                foreach (var at in (ReadOnlySpan<float>)[along + step, along - step])
                    if (
                        at > section.From + 1
                        && at < section.To - 1
                        && BesideRoad(section, at, onRight, LampFromEdge) is var spot
                        && IsFree(spot.Place)
                        && lit.TrueForAll(other => Vector3.Distance(other, spot.Place) > every * 0.7f)
                    )
                        return spot;
            return null;
        }
    }

    private static void TownTrees(PropField field, RoadSection section)
    {
        for (var along = section.From + 9; along < section.To - 9; along += 16)
        {
            for (var side = 0; side < 2; side++)
            {
                // Dice has to stay below 1, or the index would run past the last tree.
                var tree = PlantProps.StreetTrees[(int)(Patches.Dice((int)along, side, 21) * PlantProps.StreetTrees.Length)];
                if (!section.HasBayAt(along, side == 0))
                    Beside(field, tree, section, along, side == 0, TreeFromEdge);
            }
        }
    }

    private static void Benches(PropField field, RoadSection section)
    {
        foreach (var (place, inward) in BenchSpots(section))
        {
            field.Add(StreetProps.Bench, place, inward);
            // The bin goes 1.6 m along the bench's own sideways axis, and is set on the land anew
            // because the ground may slope between them.
            var beside = place + Vector3.Transform(new(1.6f, 0, 0), Maths.Yaw(inward));
            field.Add(StreetProps.Bin, Land.On(beside.X, beside.Z), inward);
        }
    }

    /// <summary>Where benches stand beside a town road, looking at it.</summary>
    public static IEnumerable<(Vector3 Place, float Inward)> BenchSpots(RoadSection section)
    {
        for (var along = section.From + 17; along < section.To - 10; along += 60)
        {
            var spot = BesideRoad(section, along, true, BenchFromEdge);
            if (!section.HasBayAt(along, true) && IsFree(spot.Place))
                yield return spot;
        }
    }

    private static void PowerPoles(PropField field, RoadSection section)
    {
        // Poles stand exactly one cable length apart along the road, as the span between two of
        // them is made from a cable of that length.
        const float every = StreetProps.CableLength;
        (Vector3 Foot, float Inward)? last = null;
        for (var along = section.From + 6; along < section.To; along += every)
        {
            var pole = BesideRoad(section, along, true, PoleFromEdge);
            if (!IsFree(pole.Place))
            {
                // Forgetting the last pole leaves a gap in the line: with poles 1 and 3 free and 2
                // blocked, no cable is stretched from 1 to 3 at twice its length.
                last = null;
                continue;
            }
            field.Add(StreetProps.PowerPole, pole.Place, pole.Inward);
            if (last is { } before)
                foreach (var point in StreetProps.CablePoints)
                    field.AddSpan(
                        StreetProps.Cable,
                        every,
                        before.Foot + Vector3.Transform(point, Maths.Yaw(before.Inward)),
                        pole.Place + Vector3.Transform(point, Maths.Yaw(pole.Inward))
                    );
            last = pole;
        }
    }

    private static void Signs(PropField field, RoadSection section)
    {
        const float before = 16;
        // Below 48 m the two boards would stand less than 16 m apart or even pass each other.
        if (section.Length < 3 * before)
            return;
        // Each board stands on the right of those it speaks to. Drivers toward the start have
        // their right on the section's left, so onRight also tells Directions which way they
        // drive.
        Put(section.To - before, true);
        Put(section.From + before, false);

        // Its face looks at those who come, not at the road.
        void Put(float along, bool onRight)
        {
            var (place, inward) = BesideRoad(section, along, onRight, SignFromEdge);
            Sign[] lines = [.. Directions.Before(section, towardEnd: onRight)];
            if (lines.Length == 0 || section.HasBayAt(along, onRight) || !IsFree(place))
                return;
            // Turns the face from the road to the oncoming drivers. On a road heading 0, the right
            // side has an inward heading of 270, and 270 - 90 = 180 looks back at them. The words
            // need the same turn as the board.
            field.Add(StreetProps.DirectionSign, place, inward - 90);
            foreach (var line in lines)
                field.Write(line, place, inward - 90);
        }
    }

    private static void GuardRails(PropField field, RoadSection section)
    {
        const float length = 4,
            drop = 3;
        for (var along = section.From + 2; along < section.To - 2; along += length)
        {
            for (var side = 0; side < 2; side++)
            {
                // Compares the land at the rail with that 9.2 m farther out. From 12 m down to 8 m
                // is a drop of 4 and gets a rail; down to 9.5 m is only 2.5 and gets none.
                var (near, _) = BesideRoad(section, along, side == 0, 0.8f);
                var (far, _) = BesideRoad(section, along, side == 0, 10);
                if (near.Y - far.Y > drop && !section.HasBayAt(along, side == 0))
                    Beside(field, StreetProps.GuardRail, section, along, side == 0, 0.8f);
            }
        }
    }

    public static IEnumerable<(Vector3 Place, float Inward)> BusStops()
    {
        // The share counts along the whole road, junctions included: 0.5 on a road of 800 m means
        // 400 m from its beginning.
        foreach (var (road, share) in WorldMap.Plan.BusStops)
        {
            var path = Array.Find(RoadLayout.Plan.Paths, p => p.Road.Id == road)!;
            var along = share * path.Length;
            // A stop that falls in a junction, or within 4 m of a section's end, belongs to no
            // section here and goes to the one whose middle is nearest.
            var section =
                Array.Find(RoadLayout.Plan.Sections, s => s.Path == path && s.From + 4 <= along && along <= s.To - 4)
                ?? RoadLayout.Plan.Sections.Where(s => s.Path == path).MinBy(s => MathF.Abs(((s.From + s.To) / 2) - along))!;
            // Brings such a stop back to 4 m inside the section. The section must be at least 8 m
            // long, since Math.Clamp throws when its lower bound exceeds the upper.
            var spot = BesideRoad(section, Math.Clamp(along, section.From + 4, section.To - 4), true, 2.2f);
            if (IsFree(spot.Place))
                yield return spot;
        }
    }

    private static void Beside(PropField field, Prop prop, RoadSection section, float along, bool onRight, float fromEdge)
    {
        var (place, inward) = BesideRoad(section, along, onRight, fromEdge);
        if (IsFree(place))
            field.Add(prop, place, inward);
    }

    /// <summary>A point outside the road's edge, and the heading from there to the road.</summary>
    public static (Vector3 Place, float Inward) BesideRoad(RoadSection section, float along, bool onRight, float fromEdge)
    {
        var ahead = section.Path.AheadAt(along);
        var outward = new Vector3(ahead.Z, 0, -ahead.X) * (onRight ? 1 : -1);
        // Counting from the kerb of a lay-by, where there is one, keeps things out of it. With a
        // width of 7, no lay-by and fromEdge 1.2, the place is 4.7 m from the middle.
        var place = section.Path.PointAt(along) + (outward * ((section.Path.Road.Width / 2) + section.BayAt(along, onRight) + fromEdge));
        return (Land.On(place.X, place.Z), Maths.HeadingOf(-outward));
    }

    /// <summary>Nothing stands in a drive or on a plot, which furnish themselves.</summary>
    private static bool IsFree(Vector3 place)
    {
        // Near a junction the edge of one road lies on another.
        if (Land.RoadEdgeAt(place.X, place.Z) < 0)
            return false;
        foreach (var plot in WorldMap.Plan.Places)
        {
            // Spares the finer tests for distant plots. A plot and its drive must therefore lie
            // within 130 m of its position, or the part beyond goes unnoticed.
            if (Vector3.DistanceSquared(plot.Position, place) > 130 * 130)
                continue;
            if (plot.DistanceTo(place.X, place.Z) < 0.3f)
                return false;
            if (plot.Drive is not { } drive)
                continue;
            // In the plot's own axes the drive is an upright rectangle. It is widened by 2 m on
            // both sides and 5 m past its front, so that the way in stays open too.
            var (right, ahead) = plot.ToLocal(place.X, place.Z);
            if (right > drive.Left - 2 && right < drive.Right + 2 && ahead > drive.Rear && ahead < drive.Front + 5)
                return false;
        }
        return true;
    }
}
