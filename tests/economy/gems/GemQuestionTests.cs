using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GemQuestionTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static HardCurrencyConfirmUI Dialog => HardCurrencyConfirmUI.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_skip_costs_by_the_time_left_when_it_is_confirmed()
    {
        Wallet.SetGems(20);
        var refunded = 0;
        GemTimerSkip.Request(GemTimerSkip.KindRefinery, "Skip", "", 1800, () => refunded = GemTimerSkip.RefundDifference(15, 600, ""));
        _stage.Run(0.1);
        _stage.Tap("Confirm");
        Assert.Equal((10, 15, false), (refunded, Wallet.Gems, Dialog.IsVisible));
    }

    [Fact]
    public void Gems_that_just_arrived_are_not_spent_by_a_stray_click()
    {
        Wallet.SetGems(5);
        var bought = 0;
        Dialog.Show("Slot", "", 10, () => bought++);
        Assert.False(Dialog.confirmButton.IsInteractable);
        Wallet.AddGems(5);
        Dialog.confirmButton.Click();
        Assert.Equal((0, 10), (bought, Wallet.Gems));
        _stage.Run(0.7);
        _stage.Press(Key.Enter);
        Assert.Equal((1, 0), (bought, Wallet.Gems));
    }

    [Fact]
    public void A_question_that_is_replaced_or_escaped_is_cancelled_and_a_hidden_one_is_not()
    {
        var answers = "";
        Dialog.Show("A", "", 0, null, () => answers += "A");
        Dialog.Show("B", "", 0, null, () => answers += "B");
        _stage.Run(0.1);
        _stage.Press(Key.Escape);
        Dialog.Show("C", "", 0, null, () => answers += "C");
        Dialog.Hide();
        Assert.Equal("AB", answers);
    }

    [Fact]
    public void Prices_round_up_and_short_waits_are_not_for_sale()
    {
        float[] minutes = [0, 2.01f, float.PositiveInfinity];
        Assert.Equal([1, 3, 1], minutes.Select(left => GemSpeedUpHelper.GetSpeedUpPrice(left)));
        Assert.Equal((1, 15), (GemTimerSkip.Price(61), GemTimerSkip.Price(1800)));
        Assert.Equal(
            (false, false, true),
            (GemTimerSkip.Qualifies(540, 540), GemTimerSkip.Qualifies(600, 59), GemTimerSkip.Qualifies(600, 60))
        );
    }
}
