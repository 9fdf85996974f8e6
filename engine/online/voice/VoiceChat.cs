using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>
/// Talk among those in a room, each heard from where they stand. It needs no sign-in of its own: the channel is the room's, and is left
/// with it. The microphone is open only while the input is not muted.
/// </summary>
public static class VoiceChat
{
    /// <summary>From silence to four times the recorded level; 0 leaves it as it is.</summary>
    public const int InputVolumeReach = 50;

    private static readonly List<VoiceParticipant> Members = [];

    private static VoiceSender? s_sender;
    private static (float Full, float Silent) s_reach;
    private static (Vector3 Position, Vector3 Right) s_ears;
    private static Vector3? s_toldPlace;

    /// <summary>Both with the channel's name.</summary>
    public static Signal<string> ChannelJoined { get; } = new();

    public static Signal<string> ChannelLeft { get; } = new();

    /// <summary>Also for the player himself, and before the channel counts as joined.</summary>
    public static Signal<VoiceParticipant> ParticipantAdded { get; } = new();
    public static Signal<VoiceParticipant> ParticipantRemoved { get; } = new();

    public static string? Channel { get; private set; }
    public static IReadOnlyList<VoiceParticipant> Participants => Members;
    public static VoiceParticipant? Self { get; private set; }
    public static int InputVolume { get; set; }
    public static bool IsInputMuted => !Microphone.IsRecording;

    private static float InputGain => MathF.Pow(1 + Math.Clamp((float)InputVolume / InputVolumeReach, -1, 1), 2);

    /// <summary>Nobody is heard, and nobody hears the player, before the first <see cref="Place"/>.</summary>
    /// <param name="name">What the game calls the channel of the room that it is in.</param>
    /// <param name="fullWithin">Metres. Further away a voice fades with the inverse of its distance.</param>
    public static Task<Done> Join(string name, float fullWithin, float audibleWithin) =>
        Answers.Ask(
            new JoinVoice(),
            done =>
            {
                (Channel, s_reach) = (name, (fullWithin, audibleWithin));
                ChannelJoined.Raise(name);
                return done;
            }
        );

    /// <summary>Left here at once, whatever the server answers.</summary>
    public static Task<Done> Leave()
    {
        ForgetChannel();
        return ServerLink.Ask(new LeaveVoice());
    }

    public static VoiceParticipant? Find(string? playerId)
    {
        foreach (var member in Members)
            if (member.PlayerId == playerId)
                return member;
        return null;
    }

    /// <summary>False outside a channel, and when the microphone can't be opened.</summary>
    public static bool UnmuteInput() => Channel is not null && Microphone.Start();

    public static void MuteInput()
    {
        s_sender?.Finish(InputGain);
        Microphone.Stop();
    }

    /// <summary>Where the player speaks and listens, and which way he looks. False for what is no place.</summary>
    public static bool Place(Vector3 position, Vector3 right)
    {
        if (s_toldPlace != position)
        {
            var move = new MoveVoice(position);
            if (!move.IsWellFormed())
                return false;
            if (Channel is not null)
            {
                ServerLink.Tell(move);
                s_toldPlace = position;
            }
        }
        s_ears = (position, right);
        return true;
    }

    internal static void EndFrame()
    {
        s_sender?.Record(InputGain);
        s_sender?.Send();
    }

    internal static void ForgetChannel()
    {
        Microphone.Stop();
        Members.ForEach(static member => member.Leave());
        Members.Clear();
        Self = null;
        s_sender = null;
        s_toldPlace = null;
        if (Channel is not { } left)
            return;
        Channel = null;
        ChannelLeft.Raise(left);
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        ForgetChannel();
        InputVolume = 0;
        ServerLink.On<VoiceRoster>(TakeRoster);
        ServerLink.On<Spoken>(TakePacket);
    }

    private static void TakeRoster(VoiceRoster roster)
    {
        foreach (var gone in Members.FindAll(known => !Array.Exists(roster.Members, member => member.Actor == known.Actor)))
        {
            Members.Remove(gone);
            gone.Leave();
            ParticipantRemoved.Raise(gone);
        }
        foreach (var member in roster.Members)
            if (WithActor(member.Actor) is null)
                Admit(member);
    }

    private static void Admit(VoiceMember member)
    {
        var participant = new VoiceParticipant(member, member.Actor == Rooms.LocalPlayer?.ActorNumber);
        Members.Add(participant);
        if (participant.IsSelf)
            (Self, s_sender) = (participant, new(participant));
        ParticipantAdded.Raise(participant);
    }

    private static void TakePacket(Spoken spoken)
    {
        if (Channel is null || WithActor(spoken.Actor) is not { } speaker)
            return;
        var way = spoken.Position - s_ears.Position;
        var gain = Voices.DistanceGain(RollOff.Logarithmic, way.Length(), s_reach.Full, s_reach.Silent);
        speaker.Hear(spoken, Voices.Balance(way, s_ears.Right, blend: 1) * gain * SoundListener.Volume);
    }

    private static VoiceParticipant? WithActor(int actor)
    {
        foreach (var member in Members)
            if (member.Actor == actor)
                return member;
        return null;
    }
}
