namespace Quarnby;

[Pending]
public sealed class VoiceSpeakingIndicator : Component
{
    public static VoiceSpeakingIndicator Create(Node parent) => new Node("VoiceIndicator", parent).Add<VoiceSpeakingIndicator>();

    public void Show() => Node.IsActive = true;

    public void HideNow() => Node.IsActive = false;
}
