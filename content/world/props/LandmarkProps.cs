namespace Quarnby.Content;

/// <summary>What is seen from afar and shows the way.</summary>
internal static class LandmarkProps
{
    private static readonly Baking Tall = new() { Reach = 4, LongestEdge = 6, DropShare = 0.3f, SwitchAt = [60, 160, 420] };

    private static readonly Dictionary<string, Prop> Known = new(StringComparer.Ordinal)
    {
        ["islet_lighthouse"] = Of("lighthouse", new(5, 18, 5), Lighthouse),
        ["cape_lighthouse"] = Of("cape lighthouse", new(5, 18, 5), Lighthouse),
        ["clock_tower"] = Of("clock tower", new(6, 24, 6), ClockTower),
        ["water_tower"] = Of("water tower", new(7, 16, 7), WaterTower),
        ["radio_mast"] = Of("radio mast", new(2, 50, 2), RadioMast),
        ["lab_dome"] = Of("research dome", new(16, 8, 16), static kit => kit.Ball(new(0, 5, 0), new Vector3(9, 9, 9), Palette.White, 9)),
        ["turbine"] = Of("wind wheel", new(2.4f, 40, 2.4f), WindWheel),
    };

    /// <summary>None for what another folder builds.</summary>
    public static Prop? For(Landmark landmark) => Known.GetValueOrDefault(landmark.Id.StartsWith("turbine", StringComparison.Ordinal) ? "turbine" : landmark.Id);

    private static Prop Of(string name, Vector3 solid, Action<ModelKit> build) => new(ModelRecipe.Make(name, build, Tall), Prop.Upright(solid.X, solid.Y, solid.Z)) { Layer = "Buildings" };

    private static void Lighthouse(ModelKit kit)
    {
        for (var i = 0; i < 5; i++)
            kit.Cylinder(new(0, i * 3.4f, 0), new(0, (i + 1) * 3.4f, 0), 2.5f - (i * 0.22f), i % 2 == 0 ? Palette.White : Palette.Red, 20, 0, 2.28f - (i * 0.22f));
        kit.Cylinder(new(0, 17, 0), new(0, 17.3f, 0), 2.1f, Palette.DarkSteel, 20);
        kit.Cylinder(new(0, 17.3f, 0), new(0, 19.2f, 0), 1.1f, Finish.Of("#FFE2A8", 0.8f) with { Glow = 1 }, 14);
        kit.Cylinder(new(0, 19.2f, 0), new(0, 20.6f, 0), 1.4f, Palette.Red, 14, 0, 0.1f);
    }

    private static void ClockTower(ModelKit kit)
    {
        kit.Block(Vector3.Zero, new(6, 24, 6), Finish.Of("#EBDDC0"), 0.1f);
        kit.Block(new(0, 24, 0), new(6.8f, 0.8f, 6.8f), Palette.Plinth, 0.1f);
        kit.Tapered(new(0, 27.4f, 0), new(6, 5.2f, 6), new(0.05f), Finish.Of("#5E6E70"));
        foreach (var _ in kit.Round(4)) kit.Cylinder(new(0, 21, 2.98f), new(0, 21, 3.1f), 1.7f, Palette.White, 20);
    }

    private static void WaterTower(ModelKit kit)
    {
        foreach (var _ in kit.Round(4)) kit.Beam(new(3.2f, 0, 3.2f), new(2.2f, 15, 2.2f), 0.35f, 0.35f, Palette.Steel);
        kit.Cylinder(new(0, 15, 0), new(0, 20, 0), 4, Palette.Teal, 22, 0.2f);
        kit.Cylinder(new(0, 20, 0), new(0, 22, 0), 4.2f, Palette.Teal, 22, 0, 0.3f);
    }

    private static void RadioMast(ModelKit kit)
    {
        for (var i = 0; i < 11; i++) kit.Block(new(0, i * 5, 0), new(1.1f - (i * 0.07f), 5, 1.1f - (i * 0.07f)), i % 2 == 0 ? Palette.Red : Palette.White, 0);
    }

    private static void WindWheel(ModelKit kit)
    {
        kit.Cylinder(Vector3.Zero, new(0, 35, 0), 1.1f, Palette.White, 14, 0, 0.6f);
        kit.Box(new(0, 35.6f, 0.6f), new(1.6f, 1.7f, 4.4f), Palette.White, 0.2f);
        using (kit.At(new(0, 35.6f, 3), Maths.FromAngles(90, 0, 0)))
            foreach (var _ in kit.Round(3)) kit.Tapered(new(0, 0, 6.4f), new(1.1f, 0.25f, 12), new(0.6f, 1), Palette.White, 0.02f);
    }
}
