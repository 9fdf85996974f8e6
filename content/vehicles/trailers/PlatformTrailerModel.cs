using static Quarnby.Content.SemiTrailerParts;

namespace Quarnby.Content;

/// <summary>The open platform for 24 barrels, 12.4 m long.</summary>
public static class PlatformTrailerModel
{
    private const float HalfLength = 6.2f,
        RearAxle = -4.7f,
        WallHeight = 1.24f;

    private static readonly Finish Paint = Palette.Blue;

    public static readonly TrailerModel Trailer = SemiTrailerParts.Trailer(
        "trailer_plane",
        Build,
        HalfLength,
        RearAxle,
        [VehicleParts.Solid(HalfWidth * 2, Floor, Floor + WallHeight, HalfLength - 0.12f, HalfLength)],
        [.. VehicleParts.Places(2, 12, 1.1f, new(0, Floor, 5.35f), 0.97f)]
    );

    private static void Build(ModelKit kit)
    {
        Chassis(kit, HalfLength, RearAxle, Paint);
        Planks(kit, HalfLength);
        FrontWall(kit, HalfLength, WallHeight, Paint);
        foreach (var _ in kit.BothSides())
        {
            kit.Beam(new(1.2f, Floor, HalfLength - 0.9f), new(1.2f, Floor + 1.1f, HalfLength - 0.08f), 0.06f, 0.06f, Paint);
            // Short stakes with a strap from each to the next hold the load.
            foreach (var i in kit.Row(7, new(0, 0, 1.8f)))
            {
                kit.Block(new(1.2f, Floor, -6.1f), new(0.06f, 0.56f, 0.06f), Palette.Steel, 0.01f);
                if (i < 6)
                    kit.Box(new(1.2f, Floor + 0.47f, -5.2f), new(0.015f, 0.06f, 1.8f), Palette.Yellow, 0);
                kit.Cylinder(new(1.12f, 1.18f, -5.6f), new(1.24f, 1.18f, -5.6f), 0.055f, Palette.Yellow, 8, 0);
            }
        }
        kit.Box(new(0, Floor + 0.47f, -6.1f), new(2.4f, 0.06f, 0.015f), Palette.Yellow, 0);
    }
}
