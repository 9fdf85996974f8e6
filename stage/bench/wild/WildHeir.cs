/*
 * Carries out one mission at a time for WildDoer, with money, level and a little stock granted
 * beforehand so that the order of the missions doesn't matter. WildDoer calls Wake after each
 * start, then Do, and may go on with ClaimRewards and Lose. Do clears away what is left over
 * before it hands on to the inherited Do, while the overrides of Afford, Stock and TendRigs grant
 * money, goods and serviced rigs.
 */
using Quarnby.Staging;

namespace Quarnby.Bench;

/// <summary>Can pay for everything, so that he may begin with anything.</summary>
internal sealed class WildHeir(Stage stage) : CareerPlayer(stage, new CareerDiary(), worksOn: false)
{
    private const int Fortune = 90_000_000,
        Level = 40,
        SomeStock = 10;

    /// <summary>After each start of the game.</summary>
    public void Wake()
    {
        ConfirmClock();
        CollectOfflineIncome();
        CloseWindows();
        if (PlayerLevelSystem.Instance!.Level < Level)
            PlayerLevelSystem.Instance.LoadState(Level, 0, 0);
    }

    /// <summary>
    /// Hides the inherited Do and doesn't override it, so a call from within the base class gets
    /// the plain one, without this preparation.
    /// </summary>
    public new void Do(MissionData mission)
    {
        Wallet.SetMoney(Fortune);
        if (Loot.GetContainerCount(Loot.DefaultContainer) < 1)
            Loot.AddContainers(Loot.DefaultContainer!.containerId, 1, "wild");
        CloseWindows();
        // What is left of a deed that he broke off, or was given for another, would be in the way.
        Hands.DropCargoNearby();
        foreach (var (good, units) in Warehouse.GetAllResources())
            Warehouse.TrySpendResource(good, units);
        Stock(ResourceType.Wood, SomeStock);
        Garage.SetActiveVehicle(LargestTruck);
        if (Truck.GetInChildren<VehicleCargo>() is not { Capacity: > 0 })
            BuyModel(FirstTruck);
        foreach (var good in Enum.GetValues<ResourceType>())
            Bed.RemoveUnits(good, int.MaxValue);
        base.Do(mission);
        Wait(1);
    }

    public new void ClaimRewards() => base.ClaimRewards();

    /// <summary>Whatever can be sold, dismissed or used up again.</summary>
    public void Lose(int what)
    {
        // WildDoer draws 0 to 11, so one call in four comes to a case and the others lose nothing.
        // The lists are copied because selling or firing may change them during the loop.
        switch (what)
        {
            case 0:
                foreach (var vehicle in Garage.GetAllVehicles().ToList())
                    Garage.TrySellVehicle(vehicle, out _, out _);
                break;
            case 1:
                foreach (var trailer in TrailerManager.Instance!.SpawnedTrailers.ToList())
                    TrailerManager.Instance.TrySellTrailer(trailer, out _, out _);
                break;
            case 2:
                foreach (var employee in Staff.AllStaff.ToList())
                    Staff.FireStaff(employee);
                break;
        }
    }

    protected override void Afford(int price) => Wallet.SetMoney(Fortune);

    protected override void Stock(ResourceType material, int units)
    {
        // With 4 of 10 units stored, 6 are missing. Free space is read anew before each other
        // good, so whole stocks are given up one by one only until the 6 fit.
        var missing = units - Warehouse.GetAmount(material);
        foreach (var (good, stored) in Warehouse.GetAllResources())
            if (good != material && Warehouse.FreeSpace < missing)
                Warehouse.TrySpendResource(good, stored);
        Warehouse.AddResource(material, missing);
    }

    /// <summary>By hand, without a landman.</summary>
    protected override void TendRigs(bool forAbsence = false)
    {
        foreach (var rig in Rigs)
        {
            rig.ServiceFree(repair: true, rig.MaxFuel, out _, out _);
            rig.TryStartProduction();
        }
    }
}
