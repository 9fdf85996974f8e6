/*
 * Furnishes the three places where party customers stand. Each Dress method gets a plot and adds
 * props by their distance to the right and ahead, with a turn and sometimes a colour; Gang adds
 * more people to the square. The spots are chosen around the positions in PartyCustomers, so
 * moving a customer means checking his yard here.
 */
namespace Quarnby.Content;

/// <summary>What stands around the customers of parties.</summary>
internal static class PartyYards
{
    /// <summary>
    /// The same value as the Teal finish in PartyYardModels; change both together.
    /// </summary>
    private static readonly Color Teal = Color.Hex("#2FB9A3");

    /// <summary>The camp lies along the middle, with two bays for trucks on each side.</summary>
    [DressesPlace("party_square")]
    private static void DressSquare(Plot plot)
    {
        plot.Add(TradeYardModels.Cabin, 0, -3, 0, Teal);
        plot.Add(TownModels.Flag, 4.2f, -2, 0, Teal);
        plot.Add(PartyYardModels.NoticeBoard, 4.4f, 8.5f, -20);
        plot.Add(PartyYardModels.LongTable, 0, 3.5f);
        // The two strings hang 2.5 before and behind the long table at 3.5, so the table lies
        // midway between them.
        plot.Add(PartyYardModels.LampString, 0, 6);
        plot.Add(PartyYardModels.LampString, 0, 1);
        plot.Add(WorkModels.Pallets, -4, 9, 12);
        plot.Add(GoodsProps.Drums, -5.6f, 8.2f, 30, Teal);
        foreach (var right in (ReadOnlySpan<float>)[-15.5f, -10.5f, 10.5f, 15.5f])
            plot.Add(PartyYardModels.Bay, right, 7);
        // The turn is worked out from the position, so that the pallets do not stand in line: -16
        // gives -48 degrees and 15.5 gives 46.5. The drums below do the same with ahead times 9.
        foreach (var (right, ahead) in (ReadOnlySpan<(float, float)>)[(-16, -4), (-13.5f, -4.4f), (15.5f, -9)])
            plot.Add(WorkModels.Pallets, right, ahead, right * 3);
        foreach (var (right, ahead) in (ReadOnlySpan<(float, float)>)[(9.5f, -3.5f), (11, -3.6f), (12.5f, -3.4f), (10.2f, -5)])
            plot.Add(GoodsProps.Drums, right, ahead, ahead * 9, Teal);
        plot.Add(WorkModels.Crates, -9.5f, -4, 8);
        plot.Add(GoodsProps.Sacks, 16, -3.6f);
        plot.Add(GoodsProps.Forklift, -6, -5, 20);
        plot.Add(TradeYardModels.OpenShed, -9, -11.5f);
        // The same point as the shed above, so the logs lie under its roof. Move both together.
        plot.Add(HarvestModels.LogStack, -9, -11.5f);
        plot.Add(TradeYardModels.FuelTank, 8, -11, 0, Palette.Cream.Color);
    }

    /// <summary>
    /// The square has two sources of people: this gang and the foreman from PartyStands.People.
    /// </summary>
    [PeoplesPlace("party_square")]
    private static Haunt[] Gang(Place place) =>
        [
            .. Haunts.Pair(place, Townsfolk.Roughneck, Townsfolk.Driller, 3.8f, 3, 20),
            Haunts.Porter(place, Townsfolk.Man, -9, -1.8f, -4.4f, 0),
        ];

    [DressesPlace("port_containers")]
    private static void DressQuay(Plot plot)
    {
        plot.Add(LootModels.OpenContainer, 16.5f, 13.2f, -90, Teal);
        // Beside the docker, who stands at 7 and 14.5.
        plot.Add(PartyYardModels.TallyDesk, 8.4f, 14.2f, -15);
        plot.Add(GoodsProps.Forklift, 3.2f, 12.6f, 80);
        plot.Add(WorkModels.Pallets, 10.4f, 11.6f, 6);
        plot.Add(TownModels.Flag, 5.6f, 11.4f, 0, Teal);
        plot.Add(PartyYardModels.NoticeBoard, -1.5f, 12);
    }

    /// <summary>Between the lot and the road, on the ground as it lies.</summary>
    [DressesPlace("forest")]
    private static void DressCamp(Plot plot)
    {
        Add(PartyYardModels.Tent, 19.5f, 43.5f, -25);
        Add(PartyYardModels.FireBarrel, 14.2f, 47.4f, 0);
        Add(HarvestModels.LogStack, 27.5f, 44.5f, 10);
        Add(HarvestModels.OldStump, 14.8f, 45.6f, 0);
        Add(HarvestModels.Sawhorse, 24, 48, 50);
        Add(TownModels.Flag, 12.5f, 43.5f, 0);

        // Turns the plot's own axes into a world point and sets the prop on the land there. The
        // turn is added to the place's heading, so with a heading of 90 a turn of -25 gives 65.
        void Add(Prop prop, float right, float ahead, float turn)
        {
            var at = plot.PointAt(right, ahead);
            plot.AddOnLand(prop, at.X, at.Z, plot.Place.Heading + turn, Teal);
        }
    }
}
