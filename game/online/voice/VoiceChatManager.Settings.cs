namespace Quarnby;

// What this device remembers: on or off, the microphone's volume, and who is muted.
public sealed partial class VoiceChatManager
{
    public const string PrefEnabled = "voice.enabled",
        PrefMicVolume = "voice.mic_volume",
        PrefMutedPlayers = "voice.muted_players";

    /// <summary>Percent: leaves the recording as it is.</summary>
    private const int PlainMicVolume = 50;

    private readonly HashSet<string> _mutedPlayers = [];

    public static bool VoiceEnabledSetting
    {
        get => Prefs.GetInt(PrefEnabled, 1) == 1;
        set
        {
            if (value == VoiceEnabledSetting)
                return;
            Prefs.SetInt(PrefEnabled, value ? 1 : 0);
            Log.Info($"[VoiceChat] Голосовой чат {(value ? "включён" : "выключен")} игроком.");
            if (!value)
                Instance?.SetTransmitting(false);
        }
    }

    public static int MicVolumePercent
    {
        get => Math.Clamp(Prefs.GetInt(PrefMicVolume, PlainMicVolume), 0, 100);
        set
        {
            Prefs.SetInt(PrefMicVolume, Math.Clamp(value, 0, 100));
            ApplyMicVolume();
        }
    }

    public bool VoiceEnabled => VoiceEnabledSetting;

    public bool IsPlayerMuted(string? playerId) => !string.IsNullOrEmpty(playerId) && _mutedPlayers.Contains(playerId);

    /// <summary>For this player alone, and in every room.</summary>
    public void SetPlayerMuted(string? playerId, bool muted)
    {
        if (string.IsNullOrEmpty(playerId))
            return;
        VoiceChat.Find(playerId)?.IsMuted = muted;
        if (!(muted ? _mutedPlayers.Add(playerId) : _mutedPlayers.Remove(playerId)))
            return;
        Prefs.Keep(PrefMutedPlayers, string.Join(';', _mutedPlayers));
    }

    private static void ApplyMicVolume() => VoiceChat.InputVolume = MicVolumePercent - PlainMicVolume;

    private void LoadMutedPlayers() =>
        _mutedPlayers.UnionWith(Prefs.GetText(PrefMutedPlayers).Split(';', StringSplitOptions.RemoveEmptyEntries));
}
