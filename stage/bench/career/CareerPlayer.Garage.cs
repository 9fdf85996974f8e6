/*
 * Buys garage slots, raises the house when a slot demands it, and improves other buildings.
 * BuyGarageSlot secures the whole price first, then raises the house if needed, then stocks the
 * slot's materials and buys. TryImproveBuilding stands apart from that path and buys at most one
 * level a call.
 */
namespace Quarnby.Bench;

// Slots for vehicles, and uncle's house, whose levels open them.
internal partial class CareerPlayer
{
    private static BuildingLevelManager Levels => BuildingLevelManager.Instance!;

    private static int GarageSlotPrice()
    {
        Must(Garage.GetNextSlotInfo(out var money, out _, out _, out _, out var houseLevel), "find another slot for sale");
        // Money only, without materials. A slot for 1,000 that needs a higher house level, with
        // the upgrade at 4,000, comes to 5,000.
        return money + (houseLevel > Levels.HouseLevel ? Levels.GetHouseUpgradeCost() : 0);
    }

    /// <summary>A vehicle that he has won may wait for the same spot.</summary>
    private void MakeRoomInGarage()
    {
        // Checked again a second after each purchase, as the new slot may be taken at once.
        while (!Garage.HasFreeSpot)
        {
            BuyGarageSlot();
            Wait(1);
        }
    }

    private void BuyGarageSlot()
    {
        Afford(GarageSlotPrice());
        Must(Garage.GetNextSlotInfo(out _, out var wood, out var stone, out var metal, out var houseLevel), "find another slot for sale");
        if (houseLevel > Levels.HouseLevel)
            RaiseHouse();
        // Stocked only after the house is raised, since that draws on the same three materials.
        Stock(wood, stone, metal);
        Must(Garage.TryPurchaseNextSlot(out var refusal), "buy a garage slot", refusal);
        diary.Count("garage slots bought");
    }

    private void RaiseHouse()
    {
        Levels.GetUpgradeResourceCost(Levels.HouseLevel, out var wood, out var stone, out var metal);
        Stock(wood, stone, metal);
        Must(Levels.TryUpgradeHouse(out var refusal), "raise uncle's house", refusal);
    }

    /// <summary>The cheapest next level, once it costs a quarter of what he has.</summary>
    private bool TryImproveBuilding()
    {
        // Sorted by cost before the test, so the first that passes is the cheapest: a level for
        // 500 needs CanSpare(2000).
        var building = Enum.GetValues<BuildingType>()
            .Where(static type => Levels.CanUpgradeBuilding(type, out _, out _))
            .OrderBy(Levels.GetBuildingUpgradeCost)
            .FirstOrDefault(static type => CanSpare(4 * Levels.GetBuildingUpgradeCost(type)));
        // Nothing is improved before the smelter stands. True is returned only after a level was
        // bought.
        if (!Levels.CanUpgradeBuilding(building, out _, out _) || !Construction.HasBuilding(BuildingType.Smelter))
            return false;
        Levels.GetUpgradeResourceCost(Levels.GetLevel(building), out var wood, out var stone, out var metal);
        Stock(wood, stone, metal);
        Must(Levels.TryUpgradeBuilding(building, out var refusal), $"raise the {building}", refusal);
        diary.Count("levels of buildings bought");
        return true;
    }
}
