using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class UnlockTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static SystemUnlockManager Unlocks => SystemUnlockManager.Instance!;
    private static List<string> Granted => Unlocks.GetSaveData().unlockedIds;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_new_game_has_the_free_gates_open_and_owns_no_permit()
    {
        Assert.All(
            ["passport", "missions", "warehouse", "trader", "leaderboard", "gemshop", "port", "heavy_wood", "heavy_stone", "heavy_metal"],
            id => Assert.Contains(id, Granted)
        );
        Assert.All(
            ["rig_tank", "logging_permit", "research_permit", "refinery_access", "forge", ""],
            id => Assert.False(Unlocks.IsUnlocked(id))
        );
        Assert.True(SystemUnlockManager.IsGateOpen(""));
        Assert.Contains("6", SystemUnlockManager.GetLockReason(SystemUnlockManager.CityTruck));
    }

    [Fact]
    public void The_markets_gate_opens_as_soon_as_it_stands()
    {
        var construction = ConstructionManager.Instance!;
        PlayerWallet.Instance!.SetMoney(1_000_000);
        var lot = construction.GetSlotById("slot_market")!;
        Assert.True(construction.StartConstruction(lot, construction.GetBuildingData(BuildingType.Market)));
        lot.ForceComplete();
        Assert.Contains("market", Granted);
    }

    [Fact]
    public void A_permit_is_announced_once_and_kept()
    {
        List<string> announced = [];
        Unlocks.OnSystemUnlocked.Join(announced.Add);
        foreach (var id in new[] { "refinery_access", "refinery_access", "gold_mine_permit", "rig_tank" })
            Unlocks.NotifyPermitBought(id);
        Assert.Equal(["refinery_access"], announced);

        _stage.Restart();
        Assert.True(PermitOffer.RefineryAccess(null).IsOwned);
        Assert.False(PermitOffer.ForHarvest(null).IsOwned);
    }

    [Fact]
    public void Who_researched_or_refined_before_there_were_permits_gets_them()
    {
        var saves = SaveManager.Instance!;
        saves.CurrentData!.research.researchedInts.Add(1);
        saves.CurrentData.missions.completedStoryIds.Add("story_build_refinery");
        saves.ApplyLoadedData();
        Assert.Contains("research_permit", Granted);
        Assert.Contains("refinery_access", Granted);
    }
}
