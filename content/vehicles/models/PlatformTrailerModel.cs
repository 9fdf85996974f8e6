namespace Quarnby.Content;

/// <summary>
/// The platform trailer for 24 barrels, 12.4 m long. Its origin lies on the ground below the middle; the tractor couples at +z.
/// </summary>
public static class PlatformTrailerModel
{
    private const float Floor = 1.42f,
        HalfLength = 6.2f,
        HalfWidth = 1.24f;

    private static readonly Finish Paint = Palette.Blue.Painted();

    public static readonly Model Body = ModelRecipe.Make("trailer_plane", Build, new() { Reach = 2, LongestEdge = 2 });

    /// <summary>The pair of legs it stands on while no tractor holds it; the origin is their upper end.</summary>
    public static readonly Model Legs = ModelRecipe.Make("trailer-legs", BuildLegs, Baking.Floating);

    public static readonly Axle[] Axles =
    [
        new(-2.6f, 1.84f, WheelModel.TruckTwin),
        new(-3.8f, 1.84f, WheelModel.TruckTwin),
        new(-5, 1.84f, WheelModel.TruckTwin),
    ];
    public static readonly Vector3 KingPin = new(0, 1.24f, 5.1f),
        LegsAt = new(0, 1.15f, 2.8f);
    public static readonly Bounds[] Solids =
    [
        VehicleParts.Solid(HalfWidth * 2, 1.1f, Floor, -HalfLength, HalfLength),
        VehicleParts.Solid(HalfWidth * 2, Floor, Floor + 1.3f, HalfLength - 0.12f, HalfLength),
    ];
    public static readonly Lamp[] Lamps = TruckFrame.LampsAt(-HalfLength - 0.02f);
    public static readonly Vector3[] CargoPlaces = [.. Places()];

    private static IEnumerable<Vector3> Places()
    {
        for (var row = 0; row < 12; row++)
            foreach (var x in (float[])[-0.6f, 0.6f])
                yield return new(x, Floor, 5.35f - (row * 0.97f));
    }

    private static void Build(ModelKit kit)
    {
        TruckFrame.Build(kit, -HalfLength, 4.4f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.4f, 1.1f, -0.1f), new(0.12f, 0.34f, 12), Palette.DarkSteel, 0.02f);
            kit.Box(new(HalfWidth - 0.04f, Floor - 0.1f, 0), new(0.08f, 0.2f, HalfLength * 2), Paint, 0.02f);
            foreach (var i in kit.Row(12, new(0, 0, 1.05f)))
                kit.Box(new(HalfWidth + 0.012f, Floor - 0.09f, -5.78f), new(0.03f, 0.09f, 0.06f), Palette.Yellow.Flat, 0);
            Guard(kit);
        }
        foreach (var i in kit.Row(8, new(0.292f, 0, 0)))
            kit.Box(
                new(-1.022f, Floor - 0.04f, 0),
                new(0.28f, 0.08f, (HalfLength * 2) - 0.06f),
                Palette.Wood.Darker(0.92f + (i * 5 % 3 * 0.05f)),
                0
            );
        foreach (var i in kit.Row(9, new(0, 0, 1.4f)))
            kit.Box(new(0, Floor - 0.15f, -5.6f), new(2.3f, 0.12f, 0.1f), Palette.DarkSteel, 0);
        kit.Box(new(0, Floor + 0.62f, HalfLength - 0.05f), new(HalfWidth * 2, 1.24f, 0.08f), Paint, 0.025f);
        foreach (var i in kit.Row(5, new(0.55f, 0, 0)))
            kit.Box(new(-1.1f, Floor + 0.62f, HalfLength + 0.01f), new(0.07f, 1.2f, 0.06f), Paint, 0.015f);
        kit.Cylinder(KingPin with { Y = 1.12f }, KingPin, 0.05f, Palette.Steel, 10, 0);
        TruckFrame.Mudguards(kit, -5, -2.6f, 0.6f);
    }

    /// <summary>Keeps cyclists from under the wheels, and holds the spare one.</summary>
    private static void Guard(ModelKit kit)
    {
        foreach (var y in (ReadOnlySpan<float>)[0.6f, 0.85f])
            kit.Box(new(1.14f, y, 0.1f), new(0.05f, 0.12f, 3.6f), Palette.Steel, 0.01f);
        foreach (var i in kit.Row(3, new(0, 0, 1.6f)))
            kit.Box(new(1.1f, 0.92f, -1.5f), new(0.05f, 0.76f, 0.08f), Palette.DarkSteel, 0);
    }

    private static void BuildLegs(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(0.7f, -0.36f, 0), new(0.15f, 0.8f, 0.15f), Palette.Steel, 0.015f);
            kit.Box(new(0.7f, -0.84f, 0), new(0.1f, 0.5f, 0.1f), Palette.Chrome, 0.01f);
            kit.Box(new(0.7f, -1.12f, 0), new(0.3f, 0.05f, 0.3f), Palette.DarkSteel, 0.01f);
            kit.Strut(new(0.7f, -0.6f, 0), new(0.42f, 0, -0.6f), 0.05f, Palette.DarkSteel);
        }
        kit.Box(new(0, -0.5f, 0), new(1.4f, 0.06f, 0.06f), Palette.DarkSteel, 0);
    }
}
