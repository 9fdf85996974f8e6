using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentPurchasesTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public void Dispose() => _stage.Dispose();

    private static TalentManager Talents => TalentManager.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    private void OpenWithPointsSpent(int freeRespecs, bool asList = false)
    {
        ProfessionManager.Instance!.DebugSetLevel(ProfessionType.Oil, 3);
        Talents.LoadFromSave(new() { freeRespecs = freeRespecs });
        Talents.TryAddPoints("oil_speed", 3);
        Talents.Commit(3);
        if (asList)
            TalentPanelUI.Open();
        else
            TalentTreePanelUI.Open();
        _stage.Run(0.5);
    }

    private void Tap(string button)
    {
        _stage.Tap(button);
        _stage.Run(0.5);
    }

    private void PayGems() => Tap(HardCurrencyConfirmUI.Instance!.confirmButton.Node.Name);

    [Theory]
    [InlineData(0, false, 6000)]
    [InlineData(0, true, 6000)]
    [InlineData(1, false, 0)]
    public void Retraining_takes_a_second_press_that_is_neither_a_double_click_nor_late(int freeRespecs, bool asList, int price)
    {
        Wallet.SetMoney(10_000);
        OpenWithPointsSpent(freeRespecs, asList);
        _stage.Tap("RespecMoney");
        Tap("RespecMoney");
        Assert.True(_stage.Sees(Loc.Get("talent_respec_again")));
        _stage.Run(4);
        Tap("RespecMoney");
        Assert.Equal((3, 10_000), (Talents.GetTotalSpent(), Wallet.Money));

        Tap("RespecMoney");
        _stage.Kill();
        Assert.Equal((0, 0, 10_000 - price), (Talents.GetTotalSpent(), Talents.FreeRespecs, Wallet.Money));
    }

    [Fact]
    public void Empty_pockets_are_refused_and_gems_retrain_instead()
    {
        Wallet.SetMoney(0);
        Wallet.AddGems(Talents.RespecGemsCost);
        var left = Wallet.Gems - Talents.RespecGemsCost;
        OpenWithPointsSpent(freeRespecs: 0);
        Tap("RespecMoney");
        Assert.True(_stage.Sees(Loc.Get("talent_toast_no_money", $"{Talents.RespecMoneyCost:N0}")));
        Tap("RespecGems");
        PayGems();
        _stage.Kill();
        Assert.Equal((0, left), (Talents.GetTotalSpent(), Wallet.Gems));
    }

    [Fact]
    public void The_second_set_is_bought_then_switched_to_and_coming_back_early_costs_gems()
    {
        Wallet.AddGems(1000);
        var left = Wallet.Gems - Talents.SecondSetGemsCost;
        OpenWithPointsSpent(freeRespecs: 0);
        Tap("TalentSet");
        PayGems();
        Tap("TalentSet");
        Assert.Equal((1, 0, left), (Talents.ActiveSetIndex, Talents.GetTotalSpent(), Wallet.Gems));

        Assert.True(Talents.CanSkipSetSwitchCooldown(out var price));
        Tap("TalentSet");
        PayGems();
        _stage.Kill();
        Assert.Equal((0, 3, left - price), (Talents.ActiveSetIndex, Talents.GetTotalSpent(), Wallet.Gems));
    }
}
