/*
 * Picks camps and herds beside the field roads and fills them with props and people. Find walks
 * the roads and yields middle, heading and number; Spots keeps that list, and both Place and
 * People read it. The number alone decides what stands at a spot, through IsCamp, so tents and the
 * people before them agree without passing anything to each other.
 */
namespace Quarnby.Content;

/// <summary>Where herds graze beside the country roads, so that there is something to see between two places.</summary>
internal static class Pastures
{
    private const float Every = 150;

    private static readonly Color[] Coats = [.. ((string[])["#8A5A38", "#5A3B28", "#C9A272", "#E4DCCB", "#3A3330"]).Select(Color.Hex)];

    /// <summary>
    /// Found at the first use and then kept, so the road plan has to be ready by the time Place or
    /// People is first called.
    /// </summary>
    private static readonly Lazy<(Vector2 Middle, float Heading, int Number)[]> Spots = new(static () => [.. Find()]);

    public static void Place(PropField field)
    {
        // Numbers 0 to 4 give 5 horses, 6 sheep, a camp, 8 horses and 5 sheep.
        foreach (var (middle, heading, number) in Spots.Value)
            if (IsCamp(number))
                Camp(field, middle, heading);
            else
                Herd(field, middle, number % 3 == 0, 5 + (number % 4));
    }

    /// <summary>Two before each tent.</summary>
    public static IEnumerable<Haunt> People()
    {
        foreach (var (middle, heading, number) in Spots.Value)
            if (IsCamp(number))
            {
                var camp = new Place("camp", "", "", "", Land.On(middle.X, middle.Y), heading, 0, 0);
                // Camps have the numbers 2, 5, 8 and so on, so the old man's partner changes from
                // camp to camp: a woman at 2, a girl at 5.
                foreach (
                    var one in Haunts.Pair(camp, Townsfolk.OldMan, number % 2 == 0 ? Townsfolk.Woman : Townsfolk.Girl, -1.4f, 6.6f, 70)
                )
                    yield return one with
                    {
                        Place = Land.On(one.Place.X, one.Place.Z),
                    };
            }
    }

    private static bool IsCamp(int number) => number % 3 == 2;

    private static IEnumerable<(Vector2, float, int)> Find()
    {
        foreach (var road in RoadLayout.Plan.Paths)
        {
            if (road.Road.Kind != RoadKind.Field)
                continue;
            // Starts again on each road and grows only when a spot is found, so refused places
            // leave no gap in the order of kinds.
            var number = 0;
            // On a road of 400 it tries 75 and 225; 375 is too near the end.
            for (var along = Every / 2; along < road.Length - 40; along += Every)
            {
                var dice = Patches.Dice((int)along, (int)road.Length, 85);
                // The dice names the side to try first, and the other is tried only if that one is
                // refused.
                foreach (var onRight in (bool[])[dice > 0.5f, dice <= 0.5f])
                {
                    // At reads only the road and the side, so no field is needed here.
                    var middle = new Roadside(null!, road, onRight).At(along, 24 + (14 * dice));
                    if (
                        !OpenLand.IsFree(middle, 14)
                        || Land.KindAt(middle.X, middle.Y) != GroundKind.Steppe
                        || Vegetation.IsInFirstView(middle)
                    )
                        continue;
                    yield return (middle, Maths.HeadingOf(road.AheadAt(along)) + (onRight ? -90 : 90), number++);
                    break;
                }
            }
        }
    }

    /// <summary>The door looks at the road.</summary>
    private static void Camp(PropField field, Vector2 middle, float heading)
    {
        Put(PastureProps.Yurt, 0, 0, 0);
        Put(HarvestModels.Sawhorse, 4.6f, 1.5f, 30);
        Put(PartyYardModels.FireBarrel, -2.4f, 5.6f, 0);
        Put(PastureProps.WatchfulHorse, 5.6f, 4.4f, 70, Coats[0]);
        Put(PastureProps.Horse, 8.4f, 2, 130, Coats[2]);
        Put(FarmModels.HayWagon, -6.4f, -1, 80);

        void Put(Prop prop, float right, float ahead, float turn, Color? paint = null)
        {
            var at = middle + Flat(Vector3.Transform(new(right, 0, ahead), Maths.Yaw(heading)));
            field.Add(prop, Land.On(at.X, at.Y), heading + turn, paint);
        }
    }

    private static void Herd(PropField field, Vector2 middle, bool ofHorses, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // A spiral: 2.4 radians from one animal to the next, and a root that keeps the spacing
            // even. The eighth sheep stands 6.5 from the middle, the eighth horse 9.8.
            var (angle, away) = (i * 2.4f, 2.4f * MathF.Sqrt(i + 0.4f) * (ofHorses ? 1.5f : 1));
            var at = middle + (new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * away);
            // A refused animal is not replaced, so a herd may be smaller than its count.
            if (!OpenLand.IsFree(at, 4))
                continue;
            var heading = 360 * Patches.Dice((int)middle.X, i, 86);
            if (ofHorses)
                field.Add(
                    i == 1 ? PastureProps.WatchfulHorse : PastureProps.Horse,
                    Land.On(at.X, at.Y),
                    heading,
                    Coats[(i + (int)middle.X) % Coats.Length]
                );
            else
                field.Add(PastureProps.Sheep, Land.On(at.X, at.Y), heading);
        }
    }

    private static Vector2 Flat(Vector3 way) => new(way.X, way.Z);
}
