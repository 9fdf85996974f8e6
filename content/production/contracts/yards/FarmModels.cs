using static Quarnby.Content.HarvestModels;

namespace Quarnby.Content;

/// <summary>The farmer's own things.</summary>
internal static class FarmModels
{
    private static readonly Finish Zinc = Finish.Of("#B9C0C2", 0.4f),
        Straw = Finish.Of("#D2B062");

    public static readonly Prop GrainDryer = Make("grain dryer", BuildGrainDryer, Prop.Upright(9.5f, 8, 4.6f)) with { Layer = "Buildings" };
    public static readonly Prop HayWagon = Make("hay wagon", BuildHayWagon, Prop.Upright(2.2f, 2.4f, 4.2f));
    public static readonly Prop Scarecrow = Make("scarecrow", BuildScarecrow);

    private static void BuildGrainDryer(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            using (kit.At(2.7f, 0, 0))
            {
                kit.Lathe(Palette.Concrete, 18, (2.2f, 0), (2.2f, 0.4f), (0, 0.4f));
                kit.Lathe(Zinc, 18, (2, 0.4f), (2, 6.5f), (2.12f, 6.5f), (0.3f, 8), (0, 8));
                foreach (var i in kit.Row(5, new(0, 1.15f, 0)))
                    kit.Cylinder(new(0, 1.3f, 0), new(0, 1.38f, 0), 2.04f, Zinc.Darker(0.8f).Flat, 18, 0);
            }
            kit.Tube(Zinc.Darker(0.85f), 0.14f, 6, new(0, 10.4f, 0), new(2.7f, 8.3f, 0), new(2.7f, 7.9f, 0));
        }
        kit.Block(Vector3.Zero, new(0.7f, 10.2f, 0.7f), Palette.Teal);
        kit.Block(new(0, 10.2f, 0), new(1.2f, 0.9f, 1), Palette.Yellow, 0.1f);
        kit.Tube(Zinc, 0.13f, 6, new(0, 6, 0.3f), new(0, 3.6f, 3.4f), new(0, 3.1f, 3.4f));
        kit.Cylinder(new(2.7f, 0.9f, 1.8f), new(2.7f, 0.9f, 2.8f), 0.55f, Palette.Red);
        kit.Cylinder(new(2.7f, 0.9f, 2.8f), new(2.7f, 0.9f, 2.82f), 0.45f, Palette.DarkSteel.Flat);
    }

    private static void BuildHayWagon(ModelKit kit)
    {
        kit.Box(new(0, 0.9f, 0), new(2.1f, 0.14f, 4.2f), Palette.Wood);
        kit.Beam(new(0, 0.75f, 2), new(0, 0.55f, 3.6f), 0.1f, 0.1f, Palette.DarkSteel);
        foreach (var _ in kit.BothSides())
        {
            foreach (var z in (ReadOnlySpan<float>)[-1.3f, 1.3f])
                kit.Cylinder(new(0.8f, 0.42f, z), new(1.05f, 0.42f, z), 0.42f, Palette.Rubber, 14, 0.05f);
            foreach (var i in kit.Row(4, new(0, 0, 1)))
                kit.Block(new(0.48f, 0.97f, -1.5f), new(0.92f, 0.55f, 0.95f), Straw.Darker(1 - (i % 2 * 0.07f)), 0.07f);
        }
        foreach (var i in kit.Row(3, new(0, 0, 1)))
            kit.Block(new(0, 1.52f, -1.1f), new(1.3f, 0.55f, 0.95f), Straw, 0.07f);
    }

    private static void BuildScarecrow(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(0.08f, 1.8f, 0.08f), Palette.Wood);
        kit.Tapered(new(0, 1.2f, 0), new(0.6f, 0.8f, 0.26f), new(0.7f, 0.8f), Palette.Blue, 0.05f);
        kit.Cylinder(new(-0.65f, 1.5f, 0), new(0.65f, 1.5f, 0), 0.09f, Palette.Blue, 8);
        kit.Cylinder(new(-0.82f, 1.5f, 0), new(0.82f, 1.5f, 0), 0.06f, Straw, 6);
        kit.Ball(new(0, 1.8f, 0), 0.17f, Palette.Cream);
        kit.Lathe(Straw, 10, (0, 1.9f), (0.34f, 1.9f), (0.15f, 1.97f), (0.1f, 2.14f), (0, 2.15f));
    }
}
