namespace Quarnby;

/// <summary>Lets those in a room talk, louder the nearer they stand. The microphone is open only while the talk button is held.</summary>
public sealed partial class VoiceChatManager : Manager<VoiceChatManager>, ISparedByHardReset
{
    private const float SpeakingPeriod = 0.25f;

    public bool enableDebugLogs = true;

    private readonly VoiceCallVolumeSync _volumeSync = new();
    private bool _wantTransmit;

    public static bool IsCompiledIn => true;

    /// <summary>Empty until the server has named this installation.</summary>
    public static string LocalVoiceId => GameServicesManager.Instance?.PlayerId ?? "";

    public bool InRoomChannel => VoiceChat.Channel is not null;
    public bool IsTransmitting => _wantTransmit && InRoomChannel;

    /// <summary>The player counts too.</summary>
    public int ChannelParticipantCount => InRoomChannel ? VoiceChat.Participants.Count : 0;
    public bool SelfSpeechDetected => VoiceChat.Self is { IsSpeechDetected: true };
    public bool LocalSpeechDetected => IsTransmitting && SelfSpeechDetected;

    [AtStart(StartStage.AfterFirstScene)]
    private static void AutoSpawn()
    {
        if (Instance is null && Scenes.All.Count > 0)
            Scenes.Active.Add("VoiceChatServices").Add<VoiceChatManager>();
    }

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        LoadMutedPlayers();
        Listen(VoiceChat.ChannelJoined, OnChannelJoined);
        Listen(VoiceChat.ChannelLeft, OnChannelLeft);
        Listen(VoiceChat.ParticipantAdded, OnParticipantAdded);
        Listen(VoiceChat.ParticipantRemoved, OnParticipantRemoved);
    }

    protected override void Started()
    {
        ApplyMicVolume();
        Run(Every(ReconcilePeriod, Reconcile));
        Run(Every(SpeakingPeriod, RouteSpeaking));
        Run(Every(PositionPushPeriod, PushPosition));
    }

    protected override void Destroyed()
    {
        _volumeSync.Dispose();
        if (InRoomChannel)
            _ = VoiceChat.Leave();
    }

    /// <summary>A microphone that can't be opened leaves it off, and an outcome to be consumed.</summary>
    public void SetTransmitting(bool on)
    {
        _wantTransmit = on;
        ApplyInputMute();
        UpdateLocalIndicator();
    }

    public void ApplyInputMute()
    {
        if (!IsTransmitting || !VoiceEnabled)
            VoiceChat.MuteInput();
        else if (!VoiceChat.UnmuteInput())
        {
            _wantTransmit = false;
            RequestMicPermission();
        }
    }

    public void UpdateLocalIndicator()
    {
        if (IsTransmitting)
            LocalVoiceIndicatorRig.GetOrCreate()?.SetState(true, SelfSpeechDetected);
        else
            LocalVoiceIndicatorRig.Instance?.SetState(false, false);
    }

    /// <summary>False for one who is not in the channel; whether he is muted is told even then.</summary>
    public bool TryGetParticipantState(string? playerId, out bool speaking, out bool mutedLocally)
    {
        var participant = VoiceChat.Find(playerId);
        (speaking, mutedLocally) = (IsHeard(participant), IsPlayerMuted(playerId));
        return participant is not null;
    }

    private static bool IsHeard(VoiceParticipant? participant) => participant is { IsSpeechDetected: true, IsMuted: false };

    private static IEnumerator<Wait> Every(float realSeconds, Action step)
    {
        while (true)
        {
            yield return Wait.RealSeconds(realSeconds);
            step();
        }
    }

    private void RouteSpeaking()
    {
        // The microphone has failed after all.
        if (IsTransmitting && VoiceChat.IsInputMuted)
            ApplyInputMute();
        UpdateLocalIndicator();
        _volumeSync.Tick();
        if (VoiceChat.Participants.Count == 0)
            return;
        var views = RemoteAvatarView.Active;
        for (var i = 0; i < views.Count; i++)
            views[i].Live?.SetVoiceSpeaking(IsHeard(SpeakerOf(views[i])));
    }

    private static VoiceParticipant? SpeakerOf(RemoteAvatarView view)
    {
        var participants = VoiceChat.Participants;
        for (var i = 0; i < participants.Count; i++)
            if (!participants[i].IsSelf && view.MatchesVoiceId(participants[i].PlayerId))
                return participants[i];
        return null;
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[VoiceChat] {line}");
    }
}
