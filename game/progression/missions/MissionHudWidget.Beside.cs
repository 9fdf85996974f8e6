namespace Quarnby;

// What the card tells beside its task: how many rewards wait, and how long the tracked mission goes on by itself.
public sealed partial class MissionHudWidget
{
    public Button rewardsButton = null!;
    public ButtonKey rewardsKey = null!;
    public Label rewardsText = null!,
        waitText = null!;
    public Image waitIcon = null!;
    public Node waitRoot = null!;

    private void CountRewards()
    {
        var waiting = MissionManager.Instance?.GetClaimableCount() ?? 0;
        rewardsButton.Show(waiting > 0);
        rewardsText.Text = $"{waiting}";
    }

    private void ShowWait()
    {
        var tracked = MissionManager.Instance?.TrackedMission;
        var seconds = tracked is null ? 0 : MissionSteps.SecondsToWait(tracked);
        waitRoot.IsActive = seconds > 0;
        waitIcon.Sprite = Icons.Find(tracked?.Data.icon ?? "") ?? defaultMissionIcon;
        waitText.Text = TimeText.Clock(seconds);
    }
}
