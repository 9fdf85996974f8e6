namespace Quarnby;

/// <summary>A button that offers something for a video.</summary>
[Pending]
public sealed class RewardedButtonUI : Component
{
    public RewardedPointId pointId;

    /// <summary>A video was asked for, and is loading or showing.</summary>
    public bool IsRequestPending => false;

    /// <summary>A button that looks like the template; none as long as there are no videos.</summary>
    public static RewardedButtonUI? CreateFromTemplate(
        Button template,
        Node parent,
        string name,
        RewardedPointId point,
        string key,
        string fallback,
        bool showRemaining
    ) => null;

    public void Bind(Action? onReward, Action? onNotRewarded) { }

    public void Configure(RewardedPointId point, string key, string fallback) => pointId = point;

    public void SetLabelOverride(string? text, string? vipText = null) { }

    public void SetHostStatus(string? status) { }

    public void SetHostVisible(bool visible) { }
}
