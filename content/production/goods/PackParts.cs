namespace Quarnby.Content;

/// <summary>What many packs are made of. None is larger than 0.7 by 0.5 by 0.5 m.</summary>
internal static class PackParts
{
    public const float Length = 0.7f;

    public static readonly Finish Paper = Finish.Of("#F2EBD8").Flat;

    /// <summary>Upright and tied at the neck, with a band around it.</summary>
    public static void Sack(ModelKit kit, Finish cloth, Finish band, bool isOpen = false)
    {
        if (isOpen)
            kit.Lathe(
                cloth,
                12,
                (0, 0),
                (0.19f, 0),
                (0.24f, 0.08f),
                (0.235f, 0.28f),
                (0.2f, 0.35f),
                (0.24f, 0.36f),
                (0.23f, 0.41f),
                (0.18f, 0.39f),
                (0, 0.38f)
            );
        else
            kit.Lathe(
                cloth,
                12,
                (0, 0),
                (0.19f, 0),
                (0.24f, 0.08f),
                (0.235f, 0.28f),
                (0.16f, 0.38f),
                (0.05f, 0.43f),
                (0.11f, 0.5f),
                (0, 0.47f)
            );
        kit.Cylinder(new(0, 0.12f, 0), new(0, 0.25f, 0), 0.243f, band.Flat, 12, 0);
        if (!isOpen)
            kit.Cylinder(new(0, 0.415f, 0), new(0, 0.44f, 0), 0.07f, Palette.Wood.Darker(0.6f), 8, 0);
    }

    /// <summary>A handful of something, over a round opening.</summary>
    public static void Lumps(ModelKit kit, float height, float radius, float size, Finish finish)
    {
        kit.Rock(new(0, height + (size / 2), 0), new(size), finish, 9);
        foreach (var i in kit.Round(7))
            kit.Rock(new(0, height, radius), new(size * (0.85f + (i % 3 * 0.12f))), finish.Darker(0.9f + (i % 2 * 0.25f)), i);
    }

    /// <summary>Low and open, so that one sees what stands in it.</summary>
    public static void Tray(ModelKit kit, float height, Finish finish)
    {
        kit.Block(default, new(0.58f, height - 0.05f, 0.42f), finish.Darker(0.6f), 0);
        foreach (var side in (float[])[-1, 1])
        {
            kit.Block(new(0, 0, side * 0.22f), new(0.64f, height, 0.03f), finish, 0.006f);
            kit.Block(new(side * 0.305f, 0, 0), new(0.03f, height, 0.44f), finish.Darker(0.9f), 0.006f);
        }
    }

    public static void Straps(ModelKit kit, float height, float depth, Finish? finish = null)
    {
        foreach (var _ in kit.BothSides())
            kit.Block(new(0.2f, 0, 0), new(0.03f, height + 0.005f, depth + 0.01f), finish ?? Palette.DarkSteel, 0);
    }

    /// <summary>A lying ring of round stuff.</summary>
    public static void Ring(ModelKit kit, float y, float radius, float thickness, Finish finish)
    {
        var slant = thickness * 0.7f;
        kit.Lathe(
            finish,
            16,
            (radius - slant, y - slant),
            (radius + slant, y - slant),
            (radius + thickness, y),
            (radius + slant, y + slant),
            (radius - slant, y + slant),
            (radius - thickness, y),
            (radius - slant, y - slant)
        );
    }

    /// <summary>It faces forward.</summary>
    public static void Gear(ModelKit kit, Vector3 axle, float radius, int teeth, Finish finish)
    {
        using var upright = kit.At(axle.X, axle.Y, axle.Z, pitch: 90);
        kit.Cylinder(new(0, -0.025f, 0), new(0, 0.025f, 0), radius, finish, 14, 0);
        kit.Cylinder(new(0, -0.028f, 0), new(0, 0.028f, 0), radius * 0.35f, Palette.DarkSteel.Flat, 10, 0);
        foreach (var _ in kit.Round(teeth))
            kit.Box(new(0, 0, radius + 0.012f), new(0.04f, 0.05f, 0.05f), finish, 0);
    }

    /// <summary>On a front that is so far ahead.</summary>
    public static void Cross(ModelKit kit, float y, float ahead, float size, Finish finish)
    {
        kit.Box(new(0, y, ahead), new(size, size / 3, 0.008f), finish.Flat, 0);
        kit.Box(new(0, y, ahead), new(size / 3, size, 0.008f), finish.Flat, 0);
    }

    public static void Pallet(ModelKit kit) => kit.Block(default, new(0.66f, 0.05f, 0.46f), Palette.Wood.Darker(0.8f), 0.005f);
}
