namespace Quarnby.Content;

/// <summary>The yard of confiscated goods. Its booth stands in the front fence, with room for a truck before it.</summary>
internal static class CustomsYard
{
    private const string Id = "port_customs";
    private const float Side = 16,
        Back = -15,
        Front = 9,
        BoothRight = -2;

    private static readonly PersonLook Officer = new("customs_officer") { Belly = 0.6f };
    private static readonly Color[] Paints = [.. ((string[])["#2F7F83", "#A8452F", "#3D6E9E", "#B9A27C", "#6B7F4F"]).Select(Color.Hex)];

    [BuildsPlace(Id)]
    private static void Build(Node site, Place place)
    {
        var terminal = new Node("LootTerminal", site) { LocalPosition = new(BoothRight, 1, Front + (CustomsModels.BoothDepth / 2)) };
        terminal.AddBoxTrigger(new(3, 2, 0.6f));
        terminal.Add<LootPortTerminal>();
        terminal.OnMap("poi_port_customs", "box", MapPoints.Town);
    }

    [PeoplesPlace(Id)]
    private static Haunt[] People(Place place) =>
        [
            Haunts.Worker(place, Officer, BoothRight, Front + 0.75f, 0) with
            {
                Serves = static () => LootPanelUI.Instance is { IsOpen: true },
            },
            .. Haunts.Pair(place, Officer, Townsfolk.Clerk, -7.5f, -4.5f, 80).Select(static one => one with { SleepsAtNight = true }),
            Haunts.Porter(place, Townsfolk.Roughneck, 7.5f, 1.5f, 12, 5) with
            {
                SleepsAtNight = true,
            },
        ];

    [DressesPlace(Id)]
    private static void Dress(Plot plot)
    {
        plot.Add(CustomsModels.Booth, BoothRight, Front);
        plot.Add(CustomsModels.Barrier, 1.6f, Front);
        FenceIn(plot);
        StackContainers(plot);
        foreach (
            var (right, ahead, turn, above) in ((float, float, float, float)[])
                [(13.4f, 6.4f, 5, 0), (14.6f, 6.2f, -8, 0), (14, 6.3f, 20, 0.8f), (4.2f, 0.6f, 30, 0), (-5.4f, 10.2f, 12, 0)]
        )
            plot.Add(LootModels.Crate, right, ahead, turn, above: above);
        plot.Add(WorkModels.Pallets, 13.8f, 1, 80);
        plot.Add(GoodsProps.Drums, -14, 6.5f);
        plot.Add(GoodsProps.Forklift, 11.5f, -3.5f, -30);
        plot.Add(ParkedCars.Saloon, -10, 4, 70, Palette.DarkSteel.Color);
        plot.Add(StreetProps.YardLamp, 0, -6.5f);
        plot.Add(WorkModels.Cone, 7.4f, 10.2f);
        plot.Add(WorkModels.OilOnPaving, -1, 14, 40, above: 0.035f);
    }

    /// <summary>Booth and barrier fill the two lengths right of the middle; walkers pass beside the barrier.</summary>
    private static void FenceIn(Plot plot)
    {
        const float length = CustomsModels.FenceLength;
        // The booth is wider than a length, and the post would stand inside it.
        const float overhang = (CustomsModels.BoothWidth - length) / 2;
        for (var right = (length / 2) - Side; right < Side; right += length)
        {
            plot.Add(CustomsModels.Fence, right, Back);
            if (right is < BoothRight or > 8)
                plot.Add(CustomsModels.Fence, right < 0 ? right - overhang : right, Front);
        }
        for (var ahead = Back + (length / 2); ahead < Front; ahead += length)
            foreach (var right in (ReadOnlySpan<float>)[-Side, Side])
                plot.Add(CustomsModels.Fence, right, ahead, 90);
    }

    private static void StackContainers(Plot plot)
    {
        (float Right, int High)[] stacks = [(-13.5f, 2), (-10.4f, 1), (-7.3f, 1), (-4.2f, 2), (9.8f, 1), (13, 1)];
        var number = 0;
        foreach (var (right, high) in stacks)
            for (var level = 0; level < high; level++)
                plot.Add(LootModels.Container, right, -10.5f, 0, Paints[number++ % Paints.Length], level * 2.6f);
        plot.Add(LootModels.OpenContainer, 6, -4.5f, 8, Paints[1]);
    }
}
