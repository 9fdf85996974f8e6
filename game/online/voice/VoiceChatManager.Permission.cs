namespace Quarnby;

// A desktop asks nobody for leave to record: the microphone opens, or it doesn't.
public sealed partial class VoiceChatManager
{
    public enum MicRequestOutcome
    {
        None,
        Granted,

        /// <summary>There is no microphone.</summary>
        Denied,

        /// <summary>There is one, and the system keeps it from the game.</summary>
        Blocked,
    }

    private const double MicOutcomeTtlSeconds = 3;

    private static (MicRequestOutcome Outcome, double At) s_micOutcome;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_micOutcome = default;

    public static bool HasMicPermission() => Microphone.IsPluggedIn;

    public static void RequestMicPermission()
    {
        Prefs.SetInt("voice.mic_requested", 1);
        var wasRecording = Microphone.IsRecording;
        var outcome =
            Microphone.Start() ? MicRequestOutcome.Granted
            : Microphone.IsPluggedIn ? MicRequestOutcome.Blocked
            : MicRequestOutcome.Denied;
        if (!wasRecording)
            Microphone.Stop();
        s_micOutcome = (outcome, Time.RealNow);
    }

    /// <summary>An outcome is told once, and only while it is fresh.</summary>
    public static MicRequestOutcome ConsumeMicRequestOutcome()
    {
        var (outcome, at) = s_micOutcome;
        s_micOutcome = default;
        return Time.RealNow - at <= MicOutcomeTtlSeconds ? outcome : MicRequestOutcome.None;
    }

    public static void OpenAppPermissionSettings()
    {
        if (!Microphone.OpenSystemSettings())
            Log.Warning($"[VoiceChat] Не открыл настройки приложения: {DeviceFacts.SystemName}");
    }
}
