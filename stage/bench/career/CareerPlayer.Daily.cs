namespace Quarnby.Bench;

// The reward of the day. He never pays for one that he missed.
internal partial class CareerPlayer
{
    private void TakeDailyReward()
    {
        Must(DailyRewardManager.Instance!.TryClaim(), "claim the day's reward");
        diary.Reward();
        Skip(HandgripSeconds);
    }
}
