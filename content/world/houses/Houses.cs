/*
 * Walks through the lots of WorldMap.Plan and adds a building for each to the PropField. Place
 * chooses model and paint from the lot's kind and index, and FootOf finds the height to stand at.
 * That height is needed before HasRoomForYard can judge the ground for a fenced yard, which
 * AddYard then adds with a tree. Forecourts.Furnish gets the same foot for every lot. Lot
 * positions are Vector2, so their Y is z in the world.
 */
namespace Quarnby.Content;

/// <summary>Puts houses on the lots of the plan, each with its own colour.</summary>
internal static class Houses
{
    private static readonly Color[] HousePaints = Colors("#EBDDC0", "#D9B98C", "#A9BDB8", "#E9C99A", "#E3D6BE", "#C9B7A0", "#D8C7B0");
    private static readonly Color[] BlockPaints = Colors("#E3D6BE", "#D9A983", "#A9BDB8", "#E2C27F", "#C98F7A");
    private static readonly Color[] BarnPaints = Colors("#A4493A", "#8B6240", "#9A5B45");

    public static void Place(PropField field)
    {
        var lots = WorldMap.Plan.Lots;
        for (var i = 0; i < lots.Length; i++)
        {
            // A kind that is not listed gets a house model, but no yard, as that asks for exactly
            // "house". The model index is the lot's index, plus one on a roll under 0.3, and wraps
            // round: with four models, lot 7 takes index 3 or 0.
            var (kinds, paints) = lots[i].Kind switch
            {
                "block" => (BlockModels.All, BlockPaints),
                "shop" => (ShopModels.All, HousePaints),
                "barn" => ([BarnModels.Barn], BarnPaints),
                _ => (HouseModels.All, HousePaints),
            };
            // Neighbours differ, whatever the dice say.
            var kind = kinds[(i + (Patches.Dice(i, 0, 11) < 0.3f ? 1 : 0)) % kinds.Length];
            var foot = FootOf(lots[i]);
            // The cast needs a roll of at least 0 and below 1 to stay inside the array: 0.5 of
            // seven paints gives index 3.
            field.Add(kind, foot, lots[i].Heading, paints[(int)(Patches.Dice(i, 0, 12) * paints.Length)]);
            if (lots[i].Kind == "house" && HasRoomForYard(lots[i], foot.Y))
                AddYard(field, i, foot, lots[i].Heading);
            Forecourts.Furnish(field, i, foot);
        }
    }

    private static void AddYard(PropField field, int number, Vector3 foot, float heading)
    {
        field.Add(YardModels.All[number % YardModels.All.Length], foot, heading);
        // The tree stands 1 m to one side of the middle line and about 7 m behind the house,
        // turned with its heading. Land.On takes only x and z, so it grows from the ground there
        // and not from the height of the foot.
        var tree =
            foot
            + Vector3.Transform(
                new(Patches.Dice(number, 0, 13) < 0.5f ? -1 : 1, 0, -7.5f + Patches.Dice(number, 0, 14)),
                Maths.Yaw(heading)
            );
        field.Add(PlantProps.GardenTrees[number % PlantProps.GardenTrees.Length], Land.On(tree.X, tree.Z), number * 67);
    }

    /// <summary>On a slope the higher end of its front decides: no door is buried. Behind, earth may reach up to the windows.</summary>
    private static Vector3 FootOf(HouseLot lot)
    {
        const float doors = 2.5f,
            wall = 4,
            belowWindows = 0.5f;
        // With ground at 10.0 and 10.3 in front and 10.9 and 10.6 behind, the foot is max(10.3,
        // 10.9 - 0.5) = 10.4. Where the ground lies lower, HouseParts.Footing carries the walls
        // down to it.
        var highest = float.MinValue;
        foreach (var right in (ReadOnlySpan<float>)[-doors, doors])
            highest = MathF.Max(highest, MathF.Max(HeightAt(right, wall), HeightAt(right, -wall) - belowWindows));
        return new(lot.Position.X, highest, lot.Position.Y);

        float HeightAt(float right, float ahead) => lot.GroundAt(right, ahead).Y;
    }

    /// <summary>Ground that no road, place or neighbour needs, and that neither falls away from the house nor buries the fence.</summary>
    private static bool HasRoomForYard(HouseLot lot, float foot)
    {
        const float clear = 1.2f,
            highest = 0.8f;
        var (turn, heights) = (Maths.Yaw(lot.Heading), Land.Heights);
        // Bit 0 picks the side and the higher bits the row, so 5 is the right side halfway to the
        // rear. One point that fails rules out the yard.
        for (var corner = 0; corner < 6; corner++)
        {
            var inYard = new Vector3(
                (corner & 1) == 0 ? -YardModels.Width / 2 : YardModels.Width / 2,
                0,
                (corner >> 1) switch
                {
                    0 => YardModels.Front,
                    1 => YardModels.Rear,
                    _ => YardModels.Rear / 2,
                }
            );
            var (x, z) = (lot.Position.X + Vector3.Transform(inYard, turn).X, lot.Position.Y + Vector3.Transform(inYard, turn).Z);
            if (Land.RoadEdgeAt(x, z) < clear || heights.HeightAt(x, z) - foot is < -YardModels.Depth or > highest)
                return false;
            foreach (var place in WorldMap.Plan.Places)
                if (place.DistanceTo(x, z) < clear)
                    return false;
            // Overlap is tested both ways, as a small lot can lie inside the yard without holding
            // one of the yard's points. CornerOf reads two bits only, so 4 and 5 repeat corners 0
            // and 1.
            foreach (var other in WorldMap.Plan.Lots)
                if (other != lot && (IsInYardOf(other, x, z) || IsInYardOf(lot, CornerOf(other, corner))))
                    return false;
        }
        return true;
    }

    private static Vector2 CornerOf(HouseLot lot, int corner) =>
        lot.PointAt((corner & 1) == 0 ? -lot.Width / 2 : lot.Width / 2, (corner & 2) == 0 ? -lot.Depth / 2 : lot.Depth / 2);

    private static bool IsInYardOf(HouseLot lot, Vector2 point) => IsInYardOf(lot, point.X, point.Y);

    private static bool IsInYardOf(HouseLot lot, float x, float z)
    {
        // Turning by the negative heading undoes the lot's own turn, so plain limits will do. A
        // house counts with its whole yard, other kinds with their lot's rectangle, and a point
        // exactly on the edge is outside.
        var local = Vector3.Transform(new(x - lot.Position.X, 0, z - lot.Position.Y), Maths.Yaw(-lot.Heading));
        var isHouse = lot.Kind == "house";
        return MathF.Abs(local.X) < (isHouse ? YardModels.Width : lot.Width) / 2
            && local.Z < (isHouse ? YardModels.Front : lot.Depth / 2)
            && local.Z > (isHouse ? YardModels.Rear : -lot.Depth / 2);
    }

    private static Color[] Colors(params string[] hex) => [.. hex.Select(Color.Hex)];
}
