namespace Quarnby.Content;

/// <summary>Fills the fields of one kind with square patches of what grows there.</summary>
internal static class Crops
{
    public const float Patch = 4;

    public static void Plant(Scene scene, string kind, Model patch)
    {
        var prop = Prop.Leaves(patch);
        PropGroup.Show(
            scene.Add(patch.Name),
            WorldMap.Plan.Areas.Where(area => area.Kind == kind).SelectMany(PatchesOf).Select(place => (prop, place))
        );
    }

    /// <summary>Where one of so many rows of plants stands in its patch.</summary>
    public static Vector3 FootOf(int plant, int rows) =>
        (new Vector3(((plant % rows) + Dice(plant, 0)) / rows, 0, ((plant / rows) + Dice(plant, 1)) / rows) * Patch)
        - new Vector3(Patch / 2, 0, Patch / 2);

    public static float Dice(int plant, int what) => Patches.Dice(plant, what, 66);

    private static IEnumerable<Placement> PatchesOf(GroundArea area)
    {
        var (min, max) = (area.Outline.Aggregate(Vector2.Min), area.Outline.Aggregate(Vector2.Max));
        for (var z = min.Y + (Patch / 2); z < max.Y; z += Patch)
        for (var x = min.X + (Patch / 2); x < max.X; x += Patch)
            if (Outline.Contains(area.Outline, new(x, z)))
                yield return new(
                    Land.On(x, z),
                    30 * (Patches.Dice((int)x, (int)z, 64) - 0.5f),
                    0.9f + (0.2f * Patches.Dice((int)x, (int)z, 65))
                );
    }
}
