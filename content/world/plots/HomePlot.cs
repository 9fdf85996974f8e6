namespace Quarnby.Content;

/// <summary>The uncle's house and yard, where a new game begins.</summary>
internal static class HomePlot
{
    /// <summary>The barn's, which stands on no lot.</summary>
    public static readonly Vector2 Barn = new(1330, 294.5f);

    [DressesPlace("home_yard")]
    private static void Build(Plot plot)
    {
        plot.Add(HouseModels.All[0], 4, -3, paint: Palette.Cream.Color);
        plot.Add(YardModels.Shed, -13, -9, 90);
        plot.Add(YardModels.Beds, 15, -8);
        for (var i = 0; i < 9; i++)
            plot.Add(StreetProps.Hedge, -16 + (i * 4), -14);
        for (var i = 0; i < 5; i++)
            plot.Add(StreetProps.Hedge, 19, -11 + (i * 4), 90);
        plot.Add(StreetProps.Bench, 8.5f, 2);
        plot.Add(PlantProps.StreetTrees[0], -6, -10);
        plot.Add(PlantProps.StreetTrees[1], 15, 4);
    }

    [DressesPlace("home_yard")]
    private static void Furnish(Plot plot)
    {
        plot.Add(WorkModels.Workbench, -13, -5.4f, 4);
        plot.Add(WorkModels.Crates, -17, -6, 20);
        plot.Add(WorkModels.Wheelbarrow, 11.5f, -6, 130);
        plot.Add(WorkModels.Tyres, -9.4f, -7.5f, 40);
        foreach (var x in (float[])[-17, -13, 13, 17])
            plot.Add(StreetProps.Hedge, x, 13.4f);
    }

    /// <summary>The first picture of a new game looks west from here, along the path to the pickup.</summary>
    [DressesPlace("home_yard")]
    private static void FrameFirstPicture(Plot plot)
    {
        plot.AddOnLand(PlantProps.Oak, 1360, 302.5f, 40);
        plot.AddOnLand(BarnModels.Barn, Barn.X, Barn.Y, 70, Color.Hex("#A4493A"));
        plot.AddOnLand(ParkedCars.Tractor, 1340, 303.2f, 50, Palette.Teal.Color);
        plot.AddOnLand(GoodsProps.Drums, 1353.5f, 309.6f, 30, Palette.Blue.Color);
        plot.AddOnLand(GoodsProps.Drums, 1353.2f, 307.6f, 10, Palette.Red.Color);
        plot.AddOnLand(WorkModels.Tyres, 1360.5f, 308, 15);
        plot.AddOnLand(WorkModels.Wheelbarrow, 1363, 311.4f, 330);
        plot.AddOnLand(CountryProps.Mailbox, 1370.2f, 321.2f, 160);
        Fence(plot, CountryProps.PicketFence, new(1372.4f, 311.2f), 283, 6);
        Fence(plot, CountryProps.RailFence, new(1372.5f, 322.8f), 281, 4);
        Color[] blooms = [Color.Hex("#E2503C"), Color.Hex("#F2EEE4"), Color.Hex("#E87FA0"), Color.Hex("#F0B92E")];
        for (var i = 0; i < 7; i++)
            plot.AddOnLand(
                PlantProps.Blossoms,
                1371.4f - (i * i * 0.2f) - (i * 1.3f),
                312.3f + (i * i * 0.045f) + (i * 0.3f),
                i * 70,
                blooms[i % 4]
            );
        for (var i = 0; i < 4; i++)
            plot.AddOnLand(PlantProps.Blossoms, 1371.2f - (i * 2.6f), 322.2f + (i * 0.52f), i * 70, blooms[(i + 2) % 4]);
    }

    private static void Fence(Plot plot, Prop piece, Vector2 from, float heading, int pieces)
    {
        var step = Vector3.Transform(new(0, 0, CountryProps.FenceLength), Maths.Yaw(heading));
        for (var i = 0.5f; i < pieces; i++)
            plot.AddOnLand(piece, from.X + (step.X * i), from.Y + (step.Z * i), heading + 90);
    }
}
