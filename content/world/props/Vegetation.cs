/*
 * Scatters plants and stones over the map and hands each one to the given PropField. Place first
 * fills the forest and park areas, then walks the whole map for steppe and grass. Both walks lay a
 * square grid and shift each cell's place by dice drawn from its column and row, so the rows don't
 * show. One more dice per cell picks the kind and the heading in Add.
 */
namespace Quarnby.Content;

/// <summary>Lets trees, bushes and stones grow where nobody built.</summary>
internal static class Vegetation
{
    private const float ForestStep = 6,
        SteppeStep = 15;

    public static void Place(PropField field)
    {
        // Parks get twice the step, 12 metres instead of 6, and so about a quarter as many trees
        // for the same ground.
        foreach (var area in WorldMap.Plan.Areas)
            if (area.Kind is "forest" or "park")
                Grow(field, area, area.Kind == "park" ? 2 * ForestStep : ForestStep);
        GrowSteppe(field);
    }

    private static void Grow(PropField field, GroundArea area, float step)
    {
        Vector2 min = area.Outline[0],
            max = area.Outline[0];
        foreach (var point in area.Outline)
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        for (var row = 0; min.Y + (row * step) < max.Y; row++)
        {
            for (var column = 0; min.X + (column * step) < max.X; column++)
            {
                var place = min + (new Vector2(column + Patches.Dice(column, row, 31), row + Patches.Dice(column, row, 32)) * step);
                // The grid covers the box around the area, so places outside the outline must be
                // dropped. IsInWoods lets trees onto the lumber camp's plot even where OpenLand
                // doesn't call it free.
                if (!Outline.Contains(area.Outline, place) || !(OpenLand.IsFree(place, 4) || IsInWoods(place)))
                    continue;
                Add(field, PlantProps.ForestTrees, place, Patches.Dice(column, row, 33));
            }
        }
    }

    private static void GrowSteppe(PropField field)
    {
        var (min, max) = (WorldMap.Plan.AreaMin, WorldMap.Plan.AreaMax);
        for (var row = 0; min.Y + (row * SteppeStep) < max.Y; row++)
        {
            for (var column = 0; min.X + (column * SteppeStep) < max.X; column++)
            {
                var place = min + (new Vector2(column + Patches.Dice(column, row, 41), row + Patches.Dice(column, row, 42)) * SteppeStep);
                var dice = Patches.Dice(column, row, 43);
                if (
                    dice > 0.42f
                    || Land.KindAt(place.X, place.Y) is not (GroundKind.Steppe or GroundKind.Grass)
                    || !OpenLand.IsFree(place, 4)
                )
                    continue;
                // The dice here is at most 0.42, and each branch stretches its own range to nearly
                // 0 to 1 for Add: 0.42 * 2.3 is 0.97, 0.025 * 40 is 1. Outside town, a low dice in
                // the first view falls through to a bush.
                if (Town.Holds(new(place.X, 0, place.Y)))
                    Add(
                        field,
                        dice < 0.1f && OpenLand.IsFree(place, 8) && !IsInFirstView(place) ? [PlantProps.Oak] : PlantProps.GardenTrees,
                        place,
                        dice * 2.3f
                    );
                else if (dice < 0.025f && !IsInFirstView(place))
                    Add(field, [PlantProps.Oak, .. PlantProps.ForestTrees], place, dice * 40);
                else if (dice < 0.25f)
                    Add(field, PlantProps.Bushes, place, dice * 4);
                else
                    Add(field, [PlantProps.Stone], place, dice);
            }
        }
    }

    /// <summary>
    /// Ten turns per unit of dice let plants of one kind face different ways: 0.33 gives 1188
    /// degrees, which is 108. The Min keeps a dice of 1 on the last kind.
    /// </summary>
    private static void Add(PropField field, Prop[] kinds, Vector2 place, float dice) =>
        field.Add(kinds[Math.Min(kinds.Length - 1, (int)(dice * kinds.Length))], Land.RootedIn(place.X, place.Y), dice * 3600 % 360);

    /// <summary>The lumber camp's own plot is a clearing in front and forest behind.</summary>
    private static bool IsInWoods(Vector2 place)
    {
        const float clearing = 45;
        var camp = WorldMap.Plan.PlaceOf("forest");
        // Ahead is half the depth at the plot's front, so the woods begin 45 metres behind it.
        return camp.DistanceTo(place.X, place.Y) == 0 && camp.ToLocal(place.X, place.Y).Ahead < (camp.Depth / 2) - clearing;
    }

    /// <summary>From the first rig new players see town, refinery and port: nothing tall may hide them.</summary>
    public static bool IsInFirstView(Vector2 place)
    {
        var way = place - new Vector2(WorldMap.Plan.PlaceOf("rig_first").Position.X, WorldMap.Plan.PlaceOf("rig_first").Position.Z);
        return way.Length() < 200 && Maths.HeadingOf(new(way.X, 0, way.Y)) is > -90 and < -10;
    }
}
