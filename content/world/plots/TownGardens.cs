namespace Quarnby.Content;

/// <summary>What the town's shops and halls keep on the lawn beside them.</summary>
internal static class TownGardens
{
    private static readonly Color[] Blooms = [Color.Hex("#E2503C"), Color.Hex("#F2EEE4"), Color.Hex("#E87FA0"), Color.Hex("#F0B92E")];

    private static readonly Prop ObstacleCourse = new(
        ModelRecipe.Make("dogs' obstacle course", BuildCourse, new() { DropShare = 0.4f, SwitchAt = [18, 45, 90] }, vanishAt: 130),
        [.. Ramp(), Prop.Standing(3.4f, 2.4f, 2.4f, 0.8f, 0.8f)]
    )
    {
        IsSolidOnlyNearby = true,
    };

    /// <summary>Tables below a string of lamps.</summary>
    [DressesPlace("pool_hall")]
    private static void SetTables(Plot plot)
    {
        var side = (plot.Place.Width / 2) + 7;
        Add(plot, PartyYardModels.LampString, -side, 1, 90);
        Add(plot, TownProps.Table, -side - 1.4f, -2.6f, 20, Palette.Teal.Color);
        Add(plot, TownProps.Table, -side + 1.6f, 0.6f, 60, Palette.Red.Color);
        Add(plot, TownProps.Table, -side - 1.2f, 4, 110, Palette.Teal.Color);
        Add(plot, ApartmentYardModels.BicycleStand, side - 3.6f, 6, 90);
        Enclose(plot, -side - 4, -6, 8);
        Enclose(plot, side - 0.5f, -8, 8);
    }

    [DressesPlace("kennel")]
    private static void SetObstacles(Plot plot)
    {
        var side = (plot.Place.Width / 2) + 7;
        Add(plot, ObstacleCourse, side, 2, 90);
        Add(plot, StreetProps.Bench, side - 5, -3, -90);
        Enclose(plot, side + 5, -8, 8);
        Enclose(plot, -side + 3, -8, 8);
    }

    [DressesPlace("minimarket")]
    private static void SetBeds(Plot plot)
    {
        var side = (plot.Place.Width / 2) + 6;
        Add(plot, YardModels.Beds, -side, 1, 90);
        Add(plot, YardModels.Shed, -side, -7.5f, 90);
        Add(plot, WorkModels.Wheelbarrow, -side + 3.6f, -3.4f, 50);
        Add(plot, TownProps.Table, side - 2, 4, 30, Palette.Yellow.Color);
        Add(plot, TownProps.Table, side - 1, 0, 80, Palette.Yellow.Color);
        Enclose(plot, -side - 4, -10, 8);
        Enclose(plot, side + 2, -10, 8);
    }

    /// <summary>Between yard and street, where nothing may stand in a lorry's way, shrubs grow on both sides of the drive.</summary>
    [DressesPlace("pool_hall"), DressesPlace("kennel"), DressesPlace("minimarket")]
    [DressesPlace("apartments"), DressesPlace("hall"), DressesPlace("city_hall_drop")]
    private static void PlantFront(Plot plot)
    {
        const float drive = 8,
            step = 2.4f;
        var count = (int)(((plot.Place.Width / 2) - drive) / step) + 2;
        foreach (var side in (float[])[-1, 1])
            for (var i = 0; i < count; i++)
            {
                var foot = plot.PointAt(side * (drive + (i * step)), (plot.Place.Depth / 2) + 1.1f + (0.5f * (i % 2)));
                plot.AddOnLand(PlantProps.Blossoms, foot.X, foot.Z, i * 80, Blooms[(i / 2) % Blooms.Length]);
            }
    }

    /// <summary>A hedge with shrubs in bloom before it.</summary>
    private static void Enclose(Plot plot, float right, float from, float to)
    {
        for (var ahead = from; ahead <= to; ahead += 4)
            Add(plot, StreetProps.Hedge, right, ahead, 90);
        for (var i = 0; i < 4; i++)
            Add(plot, PlantProps.Blossoms, right - (1.2f * MathF.Sign(right)), from + 1 + (i * 3.6f), i * 80, Blooms[i]);
    }

    private static void Add(Plot plot, Prop prop, float right, float ahead, float turn, Color? paint = null)
    {
        const float room = 1.5f;
        var foot = plot.PointAt(right, ahead);
        if (OpenLand.IsFree(new(foot.X, foot.Z), room))
            plot.AddOnLand(prop, foot.X, foot.Z, plot.Place.Heading + turn, paint);
    }

    /// <summary>Steps low enough to walk over it.</summary>
    private static IEnumerable<Bounds> Ramp()
    {
        for (var i = 1; i <= 6; i++)
            yield return Prop.Standing(0, 0, 3.4f - (i * 0.5f), i * 0.2f, 0.9f);
    }

    private static void BuildCourse(ModelKit kit)
    {
        foreach (var i in kit.Row(3, new(-2.2f, 0, 0)))
            using (kit.At(1, 0, -2.4f))
            {
                foreach (var _ in kit.BothSides())
                    kit.Block(new(0, 0, 0.7f), new(0.1f, 0.8f, 0.1f), Palette.White, 0);
                kit.Block(new(0, 0, -0.7f), new(0.1f, 0.8f, 0.1f), Palette.White, 0);
                kit.Box(new(0, 0.35f + (0.1f * i), 0), new(0.08f, 0.08f, 1.4f), i % 2 == 0 ? Palette.Red : Palette.Blue, 0);
            }
        // A ramp up and down, a row of poles, and a tunnel.
        foreach (var _ in kit.Round(2))
            kit.Beam(new(1.7f, 0, 0), new(0, 1.3f, 0), 0.9f, 0.07f, Palette.Yellow, 0.01f);
        foreach (var i in kit.Row(6, new(0.7f, 0, 0)))
            kit.Cylinder(new(-4.4f, 0, 2.4f), new(-4.4f, 1, 2.4f), 0.04f, i % 2 == 0 ? Palette.Red : Palette.White, 6, 0);
        using (kit.At(3.4f, 0.38f, 2.4f, roll: 90))
            kit.Lathe(Palette.Blue, 12, (0.32f, -1.2f), (0.42f, -1.2f), (0.42f, 1.2f), (0.32f, 1.2f), (0.32f, -1.2f));
    }
}
