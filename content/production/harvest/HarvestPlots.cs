namespace Quarnby.Content;

/// <summary>What stands around the trees and rocks, and who works there.</summary>
internal static class HarvestPlots
{
    [DressesPlace("harvest")]
    private static void Enter(Plot plot)
    {
        var place = plot.Place;
        var (gate, front) = (place.ToLocal(place.Stop.Position.X, place.Stop.Position.Z).Right, (place.Depth / 2) - 4);
        plot.Add(HarvestModels.Track, 0, HarvestModels.TrackMiddle);
        plot.Add(HarvestModels.Gate, gate, front);
        plot.Write(new(HarvestSite.Of(place).NameKey, HarvestModels.GateBoard + new Vector3(gate, 0, front), 6, 1.05f));
        AddAll(plot, StreetProps.YardLamp, (-10, 35, 180), (11, 35, 180), (-17, 19, 150), (-30, 3, 30), (30, 3, -30));
    }

    [DressesPlace("forest")]
    private static void DressCamp(Plot plot)
    {
        plot.Add(HarvestModels.Cabin, 44, 27, -75);
        plot.Write(
            new(
                HarvestSite.Of(plot.Place).NameKey,
                new Vector3(44, 0, 27) + Vector3.Transform(HarvestModels.HutBoard, Maths.Yaw(-75)),
                3.2f,
                0.55f
            )
            {
                Turn = -75,
            }
        );
        plot.Add(ParkedCars.Tractor, 42, 12, -30, Palette.Red.Color);
        AddAll(plot, HarvestModels.LogStack, (-20, 36.5f, 4), (-29, 36, -8), (21, 36.5f, 0), (-42, 16, 85), (-42, 25, 100), (36, 3, -40));
        AddAll(plot, HarvestModels.Sawhorse, (32, 34, 20), (-37, 6, 50));
        plot.Add(HarvestModels.AxeRack, 40, 33, -60);
        for (var i = 0; i < 150; i++)
        {
            var (right, ahead) = (128 * (Patches.Dice(i, 0, 75) - 0.5f), (44 * Patches.Dice(i, 1, 75)) - 5);
            var fromTrack = MathF.Abs(
                Vector2.Distance(new(right, ahead), new(Math.Clamp(right, -24, 24), HarvestModels.TrackMiddle)) - HarvestModels.TrackRadius
            );
            if (MathF.Abs(right) > 49)
                plot.Add(PlantProps.ForestTrees[i % PlantProps.ForestTrees.Length], right, ahead, i * 47);
            else if (fromTrack > 9.5f)
                plot.Add(i % 3 == 0 ? HarvestModels.OldStump : PlantProps.Bushes[i % 2], right, ahead, i * 47);
        }
    }

    [DressesPlace("quarry")]
    private static void DressQuarry(Plot plot)
    {
        for (var i = -2; i <= 2; i++)
            plot.Add(PitModels.Terraces[i & 1], i * PitModels.TerraceWidth, -11 - (i & 1));
        AddAll(plot, PitModels.Terraces[0], (-40, -5, 50), (40, -5, -50));
        plot.Add(PitModels.Derrick, 23, -4, -50);
        AddAll(plot, PitModels.Blocks, (-25, -5, 12), (29, -2, -20), (22, 37, 0), (28, 37.5f, 6), (44, 24, 80));
        AddAll(plot, PitModels.Gravel, (-31, -3, 0), (-44, 20, 40), (-47, 26, 90), (23, 19, 0));
        plot.Add(HarvestModels.StoneHut, -42, 35, 110);
        plot.Write(
            new("harvest_site_quarry", new Vector3(-42, 0, 35) + Vector3.Transform(HarvestModels.HutBoard, Maths.Yaw(110)), 3.2f, 0.55f)
            {
                Turn = 110,
            }
        );
        plot.Add(GoodsProps.Forklift, 34, 36, -100);
        AddAll(plot, WorkModels.Wheelbarrow, (-19, -5, 30), (18, 36, 200));
        Strew(plot);
    }

    [DressesPlace("mine")]
    private static void DressMine(Plot plot)
    {
        AddAll(plot, PitModels.Crags[0], (-16, -23, 0), (18, -23, 170), (-46, -6, 80), (47, -8, 250), (-24, -36, 90));
        AddAll(plot, PitModels.Crags[1], (0, -30, 20), (-33, -19, 200), (35, -21, 100), (20, -37, 0));
        plot.Add(PitModels.Adit, 0, -14);
        for (var i = 0; i < 6; i++)
            plot.Add(PitModels.Rails, (i - 2.5f) * PitModels.RailsLength, -6, 90);
        plot.Add(PitModels.Rails, 0, -10.6f);
        AddAll(plot, PitModels.Tub, (0, -10, 0), (-9, -6, 90), (-11, -6, 90), (16, -6, 90));
        plot.Add(PitModels.Headframe, 29, -4);
        AddAll(plot, PitModels.OreHeap, (-28, -5, 0), (23, 19, 60), (44, 18, 0), (47, 25, 70), (-44, 22, 20));
        plot.Add(StreetProps.YardLamp, 4.5f, -11);
        AddAll(plot, WorkModels.Crates, (-5, -10.5f, 10), (22, 36, 0));
        AddAll(plot, HarvestModels.LogStack, (-24, 36.5f, 0));
        plot.Add(WorkModels.CableDrum, 33.5f, -1, 40);
        plot.Add(ParkedCars.Lorry, -42, 32, 60, Palette.Orange.Color);
        Strew(plot);
    }

    [PeoplesPlace("forest")]
    private static Haunt[] Woodsmen(Place place) =>
        [.. Haunts.Pair(place, Townsfolk.OldMan, Townsfolk.Driller, 27, 35, 70), Haunts.Worker(place, Townsfolk.Man, -16, 35, 150)];

    [PeoplesPlace("quarry")]
    private static Haunt[] Quarrymen(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Engineer, Townsfolk.Roughneck, 18, -4, 100),
            Haunts.Porter(place, Townsfolk.Driller, -21, -2.8f, -8, -6.4f),
        ];

    [PeoplesPlace("mine")]
    private static Haunt[] Miners(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Roughneck, Townsfolk.Engineer, 6, -8.5f, 80),
            Haunts.Porter(place, Townsfolk.Driller, -3, -8.5f, -22, -8),
        ];

    private static void AddAll(Plot plot, Prop prop, params ReadOnlySpan<(float Right, float Ahead, float Turn)> spots)
    {
        foreach (var (right, ahead, turn) in spots)
            plot.Add(prop, right, ahead, turn);
    }

    /// <summary>Stones and dry bushes where no truck drives.</summary>
    private static void Strew(Plot plot)
    {
        for (var i = 0; i < 160; i++)
        {
            var (right, ahead) = (106 * (Patches.Dice(i, 0, 76) - 0.5f), (44 * Patches.Dice(i, 1, 76)) - 4);
            if (MathF.Abs(right) > 39)
                plot.Add(i % 3 == 0 ? PlantProps.Bushes[1] : PlantProps.Stone, right, ahead, i * 47);
        }
    }
}
