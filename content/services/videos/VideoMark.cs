namespace Quarnby.Content;

/// <summary>The camera on a button that offers something for a video. A VIP, who needs none, sees the crown there.</summary>
internal sealed class VideoMark : Component
{
    private const string Camera = "video";

    public RewardedPointId point;

    protected override void Activated()
    {
        WhileActive.Listen(VipManager.OnVipChanged, Show);
        Show();
    }

    public static void AddTo(Component button, RewardedPointId point) =>
        button
            .Node.GetAllInChildren<Image>(evenInactive: true)
            .Find(static image => image.Sprite == Icons.Get(Camera))!
            .Node.Add<VideoMark>(mark => mark.point = point);

    private void Show() =>
        Get<Image>()!.Sprite = Icons.Get(VipPerks.AdSkipFor(RewardedPointsManager.GetPlacement(point)) ? "crown" : Camera);
}
