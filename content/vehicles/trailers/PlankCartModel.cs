using static Quarnby.Content.FarmTrailerParts;

namespace Quarnby.Content;

/// <summary>The small cart for ten barrels: green planks on one axle.</summary>
public static class PlankCartModel
{
    private const float HalfLength = 2,
        WallHeight = 0.56f;

    private static readonly float[] Axles = [-0.45f];
    private static readonly Finish Green = Finish.Of("#4F8F4A", 0.2f);

    public static readonly TrailerModel Trailer = FarmTrailerParts.Trailer("trailer_farm", Build, HalfLength, Axles, WallHeight, rows: 5);

    private static void Build(ModelKit kit)
    {
        Chassis(kit, HalfLength, Axles, Palette.DarkSteel);
        foreach (var _ in kit.Round(2))
        {
            using (kit.At(HalfWidth - 0.03f, Floor, 0, yaw: 90))
                Wall(kit, HalfLength * 2, irons: 4);
            using (kit.At(0, Floor, HalfLength - 0.03f))
                Wall(kit, (HalfWidth * 2) - 0.1f, irons: 2);
        }
        // A rack in front, to lean hay or ladders on.
        kit.Tube(
            Palette.DarkSteel,
            0.028f,
            6,
            new(-0.8f, Floor, HalfLength + 0.03f),
            new(-0.8f, Floor + 1.1f, HalfLength + 0.03f),
            new(0.8f, Floor + 1.1f, HalfLength + 0.03f),
            new(0.8f, Floor, HalfLength + 0.03f)
        );
        kit.Box(new(0, Floor + 0.85f, HalfLength), new(1.7f, 0.15f, 0.035f), Green, 0.01f);
    }

    /// <summary>Three planks that face forward, held by irons.</summary>
    private static void Wall(ModelKit kit, float length, int irons)
    {
        foreach (var i in kit.Row(3, new(0, 0.19f, 0)))
            kit.Block(new(0, 0.005f, 0), new(length, 0.17f, 0.04f), Green.Darker(1 - (i * 2 % 3 * 0.06f)), 0.012f);
        foreach (var i in kit.Row(irons, new((length - 0.14f) / (irons - 1), 0, 0)))
        {
            kit.Block(new(0.07f - (length / 2), -0.1f, 0.035f), new(0.07f, WallHeight + 0.1f, 0.03f), Palette.DarkSteel, 0.008f);
            foreach (var j in kit.Row(3, new(0, 0.19f, 0)))
                kit.Box(new(0.07f - (length / 2), 0.09f, 0.055f), new(0.03f, 0.03f, 0.015f), Palette.Chrome.Flat, 0);
        }
    }
}
