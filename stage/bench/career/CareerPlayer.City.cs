/*
 * Serves city orders one at a time, and RaiseCityTo repeats that, with other work between, until
 * the level is reached. ServeCity chooses and accepts an offer, gets the goods, then loads and
 * delivers until the city has no active order. The good's isLocal flag picks the factory or an
 * import, and has to pick the same way for getting and for loading. Both ways fill Bed, from which
 * DeliverToCityHall unloads.
 */
namespace Quarnby.Bench;

// The city hall's orders. He takes the one with more points, or with fewer when the city can't grow any more; an import only while he
// has the orders for it. What the factory makes he packs into crates, once he can.
internal partial class CareerPlayer
{
    private const string CrateRecipe = "crate";

    protected static CityDevelopmentManager City => CityDevelopmentManager.Instance!;

    private void RaiseCityTo(int level)
    {
        while (City.Level < level)
        {
            ServeCity();
            ClaimRewards();
            Invest();
            LookAround();
        }
    }

    private void ServeCity()
    {
        Must(City.Offers.Count > 0, "find an order at the city hall");
        var isGrowing = City.Level < City.MaxLevel;
        // One offer at or above the average is enough to keep the list: with an average of 100,
        // offers of 80 and 90 are exchanged, 80 and 100 are not.
        if (isGrowing && City.CanRerollFree && City.Offers.All(static offer => offer.PointsReward < City.AverageOrderPoints()))
            Must(City.TryRerollFree(out var kept), "ask for other orders", kept);
        // Reach is compared first, so an offer out of reach wins only if no other is within it. At
        // the top level the points are negated: of 300 and 500, -300 is the greater, so the order
        // for 300 is taken.
        var (index, order) = City
            .Offers.Index()
            .MaxBy(offer => (IsWithinReach(offer.Item), isGrowing ? offer.Item.PointsReward : -offer.Item.PointsReward));
        var (level, begun) = (City.Level, diary.PlayedSeconds);
        var (good, units) = (order.FirstLine!.Good!, order.FirstLine.Required);
        Must(City.TryAcceptOffer(index, out var refusal), "take the city's order", refusal);
        Skip(WindowSeconds);
        if (!good.isLocal)
            Import(good.goodId);
        else
        {
            if (RecipeBookManager.Instance!.CanUse(CrateRecipe))
                Provide(ResourceType.Crate, order.CratesRequired);
            Provide(good.resourceType, units);
        }
        // One truckload may not fill the order, so what remains is asked for again on each round.
        while (City.ActiveOrder is not null)
        {
            if (good.isLocal)
                LoadForCity(good.resourceType);
            else
                LoadImport(good.goodId);
            DeliverToCityHall();
        }
        diary.Count("city orders");
        CareerDiary.Tell(
            $"the city got {units} {good.goodId} for {order.PointsReward:N0} points after {(diary.PlayedSeconds - begun) / 60:0} min"
        );
        if (City.Level > level)
            diary.Note($"city level {City.Level}");
    }

    private static bool IsWithinReach(CityDevelopmentManager.CityOrder order) =>
        order.IsLocal || Contracts.HasOrders(Port.GetImportOrderCost(order.FirstLine!.Good));

    private void Provide(ResourceType good, int units)
    {
        // Only the shortfall is made: with 12 wanted and 5 in the factory's output, 7 are ordered.
        if (units - Factory.OutputUnits(good) is > 0 and var missing)
            Manufacture(good, missing);
    }

    /// <summary>The crates first, for they count only before the last of the goods.</summary>
    private void LoadForCity(ResourceType good)
    {
        DriveInto(Scenes.Find<MiniFactoryLoadingZone>()!);
        Factory.LoadVehicle(ResourceType.Crate, Bed, City.GetRemainingCrates());
        Factory.LoadVehicle(good, Bed, City.GetRemaining(good));
        Must(Bed.CurrentCount > 0, $"load {good} at the factory");
    }

    private void DeliverToCityHall()
    {
        Must(Bed.CurrentCount > 0, "bring the city anything");
        UnloadIn(CityHallDropZone.Instance!, CityHallDropZone.Instance!.OnDeliverClicked);
    }
}
