namespace Quarnby.Content;

/// <summary>Lamps for rooms. Their pools pass through walls: keep them small where another room is near.</summary>
internal static class RoomLamps
{
    private static readonly Finish Brass = Finish.Of("#C9A24B", 0.6f),
        Shade = Finish.Of("#FFDFA6").Flat with { Glow = 0.42f };

    /// <summary>Put at the ceiling's height.</summary>
    public static readonly Prop Ceiling = Furnishing.Hanging("ceiling lamp", BuildCeilingLamp) with { Light = Warm(-0.3f, 4.5f, 0.8f) };

    /// <summary>Put on a table.</summary>
    public static readonly Prop Table = Furnishing.Piece("table lamp", BuildTableLamp) with { Light = Warm(0.38f, 1.9f, 1) };

    /// <param name="height">Of the bulb above the lamp's origin.</param>
    public static LampLight Warm(float height, float radius, float strength) =>
        new()
        {
            Position = new(0, height, 0),
            Light = new Vector3(1.25f, 0.82f, 0.36f) * strength,
            Radius = radius,
        };

    private static void BuildCeilingLamp(ModelKit kit)
    {
        kit.Lathe(Brass, 16, (0, -0.2f), (0.02f, -0.2f), (0.02f, -0.04f), (0.09f, -0.02f), (0.09f, 0));
        kit.Lathe(Shade, 20, (0, -0.36f), (0.14f, -0.34f), (0.26f, -0.27f), (0.31f, -0.19f), (0, -0.19f));
        kit.Lathe(Brass, 20, (0.31f, -0.2f), (0.325f, -0.2f), (0.325f, -0.17f), (0, -0.17f));
        kit.Ball(new(0, -0.37f, 0), 0.025f, Brass);
    }

    public static void BuildTableLamp(ModelKit kit)
    {
        kit.Lathe(Palette.Teal, 14, (0, 0), (0.06f, 0), (0.09f, 0.07f), (0.085f, 0.13f), (0.03f, 0.22f), (0, 0.22f));
        kit.Cylinder(new(0, 0.22f, 0), new(0, 0.3f, 0), 0.012f, Brass, 8, 0);
        kit.Lathe(Shade, 16, (0, 0.29f), (0.17f, 0.28f), (0.11f, 0.5f), (0, 0.49f));
    }
}
