/*
 * Holds the baking settings, lamp, signs and shapes that the machine houses share. The builders
 * draw into the ModelKit they are given, from its current origin, so a caller places a whole part
 * by its foot or by a surrounding kit.At. Flywheel is a model of its own, because MachineMotion
 * has to turn it apart from the house.
 */
namespace Quarnby.Content;

/// <summary>What the houses of several machines are made of.</summary>
internal static class MachineParts
{
    public static readonly Baking House = new()
    {
        Reach = 2,
        LongestEdge = 2.5f,
        SwitchAt = [40, 100, 220],
        DropShare = 0.6f,
    };

    /// <summary>
    /// Has to stand above Flywheel: static fields are set in the order they are written, and
    /// Flywheel reads this one.
    /// </summary>
    public static readonly Baking Moving = Baking.Floating with { Reach = 0.2f, Levels = 2 };

    public static readonly Model Flywheel = ModelRecipe.Make("flywheel", BuildFlywheel, Moving);

    public static LampLight Light(Vector3 at) => LampLight.Street with { Position = at, Height = at.Y, Radius = 11, Halo = 0 };

    /// <summary>
    /// The dark panel of NameBoard ends 0.09 before the board's middle, so letters at 0.12 stand
    /// 0.03 clear of it.
    /// </summary>
    public static Sign Name(string key, Vector3 board) => new(key, board + new Vector3(0, 0, 0.12f), 6.4f, 1);

    public static void NameBoard(ModelKit kit, Vector3 middle, Finish rim)
    {
        kit.Box(middle, new(7.2f, 1.45f, 0.14f), rim, 0.03f);
        kit.Box(middle + new Vector3(0, 0, 0.07f), new(6.9f, 1.2f, 0.04f), Finish.Of("#27303A").Flat, 0);
    }

    /// <summary>Its shaft points forward.</summary>
    public static void Motor(ModelKit kit, Vector3 foot, Finish finish)
    {
        kit.Block(foot, new(0.8f, 0.25f, 1), Palette.DarkSteel);
        // The body's radius of 0.33 below 0.58 leaves 0.25, the height of the base, so the body
        // just rests on it.
        var axle = foot + new Vector3(0, 0.58f, 0);
        kit.Cylinder(axle - (0.5f * Vector3.UnitZ), axle + (0.45f * Vector3.UnitZ), 0.33f, finish, 12, 0.05f);
        foreach (var _ in kit.Row(4, new(0, 0, 0.18f)))
            kit.Cylinder(axle - (0.32f * Vector3.UnitZ), axle - (0.27f * Vector3.UnitZ), 0.37f, finish.Darker(0.8f), 12, 0);
        kit.Cylinder(axle, axle + (0.7f * Vector3.UnitZ), 0.1f, Palette.Steel, 8, 0);
    }

    /// <summary>Poured out, with lumps around its foot.</summary>
    public static void Heap(ModelKit kit, Vector3 foot, float radius, Finish finish, float lumps = 0)
    {
        using var at = kit.At(foot);
        var height = radius * 0.62f;
        kit.Lathe(finish, 11, (radius, 0), (radius * 0.72f, height * 0.33f), (radius * 0.2f, height * 0.92f), (0, height));
        if (lumps <= 0)
            return;
        foreach (var i in kit.Round(14))
        {
            // Runs from 0.35 to 0.95 in mixed order: i = 1 gives 0.85, i = 2 gives 0.65. The lump
            // then lies on the straight line from peak to foot, just inside the bulging heap, and
            // so looks half sunk.
            var share = 0.35f + (i * 5 % 7 * 0.1f);
            kit.Rock(
                new(0, height * (1 - share), radius * share),
                new(lumps * (0.7f + (i % 3 * 0.25f))),
                finish.Darker(0.85f + (i % 4 * 0.09f)),
                i
            );
        }
    }

    /// <summary>Packs on a pallet, two by two.</summary>
    public static void Stack(ModelKit kit, Vector3 foot, int layers, float layer, Finish finish)
    {
        kit.Block(foot, new(1.5f, 0.14f, 1.2f), Palette.Wood.Darker(0.75f), 0);
        foreach (var row in kit.Row(layers, new(0, layer, 0)))
        foreach (var i in kit.Row(3, new(0.47f, 0, 0)))
            kit.Block(
                foot + new Vector3(-0.47f, 0.14f, 0),
                new(0.43f, layer - 0.025f, 1.1f),
                finish.Darker(1 - ((row + i) % 3 * 0.06f)),
                0.015f
            );
    }

    private static void BuildFlywheel(ModelKit kit)
    {
        // The lathe works about the upright axis, but MachineMotion turns parts about Z. This
        // pitch lays the wheel's axis forward; without it the wheel would tumble.
        using var upright = kit.At(0, 0, 0, pitch: 90);
        kit.Lathe(Palette.Red, 20, (0.62f, -0.08f), (0.8f, -0.08f), (0.8f, 0.08f), (0.62f, 0.08f), (0.62f, -0.08f));
        kit.Cylinder(new(0, -0.12f, 0), new(0, 0.12f, 0), 0.16f, Palette.Steel, 10);
        foreach (var _ in kit.Round(5))
            kit.Box(new(0, 0, 0.38f), new(0.11f, 0.08f, 0.54f), Palette.Red.Darker(0.85f), 0.01f);
    }
}
