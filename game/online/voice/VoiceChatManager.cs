namespace Quarnby;

[Pending]
public sealed class VoiceChatManager : Manager<VoiceChatManager>, ISparedByHardReset
{
    public static int MicVolumePercent
    {
        get => 50;
        set { }
    }

    public static bool VoiceEnabledSetting
    {
        get => true;
        set { }
    }
}
