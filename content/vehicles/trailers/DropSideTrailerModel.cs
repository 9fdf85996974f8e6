using static Quarnby.Content.SemiTrailerParts;

namespace Quarnby.Content;

/// <summary>The longest one: 13.4 m, and 36 barrels in three rows between red drop sides.</summary>
public static class DropSideTrailerModel
{
    private const float HalfLength = 6.7f,
        RearAxle = -4.7f,
        SideHeight = 0.58f,
        WallHeight = 1.5f;
    private const int Flaps = 5;
    private const float Flap = ((HalfLength * 2) - 0.12f) / Flaps;

    private static readonly Finish Paint = Palette.Red;

    public static readonly TrailerModel Trailer = SemiTrailerParts.Trailer(
        "trailer_long",
        Build,
        HalfLength,
        RearAxle,
        [
            VehicleParts.Solid(HalfWidth * 2, Floor, Floor + WallHeight, HalfLength - 0.12f, HalfLength),
            .. VehicleParts.Walls(HalfWidth * 2, Floor, Floor + SideHeight, -HalfLength, HalfLength),
        ],
        [.. VehicleParts.Places(3, 12, 0.76f, new(0, Floor, 5.9f), 1.07f)]
    );

    private static void Build(ModelKit kit)
    {
        Chassis(kit, HalfLength, RearAxle, Palette.DarkSteel);
        Planks(kit, HalfLength);
        FrontWall(kit, HalfLength, WallHeight, Paint);
        kit.Box(new(0, Floor + 1.1f, HalfLength + 0.03f), new(2.4f, 0.2f, 0.04f), Palette.Cream.Flat, 0);
        foreach (var _ in kit.BothSides())
        {
            foreach (var i in kit.Row(Flaps, new(0, 0, Flap)))
                using (kit.At(HalfWidth - 0.04f, Floor, 0.06f - HalfLength + (Flap / 2), yaw: 90))
                    DropSide(kit, Flap - 0.1f);
            foreach (var i in kit.Row(Flaps, new(0, 0, Flap)))
                kit.Block(new(HalfWidth - 0.04f, Floor, 0.06f - HalfLength), new(0.1f, SideHeight + 0.06f, 0.1f), Palette.Steel, 0.015f);
        }
        using (kit.At(0, Floor, 0.04f - HalfLength, yaw: 180))
            DropSide(kit, (HalfWidth * 2) - 0.2f);
        kit.Block(new(0.8f, 0.62f, -5.9f), new(0.6f, 0.55f, 0.7f), Palette.Plastic, 0.04f);
    }

    /// <summary>A flap that faces forward, with its hinges below and a latch at each end.</summary>
    private static void DropSide(ModelKit kit, float length)
    {
        kit.Block(default, new(length, SideHeight, 0.05f), Paint, 0.015f);
        kit.Box(new(0, SideHeight / 2, 0.028f), new(length - 0.04f, 0.1f, 0.012f), Palette.Cream.Flat, 0);
        foreach (var y in (ReadOnlySpan<float>)[0.04f, SideHeight - 0.03f])
            kit.Box(new(0, y, 0.01f), new(length, 0.07f, 0.075f), Paint.Darker(0.88f), 0.012f);
        foreach (var _ in kit.BothSides())
        {
            kit.Box(new(length * 0.3f, 0.02f, 0.05f), new(0.09f, 0.2f, 0.03f), Palette.Steel.Flat, 0);
            kit.Box(new((length / 2) - 0.08f, SideHeight - 0.14f, 0.04f), new(0.16f, 0.04f, 0.03f), Palette.Chrome.Flat, 0);
        }
    }
}
