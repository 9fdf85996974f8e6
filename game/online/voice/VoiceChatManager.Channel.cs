using static System.FormattableString;

namespace Quarnby;

// The channel follows the room, and the player's place in it follows the player.
public sealed partial class VoiceChatManager
{
    /// <summary>Metres: silent beyond the first, at full volume within the second.</summary>
    public const int AudibleDistance = 60,
        ConversationalDistance = 3;

    private const float AudioFadeIntensity = 1;
    private const float ReconcilePeriod = 0.5f,
        PositionPushPeriod = 0.3f,
        JoinRetrySeconds = 10;
    private const int LongestPlainName = 52;

    private string? _targetChannel;
    private bool _busy;
    private double _nextAttemptAt;
    private bool _positionErrorLogged;

    /// <summary>Four digits by which developers see that two games are in the same channel.</summary>
    public string ChannelBadgeCode { get; private set; } = "";

    public static void NotifyRoomJoined(string? rawId)
    {
        if (Instance is not { } voice || string.IsNullOrEmpty(rawId))
            return;
        voice._targetChannel = SanitizeChannelName($"qb.{rawId}");
        voice.Note($"Целевой voice-канал: {voice._targetChannel}");
    }

    public static void NotifyRoomLeft()
    {
        Instance?._targetChannel = null;
        Instance?.SetTransmitting(false);
    }

    /// <summary>Short and of plain characters. A hash keeps names apart that had to be changed.</summary>
    public static string SanitizeChannelName(string raw)
    {
        var name = string.Concat(raw.Take(LongestPlainName).Select(static c => char.IsAsciiLetterOrDigit(c) || c is '.' or '_' ? c : '-'));
        return name == raw ? name : $"{name}.{Fnv.Hash(raw):x8}";
    }

    private static string ComputeBadgeCode(string channel) =>
        $"{(ushort)Fnv.Hash(Invariant($"{channel}|{AudibleDistance}|{ConversationalDistance}|{AudioFadeIntensity}")):x4}";

    private void Reconcile()
    {
        var desired = VoiceEnabled ? _targetChannel : null;
        if (_busy || Time.RealNow < _nextAttemptAt || desired == VoiceChat.Channel)
            return;
        if (InRoomChannel)
            LeaveChannel();
        else if (Rooms.InRoom && GameServicesManager.Instance is { IsReady: true })
            JoinChannel(desired!);
    }

    private void JoinChannel(string channel)
    {
        _busy = true;
        VoiceChat
            .Join(channel, ConversationalDistance, AudibleDistance)
            .Then(
                () => _busy = false,
                refusal =>
                {
                    Log.Warning($"[VoiceChat] Джойн канала не удался: {refusal.Reason}");
                    (_busy, _nextAttemptAt) = (false, Time.RealNow + JoinRetrySeconds);
                }
            );
    }

    private void LeaveChannel()
    {
        _busy = true;
        VoiceChat
            .Leave()
            .Then(
                () => _busy = false,
                refusal =>
                {
                    Log.Warning($"[VoiceChat] Выход из канала: {refusal.Reason}");
                    _busy = false;
                }
            );
    }

    private void OnChannelJoined(string channel)
    {
        ChannelBadgeCode = ComputeBadgeCode(channel);
        PushPosition();
        ApplyInputMute();
        Note($"В voice-канале: {channel} (код {ChannelBadgeCode})");
    }

    private void OnChannelLeft(string channel)
    {
        ChannelBadgeCode = "";
        Note($"Покинули voice-канал: {channel}");
    }

    private void OnParticipantAdded(VoiceParticipant participant)
    {
        participant.IsMuted = !participant.IsSelf && IsPlayerMuted(participant.PlayerId);
        Note($"Участник вошёл: {participant.PlayerId} (self={participant.IsSelf}), в канале {VoiceChat.Participants.Count}");
    }

    private void OnParticipantRemoved(VoiceParticipant participant) =>
        Note($"Участник вышел: {participant.PlayerId}, в канале {VoiceChat.Participants.Count}");

    /// <summary>The player hears from where he stands, and with the camera's left and right.</summary>
    private void PushPosition()
    {
        if (!InRoomChannel)
            return;
        var camera = Camera.Main?.Node;
        var isInWorld = LocalPlayerRig.TryGetState(out var player);
        if ((isInWorld ? player.position : camera?.Position) is not { } position)
            return;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(player.yaw));
        var isPlaced = VoiceChat.Place(position, camera?.Right ?? new(cos, 0, -sin));
        if (!isPlaced && !_positionErrorLogged)
            Log.Warning($"[VoiceChat] Set3DPosition: {position}");
        _positionErrorLogged = !isPlaced;
    }
}
