namespace Quarnby.Bench;

// The city hall's orders. He takes the one with more points, an import only while he has the orders for it.
internal sealed partial class CareerPlayer
{
    private static CityDevelopmentManager City => CityDevelopmentManager.Instance!;

    private void RaiseCityTo(int level)
    {
        while (City.Level < level)
        {
            ServeCity();
            ClaimRewards();
        }
    }

    private void ServeCity()
    {
        Must(City.Offers.Count > 0, "find an order at the city hall");
        var (index, order) = City.Offers.Index().MaxBy(static offer => (IsWithinReach(offer.Item), offer.Item.PointsReward));
        var (good, units) = (order.FirstLine!.Good!, order.FirstLine.Required);
        Must(City.TryAcceptOffer(index, out var refusal), "take the city's order", refusal);
        Skip(WindowSeconds);
        if (!good.isLocal)
            Import(good.goodId);
        else if (units - Factory.OutputUnits(good.resourceType) is > 0 and var missing)
            Manufacture(good.resourceType, missing);
        while (City.ActiveOrder is not null)
        {
            if (good.isLocal)
                LoadAtFactory(good.resourceType, City.GetRemaining(good.resourceType));
            else
                LoadImport(good.goodId);
            DeliverToCityHall();
        }
        diary.Count("city orders");
    }

    private static bool IsWithinReach(CityDevelopmentManager.CityOrder order) =>
        order.IsLocal || Contracts.HasOrders(Port.GetImportOrderCost(order.FirstLine!.Good));

    private void LoadAtFactory(ResourceType good, int units)
    {
        DriveInto(Scenes.Find<MiniFactoryLoadingZone>()!);
        Must(Factory.LoadVehicle(good, Bed, units) > 0, $"load {good} at the factory");
    }

    private void DeliverToCityHall()
    {
        Must(Bed.CurrentCount > 0, "bring the city anything");
        UnloadIn(CityHallDropZone.Instance!, CityHallDropZone.Instance!.OnDeliverClicked);
    }
}
