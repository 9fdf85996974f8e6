/*
 * Cuts the game off after a deal that touches two records, such as wallet and rig, while a save is
 * made in the middle of it. The constructor saves a rich wallet and then joins a quick save to
 * every gain of experience. Each test makes one deal, calls Kill and compares both sides in the
 * game that comes back.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Whoever hears of experience may save at once: also then, no deal is on the disk halfway when the power fails.</summary>
public sealed class SaveInBetweenTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public SaveInBetweenTests()
    {
        Wallet.AddMoney(1_000_000);
        SaveManager.Instance!.Save();
        PlayerLevelSystem.Instance!.OnExpGained.Join(static _ => SaveManager.Instance?.QuickSave());
    }

    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static OilRigController Rig => OilRigController.All[0];
    private static PlayerInteraction Player => PlayerInteraction.Local!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_rig_that_was_paid_for_is_repaired()
    {
        Rig.ForceBreakdown();
        // The price is taken before the repair, since afterwards there is nothing left to preview.
        var paid = Wallet.Money - Rig.GetRepairCostPreview();
        Assert.True(Rig.TryRepair());
        _stage.Kill();
        Assert.Equal((paid, false), (Wallet.Money, Rig.NeedsRepair));
    }

    [Fact]
    public void A_canister_is_in_the_rig_alone()
    {
        Rig.LoadFromSave(new() { currentFuel = 2, currentCondition = 100 });
        Player.Carry!.TryPickUpCanister(Resources.Load<Node>("Cargo/Canister")!.Copy().Get<FuelCanister>());
        Rig.ItemInteract(Player);
        _stage.Kill();
        // More than 2 of fuel means the canister was emptied into the rig, so it must not lie in
        // the world as well.
        Assert.Equal((true, 0), (Rig.CurrentFuel > 2, Scenes.FindAll<FuelCanister>().Count()));
    }

    [Fact]
    public void A_claimed_mission_has_paid_all_that_it_promised()
    {
        var missions = MissionManager.Instance!;
        var mission = missions.AllMissions.First(static m => m.Data.reward is { exp: > 0, orders: > 0 });
        missions.DebugCompleteMission(mission.Data.missionId);
        var orders = ContractManager.Instance!.Orders;
        Assert.True(missions.TryClaimReward(mission));
        _stage.Kill();
        // Either outcome is allowed, claimed with the orders added or unclaimed without them. Only
        // a mixture fails.
        var isClaimed = MissionManager.Instance!.GetMission(mission.Data.missionId)!.Status == MissionStatus.Claimed;
        Assert.Equal(isClaimed ? orders + mission.Data.reward!.orders : orders, ContractManager.Instance!.Orders);
    }
}
