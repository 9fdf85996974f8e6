using static Quarnby.Content.FarmTrailerParts;

namespace Quarnby.Content;

/// <summary>The long farm trailer for sixteen barrels: mesh over low yellow sides, on two axles.</summary>
public static class MeshTrailerModel
{
    private const float HalfLength = 3.2f,
        SideHeight = 0.3f,
        WallHeight = 1.05f,
        Mesh = 0.15f;

    private static readonly float[] Axles = [-0.15f, -1.15f];
    private static readonly Finish Paint = Palette.Yellow;

    public static readonly TrailerModel Trailer = FarmTrailerParts.Trailer(
        "trailer_farm_long",
        Build,
        HalfLength,
        Axles,
        WallHeight,
        rows: 8
    );

    private static void Build(ModelKit kit)
    {
        Chassis(kit, HalfLength, Axles, Palette.Teal.Darker(0.7f));
        foreach (var _ in kit.Round(2))
        {
            foreach (var i in kit.Row(4, new(0, 0, HalfLength / 2)))
                using (kit.At(HalfWidth - 0.03f, Floor, -0.75f * HalfLength, yaw: 90))
                    Field(kit, HalfLength / 2);
            using (kit.At(0, Floor, HalfLength - 0.03f))
                Field(kit, (HalfWidth * 2) - 0.1f);
        }
    }

    /// <summary>A sheet below and wires above it in one frame, facing forward.</summary>
    private static void Field(ModelKit kit, float length)
    {
        var half = length / 2;
        kit.Block(default, new(length, SideHeight, 0.04f), Paint, 0.012f);
        kit.Box(new(0, SideHeight / 2, 0.025f), new(length - 0.3f, 0.07f, 0.02f), Paint.Darker(0.88f), 0.008f);
        kit.Box(new(0, WallHeight, 0), new(length, 0.055f, 0.055f), Paint, 0.012f);
        foreach (var _ in kit.BothSides())
            kit.Block(new(half - 0.025f, -0.08f, 0.01f), new(0.05f, WallHeight + 0.08f, 0.06f), Paint, 0.01f);
        var wires = (int)MathF.Round(length / Mesh);
        foreach (var i in kit.Row(wires - 1, new(length / wires, 0, 0)))
            kit.Strut(new((length / wires) - half, SideHeight, 0), new((length / wires) - half, WallHeight, 0), 0.014f, Palette.Steel.Flat);
        for (var y = SideHeight + Mesh; y < WallHeight - 0.05f; y += Mesh)
            kit.Strut(new(-half, y, 0), new(half, y, 0), 0.014f, Palette.Steel.Flat);
    }
}
