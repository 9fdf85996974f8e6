namespace Quarnby.Bench;

// The reward of the day. He never pays for one that he missed.
internal sealed partial class CareerPlayer
{
    private void TakeDailyReward()
    {
        var before = Wallet.Money;
        Must(DailyRewardManager.Instance!.TryClaim(), "claim the day's reward");
        diary.Count("money from daily rewards", Wallet.Money - before);
        diary.Reward();
        Skip(HandgripSeconds);
    }
}
