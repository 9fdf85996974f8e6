using Quarnby.Staging;

namespace Quarnby.Tests;

public class OfflineIncomeTests
{
    private static OilRigController Rig => OilRigController.All[0];
    private static OfflineIncomeManager Income => OfflineIncomeManager.Instance!;

    [Fact]
    public void An_absence_is_paid_once_and_up_to_four_hours()
    {
        using var stage = Stage.NewGame();
        var money = PlayerWallet.Instance!.Money;
        Rig.LoadFromSave(
            new()
            {
                rigTier = 3,
                tankLevel = 1,
                currentFuel = 20,
                currentCondition = 100,
                isRunning = true,
            }
        );
        stage.Restart(away: TimeSpan.FromHours(9));
        stage.Run(0.5);
        // 504 barrels at an eighth of 720, and the tank is full.
        Assert.Equal((43_546, 20, money), (Income.PendingMoney, Rig.TankAmount, PlayerWallet.Instance!.Money));
        stage.Kill();
        stage.Run(0.5);
        Assert.Equal(43_546, Income.PendingMoney);
        stage.Tap("OfflineIncomeChip");
        stage.Run(0.3);
        stage.Tap("CollectIncome");
        stage.Run(0.5);
        stage.Restart();
        stage.Run(0.5);
        Assert.Equal((0, money + 43_546), (Income.PendingMoney, PlayerWallet.Instance!.Money));
        Assert.False(stage.Sees("OfflineIncomeChip"));
    }

    [Theory]
    [InlineData(20, false, false)]
    [InlineData(60, true, false)]
    [InlineData(480, true, true)]
    public void A_long_sleep_of_the_machine_is_an_absence(int minutes, bool isPaid, bool wentBeyondLimit)
    {
        using var stage = Stage.NewGame();
        Rig.LoadFromSave(
            new()
            {
                rigTier = 3,
                currentFuel = 20,
                currentCondition = 100,
                isRunning = true,
            }
        );
        stage.Run(0.5);
        GameLoop.Pause(true);
        var clock = Time.DeviceClock;
        Time.DeviceClock = () => clock().AddMinutes(minutes);
        GameLoop.Pause(false);
        stage.Run(0.5);
        Assert.Equal((isPaid, wentBeyondLimit), (Income.PendingMoney > 0, Income.MissedMoney > 0));
    }
}
