namespace Quarnby.Tests;

public class BalanceTests
{
    private static GameBalanceConfig Validated(Action<GameBalanceConfig> edit)
    {
        var balance = new GameBalanceConfig();
        edit(balance);
        balance.Validate();
        return balance;
    }

    [Fact]
    public void The_values_in_the_code_and_in_the_balance_file_are_legal()
    {
        // The file can only be found where the game has started.
        using var stage = Staging.Stage.NewGame();
        using var log = new CaughtLog();
        foreach (var balance in new[] { new GameBalanceConfig(), Content.Balance.Load() })
        {
            var before = RecordJson.Write(balance);
            balance.Validate();
            Assert.Equal(before, RecordJson.Write(balance));
        }
        Assert.Empty(log.Warnings);
    }

    [Fact]
    public void Lists_are_restored_sorted_and_made_to_rise()
    {
        Assert.Equal([2, 5, 20], Validated(b => b.inventoryLevelSlotLevels = [20, 1, 5]).inventoryLevelSlotLevels);
        Assert.Equal([5, 6, 7, 40], Validated(b => b.contractTrustThresholds = [5, 3, 3, 40]).contractTrustThresholds);
        Assert.Equal([2, 5, 10, 20], Validated(b => b.contractTrustThresholds = []).contractTrustThresholds);
        Assert.Equal([1, 10, 3], Validated(b => b.dailyAdMoneyMultByLeague = [0, 15, 3]).dailyAdMoneyMultByLeague);
        Assert.Equal([2], Validated(b => b.dailyAdMoneyMultByLeague = null!).dailyAdMoneyMultByLeague);
        Assert.Equal([1, 25], Validated(b => b.casinoChipDenominations = [0, 25]).casinoChipDenominations);
        Assert.Equal([], Validated(b => b.warehouseRentGemsCosts = null!).warehouseRentGemsCosts);
    }

    [Fact]
    public void Values_that_hang_on_others_follow_them()
    {
        var trader = Validated(b => b.traderLotUnits = 50);
        Assert.Equal(
            (20, 23, 31, 35, 35),
            (
                trader.traderLotUnits,
                trader.traderBarrelsPerWoodLot,
                trader.traderBarrelsPerStoneLot,
                trader.traderBarrelsPerMetalLot,
                trader.traderDepositCapBarrels
            )
        );
        var contracts = Validated(b => b.contractMoneyRewardMult = 3);
        Assert.Equal((1.5f, 1.5f), (contracts.contractMoneyRewardMult, contracts.contractCraftRewardMultSimple));
        Assert.Equal(28, Validated(b => b.marketDealNoManagerGoodChance = 10).marketDealNoManagerGoodChance);
        Assert.Equal(357.142853f, Validated(b => b.marketDealBuyMoneyPerOrder = 1000).marketDealBuyMoneyPerOrder);
        Assert.Equal(
            (250, 400),
            (Validated(b => b.vipTalentTotalCap = 100).vipTalentTotalCap, Validated(b => b.vipTalentTotalCap = 500).vipTalentTotalCap)
        );
        Assert.Equal(
            (1f, 0f),
            (
                Validated(b => b.offlineMissedHorizonHours = 0.001f).offlineMissedHorizonHours,
                Validated(b => b.offlineMissedHorizonHours = -1).offlineMissedHorizonHours
            )
        );
        Assert.Equal(
            (1, 1),
            Validated(b => (b.rigTankCapacityL1, b.rigTankCapacityL2) = (0, -3)) is var tanks
                ? (tanks.rigTankCapacityL1, tanks.rigTankCapacityL2)
                : default
        );
    }

    [Fact]
    public void Contracts_that_pay_better_than_a_sale_are_reported()
    {
        using var log = new CaughtLog();
        Validated(b => b.contractMoneyRewardMult = 0.9f);
        Assert.StartsWith("[GameBalanceConfig] Доверие +20% × contractMoneyRewardMult 0.9", Assert.Single(log.Warnings));
    }
}
