namespace Quarnby.Content;

/// <summary>Sellers, buyers and porters. They come when the market is built, and more of them with its rows of stalls.</summary>
internal static class MarketSquare
{
    private static readonly PersonLook[] Sellers = [Townsfolk.OldMan, Townsfolk.Woman, Townsfolk.Man, Townsfolk.Girl];
    private static readonly PersonLook[] Buyers = [Townsfolk.Girl, Townsfolk.Clerk, Townsfolk.Woman, Townsfolk.Boss];

    private static float HallMiddle => BuildingLots.Market.Middle.Z;

    [PeoplesPlace("slot_market")]
    private static Haunt[] People(Place place) =>
        [.. From(level: 1, InHall(place)), .. From(level: 2, AtRow(place, -1)), .. From(level: 3, AtRow(place, 1))];

    private static IEnumerable<Haunt> From(int level, IEnumerable<Haunt> people) =>
        people.Select(one => one with { IsThere = () => BuildingLevelManager.Instance?.GetLevel(BuildingType.Market) >= level });

    private static IEnumerable<Haunt> InHall(Place place)
    {
        var counters = HallMiddle + MarketModels.HallStallsAhead;
        foreach (var (i, right) in MarketModels.HallStalls.Index())
        {
            yield return Haunts.At(place, Sellers[i], i == 1 ? Pastime.Wait : Pastime.TalkFirst, right - 0.4f, counters - 0.45f, 0);
            if (i != 1)
                yield return Haunts.At(place, Buyers[i], Pastime.TalkSecond, right - 0.2f, counters + 1.7f, 180) with
                {
                    SleepsAtNight = true,
                };
        }
        yield return Haunts.Porter(place, Townsfolk.Roughneck, 10, 2, -10, 2.5f);
        yield return Haunts.Worker(place, Townsfolk.Clerk, -10.8f, 8.8f, 150) with
        {
            SleepsAtNight = true,
        };
        yield return Haunts.At(place, Townsfolk.Woman, Pastime.Stroll, 1, 18, 0) with
        {
            OtherEnd = Haunts.Worker(place, Townsfolk.Woman, -0.5f, 0.5f, 0).Place,
            SleepsAtNight = true,
        };
    }

    private static IEnumerable<Haunt> AtRow(Place place, int side)
    {
        foreach (var i in (int[])[1, 3])
        {
            var ahead = HallMiddle + MarketModels.RowStalls[i];
            yield return Haunts.At(
                place,
                Sellers[i - 1],
                Pastime.TalkFirst,
                side * (MarketModels.Aisle + 1.95f),
                ahead + (0.4f * -side),
                -90 * side
            );
            yield return Haunts.At(place, Buyers[i], Pastime.TalkSecond, side * (MarketModels.Aisle - 0.2f), ahead, 90 * side) with
            {
                SleepsAtNight = true,
            };
        }
    }
}
