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

    public static string LocalVoiceId => "";
    public bool IsTransmitting => false;

    public static void NotifyRoomJoined(string rawChannelId) { }

    public static void NotifyRoomLeft() { }

    public bool TryGetParticipantState(string voiceId, out bool speaking, out bool mutedLocally)
    {
        (speaking, mutedLocally) = (false, false);
        return false;
    }

    public bool IsPlayerMuted(string voiceId) => false;

    public void SetPlayerMuted(string voiceId, bool muted) { }
}
