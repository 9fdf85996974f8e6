namespace Quarnby.Content;

/// <summary>What stands beside the roads. Fronts look at the road.</summary>
internal static class StreetProps
{
    private static readonly Bounds Post = Prop.Upright(0.24f, 3, 0.24f);

    public static readonly Prop Lamp = LampOf("street lamp", 7);
    public static readonly Prop YardLamp = LampOf("yard lamp", 9);

    public static readonly Prop PowerPole = new(ModelRecipe.Make("power pole", static kit =>
    {
        kit.Cylinder(new(0, -0.5f, 0), new(0, 8.6f, 0), 0.14f, Palette.Wood, 8, 0, 0.1f);
        kit.Box(new(0, 8, 0), new(2, 0.14f, 0.14f), Palette.Wood);
    }), Post);

    public static readonly Prop Bench = new(ModelRecipe.Make("bench", static kit =>
    {
        kit.Box(new(0, 0.45f, 0), new(1.7f, 0.06f, 0.45f), Palette.Wood);
        kit.Box(new(0, 0.75f, -0.24f), new(1.7f, 0.35f, 0.05f), Palette.Wood);
        foreach (var _ in kit.BothSides()) kit.Block(new(0.7f, 0, 0), new(0.06f, 0.44f, 0.42f), Palette.DarkSteel);
    }), Prop.Upright(1.7f, 0.8f, 0.5f)) { Layer = "PropsSmall" };

    public static readonly Prop Bin = new(ModelRecipe.Make("bin", static kit =>
        kit.Cylinder(Vector3.Zero, new(0, 0.85f, 0), 0.24f, Palette.DarkSteel, 12)), Prop.Upright(0.46f, 0.85f, 0.46f)) { Layer = "PropsSmall" };

    public static readonly Prop BusStop = new(ModelRecipe.Make("bus stop", static kit =>
    {
        kit.Box(new(0, 2.5f, 0), new(4, 0.12f, 1.7f), Palette.Teal);
        kit.Box(new(0, 1.25f, -0.8f), new(3.9f, 2, 0.06f), Palette.Glass);
        foreach (var _ in kit.BothSides()) kit.Block(new(1.9f, 0, -0.75f), new(0.1f, 2.5f, 0.1f), Palette.DarkSteel);
        kit.Box(new(0, 0.45f, -0.5f), new(2.6f, 0.06f, 0.4f), Palette.Wood);
    }), Prop.Standing(0, -0.6f, 4, 2.5f, 0.5f));

    public static readonly Prop DirectionSign = new(ModelRecipe.Make("direction sign", static kit =>
    {
        foreach (var _ in kit.BothSides()) kit.Cylinder(new(0.8f, -0.3f, 0), new(0.8f, 3.2f, 0), 0.05f, Palette.Steel, 8);
        kit.Box(new(0, 2.6f, 0.07f), new(2.4f, 1.2f, 0.05f), Palette.Blue);
    }), Prop.Upright(1.8f, 3, 0.14f));

    /// <summary>Four metres of rail.</summary>
    public static readonly Prop GuardRail = new(ModelRecipe.Make("guard rail", static kit =>
    {
        kit.Box(new(0, 0.62f, 0), new(4.02f, 0.3f, 0.06f), Palette.Steel, 0.02f);
        kit.Block(new(0, -0.3f, -0.08f), new(0.1f, 1.05f, 0.1f), Palette.Steel);
    }), Prop.Upright(4, 0.8f, 0.12f));

    private static Prop LampOf(string name, float height) => new(ModelRecipe.Make(name, kit =>
    {
        kit.Cylinder(new(0, -0.3f, 0), new(0, 0.5f, 0), 0.13f, Palette.DarkSteel, 8);
        kit.Tube(Palette.DarkSteel, 0.085f, 6, new(0, 0.4f, 0), new(0, height - 0.6f, 0), new(0, height - 0.1f, 0.4f), new(0, height, 1.6f));
        kit.Box(new(0, height - 0.02f, 1.7f), new(0.3f, 0.12f, 0.7f), Palette.DarkSteel);
        kit.Box(new(0, height - 0.1f, 1.7f), new(0.22f, 0.05f, 0.55f), Finish.Of("#FFE2A8") with { Glow = 1 });
    }, new() { DropShare = 0.4f }), Post) { Light = LampLight.Street with { Position = new(0, height - 0.15f, 1.7f), Height = height } };
}
