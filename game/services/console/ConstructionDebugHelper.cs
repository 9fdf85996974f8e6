/*
 * Checks, in order, what a purchase depends on: the warehouse, the wallet, the construction
 * manager and the data of the building under test. The first one missing is logged as an error and
 * ends the check, so one run names one missing thing. Only when all four are there is CanAfford
 * asked, and a refusal goes to TellWhatLacks with a flag for money and a flag for resources.
 */
namespace Quarnby;

/// <summary>Tells the log why a building can't be paid for. Silence means that all is well.</summary>
[Unplaced("A developer adds it, and calls it from the debugger.")]
public sealed class ConstructionDebugHelper : Component
{
    public BuildingType buildingToTest = BuildingType.Office;

    public void DiagnoseConstruction()
    {
        // Each pattern both tests an instance and names it, so the last branch can use warehouse,
        // wallet and building without further null checks.
        if (ResourceWarehouse.Instance is not { } warehouse)
            Log.Error("❌ ResourceWarehouse.Instance == NULL!", this);
        else if (PlayerWallet.Instance is not { } wallet)
            Log.Error("❌ PlayerWallet.Instance == NULL!", this);
        else if (ConstructionManager.Instance is not { } construction)
            Log.Error("❌ ConstructionManager.Instance == NULL!", this);
        else if (construction.GetBuildingData(buildingToTest) is not { } building)
            Log.Error($"❌ BuildingData для {buildingToTest} не найден в каталоге!", this);
        else if (!building.CanAfford())
            TellWhatLacks(wallet.Money < building.moneyCost, !warehouse.HasResources(building.GetResourceRequirements()));
    }

    public void ShowAllResources()
    {
        if (ResourceWarehouse.Instance is null)
            Log.Error("ResourceWarehouse.Instance == NULL!", this);
    }

    public void ShowOfficeRequirements()
    {
        if (ConstructionManager.Instance is not { } construction)
            Log.Error("ConstructionManager.Instance == NULL!", this);
        else if (construction.GetBuildingData(BuildingType.Office) is null)
            Log.Error("BuildingData для Office не найден!", this);
    }

    /// <summary>
    /// The flags are independent, so both warnings may come from one call. With neither set,
    /// CanAfford refused for something other than the two comparisons made by the caller, which is
    /// why that case is an error and not a warning.
    /// </summary>
    private void TellWhatLacks(bool lacksMoney, bool lacksResources)
    {
        if (lacksMoney)
            Log.Warning("⚠️ Не хватает денег", this);
        if (lacksResources)
            Log.Warning("⚠️ Не хватает ресурсов", this);
        if (!lacksMoney && !lacksResources)
            Log.Error("⚠️ СТРАННО: деньги и ресурсы есть, но CanAfford() = false. Возможно баг!", this);
    }
}
