namespace Quarnby.Content;

/// <summary>What lies beside the drilling sites, so that no two look alike: a neighbour's things on one side, trees on another.</summary>
internal static class SiteSurroundings
{
    private const float Beside = 10;

    private sealed record Thing(Prop Prop, float Right, float Ahead, float Turn = 0, Color? Paint = null);

    private static readonly Thing[] Camp =
    [
        new(PartyYardModels.Tent, -3.4f, -1.5f, 14),
        new(PartyYardModels.FireBarrel, 0.4f, 2.6f),
        new(WorkModels.Workbench, 3.2f, -1.6f, 6),
        new(WorkModels.CableDrum, 5.6f, 1.4f, 40),
        new(ParkedCars.Van, 8.8f, -1, 172, Palette.White.Color),
    ];

    private static readonly Thing[] Hay =
    [
        new(FarmModels.HayWagon, 3.6f, -1, 74),
        new(CountryProps.Bale, -1.6f, -2.2f, 10),
        new(CountryProps.Bale, -3.8f, -1.4f, 24),
        new(CountryProps.Bale, -2.4f, 1.4f, 100),
        new(FarmModels.Scarecrow, -6.6f, 0.8f, 12),
        new(CountryProps.RailFence, -5, -4.4f),
        new(CountryProps.RailFence, -1, -4.4f),
        new(CountryProps.RailFence, 3, -4.4f),
    ];

    private static readonly Thing[] Pipes =
    [
        new(GoodsProps.Pipes, -5, -1.8f, 3),
        new(GoodsProps.Pipes, -4.6f, 2, -4),
        new(GoodsProps.Drums, 0.6f, -1.4f, 20, Palette.Teal.Color),
        new(GoodsProps.Drums, 2.4f, -0.8f, 50, Palette.Red.Color),
        new(ParkedCars.Lorry, 7, -1, 176, Palette.Orange.Color),
    ];

    private static readonly Thing[] Hut =
    [
        new(HarvestModels.StoneHut, 0, -2.5f),
        new(HarvestModels.LogStack, -7.4f, -2, 85),
        new(WorkModels.Wheelbarrow, 5.2f, 1.4f, 60),
        new(PlantProps.StreetTrees[0], 6.6f, -3.4f, 80),
        new(CountryProps.PicketFence, -2.6f, 3.2f),
        new(CountryProps.PicketFence, 3.4f, 3.2f),
    ];

    private static readonly Thing[] Woodpile =
    [
        new(HarvestModels.LogStack, -3.4f, -1.5f, 4),
        new(HarvestModels.Sawhorse, 2.2f, 1.2f, 30),
        new(HarvestModels.OldStump, 4.4f, -1.6f),
        new(HarvestModels.OldStump, 0.4f, 3, 70),
        new(PlantProps.ForestTrees[0], -8, -3, 30),
        new(PlantProps.ForestTrees[1], 6.4f, -4, 140),
        new(PlantProps.ForestTrees[0], 9, -0.4f, 250),
    ];

    private static readonly Thing[] Orchard =
    [
        .. Enumerable
            .Range(0, 6)
            .Select(static i => new Thing(PlantProps.GardenTrees[1], ((i % 3) - 1) * 5.4f, i < 3 ? -3.6f : 1.4f, i * 65)),
        new(StreetProps.Bench, 2.7f, 2.6f),
        new(WorkModels.Crates, -2.8f, 2.8f, 12),
    ];

    private static readonly Thing[] Masonry =
    [
        new(PitModels.Blocks, -3, -1, 12),
        new(PitModels.Gravel, 3.4f, -1.4f, 40),
        new(TradeYardModels.Mixer, 0.6f, 2.2f, 150),
        new(StreetProps.Bricks, 6.8f, 1.2f, 20),
        new(ParkedCars.Tractor, -8.4f, -0.6f, 200, Palette.Red.Color),
    ];

    private static readonly Thing[][] All = [Hay, Camp, Pipes, Orchard, Hut, Woodpile, Masonry];

    [DressesPlace("site")]
    private static void Dress(Plot plot)
    {
        plot.Add(StreetProps.Lamp, (plot.Place.Width / 2) - 1, 3, -90);
        var number = int.Parse(plot.Place.Id.AsSpan(^2..));
        var (side, back) = ((plot.Place.Width / 2) + Beside, -(plot.Place.Depth / 2) - Beside);
        // Each is looked at from the middle of the site.
        (float Right, float Ahead, float Turn)[] corners = [(side, -6, -90), (9, back, 0), (-side, -6, 90), (-9, back, 0)];
        var isSet = false;
        for (var i = 0; i < corners.Length; i++)
        {
            var corner = corners[(i + number) % corners.Length];
            if (!isSet && TrySet(plot, All[number % All.Length], corner))
                isSet = true;
            else if ((i + number) % 2 == 0)
                Plant(plot, number + i, corner);
        }
    }

    /// <summary>Only where the ground is free and nearly level.</summary>
    private static bool TrySet(Plot plot, Thing[] things, (float Right, float Ahead, float Turn) corner)
    {
        const float room = 2.5f,
            steepest = 1.2f;
        var spots = Array.ConvertAll(things, thing => At(plot, corner, thing.Right, thing.Ahead));
        if (!Array.TrueForAll(spots, static spot => OpenLand.IsFree(spot, room) && !IsBesideField(spot)))
            return false;
        var heights = Array.ConvertAll(spots, static spot => Land.On(spot.X, spot.Y).Y);
        if (heights.Max() - heights.Min() > steepest)
            return false;
        foreach (var (thing, spot) in things.Zip(spots))
            plot.AddOnLand(thing.Prop, spot.X, spot.Y, plot.Place.Heading + corner.Turn + thing.Turn, thing.Paint);
        return true;
    }

    /// <summary>Its hedge would grow through whatever stands there.</summary>
    private static bool IsBesideField(Vector2 spot)
    {
        const float reach = 4;
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-reach, -reach), (reach, -reach), (-reach, reach), (reach, reach)])
            if (Land.KindAt(spot.X + x, spot.Y + z) == GroundKind.Field)
                return true;
        return false;
    }

    private static void Plant(Plot plot, int number, (float Right, float Ahead, float Turn) corner)
    {
        const float fromHouses = 17;
        Prop[] trees = [PlantProps.Poplar, PlantProps.StreetTrees[0], PlantProps.ForestTrees[0]];
        for (var i = 0; i < 3; i++)
        {
            var spot = At(plot, corner, (i - 1) * (3.5f + (2 * Patches.Dice(number, i, 81))), 4 * Patches.Dice(number, i, 82));
            if (
                OpenLand.IsFree(spot, 4)
                && !Vegetation.IsInFirstView(spot)
                && Vector2.Distance(HomePlot.Barn, spot) > fromHouses
                && !Array.Exists(WorldMap.Plan.Lots, lot => Vector2.Distance(lot.Position, spot) < fromHouses)
            )
                plot.AddOnLand(trees[number % trees.Length], spot.X, spot.Y, number * 70 * i);
        }
    }

    private static Vector2 At(Plot plot, (float Right, float Ahead, float Turn) corner, float right, float ahead)
    {
        var point =
            plot.PointAt(corner.Right, corner.Ahead) + Vector3.Transform(new(right, 0, ahead), Maths.Yaw(plot.Place.Heading + corner.Turn));
        return new(point.X, point.Z);
    }
}
