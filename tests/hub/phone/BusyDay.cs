using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>A company with everything running at once.</summary>
internal static class BusyDay
{
    public static void Begin(Stage stage)
    {
        ManagementSetup.FillAllPages(stage);
        PlayerWallet.Instance!.AddMoney(2_000_000);
        PlayerWallet.Instance.AddGems(900);
        SystemUnlockManager.Instance!.DebugUnlockAll();
        Lab.KnowEverything();
        PortScenes.Trade.LoadFromSave(PortScenes.BusyDay(hasSecondSlot: true));
        PortScenes.CityOrders("medicine", 6);
        StartBuilding(BuildingType.Sawmill);
        StartRefining();
        var factory = MiniFactoryController.Instance!;
        factory.DebugAddAllInputs(20);
        Assert.Contains(
            factory.Recipes,
            recipe => factory.EvaluateStart(recipe) == MiniFactoryController.JobState.Running && factory.TryEnqueue(recipe, 3, out _, out _)
        );
        stage.Run(1.2);
        Assert.Contains(PortScenes.Contracts.Npcs, npc => npc.HasOffer && PortScenes.Contracts.TryAcceptOffer(npc.Data.npcId, out _));
        stage.Run(0.5);
    }

    public static BuildingSlot StartBuilding(BuildingType type)
    {
        var construction = ConstructionManager.Instance!;
        var slot = construction.RegisteredSlots.First(slot => slot.IsEmpty && slot.AllowedBuildingType == type);
        Assert.True(construction.StartConstruction(slot, construction.GetBuildingData(type)));
        return slot;
    }

    public static RefineryLine StartRefining()
    {
        SystemUnlockManager.Instance!.DebugUnlock(SystemUnlockManager.RefineryAccess);
        var refinery = RefineryController.All[0];
        refinery.AddCrude(20);
        Assert.True(refinery.TrySetValve(refinery.Lines[0], open: true));
        return refinery.Lines[0];
    }

    /// <summary>Its line is open, and has no room for what it would make.</summary>
    public static RefineryController FillRefinery()
    {
        var refinery = RefineryController.All[0];
        refinery.Lines[0].stored = refinery.ProductCapacity;
        StartRefining();
        return refinery;
    }
}
