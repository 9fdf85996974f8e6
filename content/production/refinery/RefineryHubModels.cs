/*
 * Builds the meshes and solid shapes of the hub: tank sections, the cradle that carries them, a
 * dial with its handle, and a reel with a nozzle. A section is modelled about its own middle;
 * RefinerySite lays five in a row at steps of SectionLength and paints them. The cradle is
 * modelled once for the whole row, so both depend on the same length, radius and axis height.
 * HoseExit and Dock are offsets that RefinerySite adds to the place of the reel.
 */
namespace Quarnby.Content;

/// <summary>The hub: a lying tank of five sections, its lever and its hose.</summary>
internal static class RefineryHubModels
{
    public const float SectionLength = 4.2f;

    /// <summary>
    /// HalfLength is half of five sections, 4.2 * 2.5 = 10.5, so the row runs from -10.5 to 10.5.
    /// The factor must follow the number of recipes.
    /// </summary>
    private const float Radius = 2.1f,
        Axis = 3.1f,
        HalfLength = SectionLength * 2.5f;

    /// <summary>From the foot of the reel.</summary>
    public static readonly Vector3 HoseExit = new(0, 1.75f, 0.35f),
        Dock = new(1.05f, 1.15f, 0.55f);

    /// <summary>In the colour of its product.</summary>
    public static readonly Model Section = ModelRecipe.Make("hub section", BuildSection, RefineryYardModels.Equipment, vanishAt: 400);
    public static readonly Model Nozzle = ModelRecipe.Make("hose nozzle", BuildNozzle, Baking.Floating, vanishAt: 70);

    public static readonly Prop Cradle = RefineryYardModels.Of("hub cradle", BuildCradle, Prop.Upright((HalfLength * 2) + 2, 5, 5));
    public static readonly Prop Lever = RefineryYardModels.Of("hub lever", BuildLever, Prop.Upright(1.1f, 1.3f, 0.6f));
    public static readonly Prop Reel = RefineryYardModels.Of("hose reel", BuildReel, Prop.Upright(1.4f, 1.9f, 1.3f));

    private static void BuildSection(ModelKit kit)
    {
        kit.Cylinder(new(-SectionLength / 2, Axis, 0), new(SectionLength / 2, Axis, 0), Radius, Palette.Yellow.Painted(), 22, 0);
        kit.Cylinder(new(0, Axis + Radius - 0.1f, 0), new(0, Axis + Radius + 0.35f, 0), 0.45f, Palette.Steel, 12, 0.04f);
        kit.Tube(Palette.Yellow.Painted(), 0.11f, 8, new(0, 1.9f, 1.6f), new(0, 1.9f, 3.2f), new(0, 0.45f, 3.2f));
        // Pitch 90 turns the wheel's upright axis forward. Its shaft reaches 0.3 back, from 3.5 to
        // 3.2, and so meets the outlet pipe.
        using (kit.At(0, 1.2f, 3.5f, pitch: 90))
            RefineryLineModels.BuildWheel(kit, 0.2f);
    }

    private static void BuildCradle(ModelKit kit)
    {
        kit.Block(new(0, -0.4f, 0.4f), new((HalfLength * 2) + 3, 0.55f, 6.6f), Palette.Concrete, 0.05f);
        // Six bands for five sections: from -10.5 in steps of 4.2 to 10.5, they cover the four
        // joints and both ends.
        foreach (var _ in kit.Row(6, new(SectionLength, 0, 0)))
        {
            kit.Cylinder(new(-HalfLength - 0.14f, Axis, 0), new(-HalfLength + 0.14f, Axis, 0), Radius + 0.06f, Palette.White, 22, 0.02f);
            kit.Tapered(new(-HalfLength, 1, 0), new(0.6f, 1.9f, 4), new(1, 0.85f), Palette.Plinth, 0.04f);
        }
        foreach (var _ in kit.BothSides())
            kit.Ball(new(HalfLength, Axis, 0), new Vector3(1, Radius, Radius), Palette.White, 11);
        // The outlet pipes of the sections end on this one, at height 0.45 and depth 3.2, so those
        // numbers must agree with BuildSection. It ends at x = 10.5 + 4.5 = 15, where HubFunnel
        // stands.
        kit.Cylinder(new(-HalfLength + 1, 0.45f, 3.2f), new(HalfLength + 4.5f, 0.45f, 3.2f), 0.16f, Palette.Steel, 10);
        // These places are counted from the lot but the cradle from HubTank, so Z is shifted: the
        // reel's 8 becomes 8 - (-2) = 10. X is taken as it is, which holds while HubTank.X is 0.
        foreach (var end in (ReadOnlySpan<Vector3>)[RefinerySite.Reel, RefinerySite.Selector, RefinerySite.HubFunnel])
            kit.Tube(
                Palette.Steel,
                0.08f,
                8,
                new(end.X, 0.45f, 3.2f),
                new(end.X, 0.08f, 3.9f),
                new(end.X, 0.08f, end.Z - RefinerySite.HubTank.Z)
            );
    }

    private static void BuildLever(ModelKit kit)
    {
        kit.Block(default, new(1.1f, 1.15f, 0.55f), Palette.Teal, 0.05f);
        kit.Cylinder(new(0, 1.1f, 0.2f), new(0, 1.1f, 0.31f), 0.42f, Palette.Cream, 18);
        // Five marks, as many as there are recipes, 35 degrees apart. A change in the number of
        // lines does not reach this list.
        foreach (var angle in (ReadOnlySpan<float>)[-70, -35, 0, 35, 70])
            using (kit.At(0, 1.1f, 0.315f, roll: angle))
                kit.Box(new(0, 0.32f, 0), new(0.06f, 0.12f, 0.01f), Palette.DarkSteel.Flat, 0);
        kit.Cylinder(new(0, 1.1f, 0.36f), new(0.22f, 1.72f, 0.4f), 0.03f, Palette.Chrome, 8);
        kit.Ball(new(0.22f, 1.72f, 0.4f), 0.08f, Palette.Red);
    }

    private static void BuildReel(ModelKit kit)
    {
        kit.Block(new(0.2f, -0.1f, 0), new(2.2f, 0.22f, 1.5f), Palette.Concrete, 0.03f);
        foreach (var _ in kit.BothSides())
        {
            kit.Cylinder(new(0.45f, 1.2f, 0), new(0.5f, 1.2f, 0), 0.8f, Palette.Red, 20);
            kit.Tapered(new(0.6f, 0.7f, 0), new(0.1f, 1.3f, 1), new(1, 0.2f), Palette.DarkSteel);
        }
        // Seven turns of hose, 0.12 wide at steps of 0.125, fill -0.435 to 0.435 and so just fit
        // between the discs at 0.45.
        foreach (var _ in kit.Row(7, new(0.125f, 0, 0)))
            kit.Cylinder(new(-0.435f, 1.2f, 0), new(-0.315f, 1.2f, 0), 0.64f, Palette.Rubber, 16, 0.04f);
        kit.Block(new(Dock.X, 0.1f, Dock.Z + 0.1f), new(0.14f, Dock.Y - 0.2f, 0.14f), Palette.Yellow);
    }

    private static void BuildNozzle(ModelKit kit)
    {
        kit.Cylinder(default, new(0, 0, 0.32f), 0.08f, Palette.Yellow, 10, 0.02f);
        kit.Tube(Palette.Chrome, 0.04f, 8, new(0, 0, 0.3f), new(0, 0, 0.5f), new(0, -0.16f, 0.62f));
        kit.Tube(Palette.Red, 0.02f, 6, new(0, 0.06f, 0.04f), new(0, 0.18f, 0.08f), new(0, 0.18f, 0.24f), new(0, 0.06f, 0.28f));
    }
}
