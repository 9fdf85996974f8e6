namespace Quarnby.Content;

/// <summary>The red valves on a well, with the pipe that leads the oil away.</summary>
public static class WellheadModel
{
    // With a footprint, which is a box, the pipe beside it would darken half the slab.
    public static readonly Model Model = ModelRecipe.Make("wellhead", Build, Baking.Floating with { Reach = 0.8f, DropShare = 0.6f });

    private static void Build(ModelKit kit)
    {
        var red = Palette.Red;
        kit.Lathe(
            red,
            14,
            (0, 0),
            (0.2f, 0),
            (0.2f, 0.06f),
            (0.12f, 0.07f),
            (0.12f, 0.36f),
            (0.19f, 0.37f),
            (0.19f, 0.43f),
            (0.12f, 0.44f),
            (0.12f, 0.74f),
            (0.17f, 0.75f),
            (0.17f, 0.8f),
            (0.1f, 0.86f),
            (0.07f, 0.98f),
            (0.05f, 1),
            (0, 1)
        );
        kit.Cylinder(new(-0.3f, 0.56f, 0), new(0.26f, 0.56f, 0), 0.07f, red, 10, 0.01f);
        kit.Cylinder(new(0.26f, 0.56f, 0), new(0.31f, 0.56f, 0), 0.12f, red, 10, 0.01f);
        kit.Tube(Palette.Steel, 0.045f, 8, new(0.3f, 0.56f, 0), new(0.72f, 0.56f, 0), new(0.72f, 0.12f, 0), new(0.72f, 0.12f, 0.7f));
        HandWheel(kit, new(-0.3f, 0.56f, 0));
    }

    private static void HandWheel(ModelKit kit, Vector3 centre)
    {
        using var _ = kit.At(centre.X, centre.Y, centre.Z, roll: 90);
        kit.Cylinder(default, new(0, 0.1f, 0), 0.02f, Palette.Steel, 6, 0);
        kit.Lathe(Palette.DarkSteel, 14, (0.11f, 0.085f), (0.14f, 0.085f), (0.14f, 0.115f), (0.11f, 0.115f), (0.11f, 0.085f));
        foreach (var i in kit.Round(3))
            kit.Box(new(0.06f, 0.1f, 0), new(0.12f, 0.015f, 0.02f), Palette.DarkSteel, 0);
    }
}
