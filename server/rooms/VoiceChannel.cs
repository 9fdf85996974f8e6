namespace Quarnby.Server;

/// <summary>Those of a room who take part in its talk. A packet goes only to those who stand within earshot.</summary>
internal sealed class VoiceChannel(Audience audience)
{
    private readonly OrderedDictionary<Seat, Vector3?> _positions = [];

    public Verdict Hear(Seat sender, IMessage message)
    {
        switch (message)
        {
            case JoinVoice when _positions.TryAdd(sender, null):
                SendRoster();
                break;
            case LeaveVoice:
                Leave(sender);
                break;
            case MoveVoice move when _positions.ContainsKey(sender):
                _positions[sender] = move.Position;
                break;
            case Speak speak when _positions.GetValueOrDefault(sender) is { } mouth:
                Relay(sender, mouth, speak);
                break;
        }
        return Verdict.Yes;
    }

    public void Leave(Seat seat)
    {
        if (_positions.Remove(seat))
            SendRoster();
    }

    private void Relay(Seat speaker, Vector3 mouth, Speak speak)
    {
        var spoken = Envelope.Seal(new Spoken(speaker.Actor, mouth, speak.Sequence, speak.Packet));
        foreach (var (listener, position) in _positions)
            if (listener != speaker && position is { } ear && Vector3.Distance(mouth, ear) <= Limits.VoiceRange)
                audience.Send(listener.Ticket, spoken);
    }

    private void SendRoster()
    {
        VoiceMember[] members = [.. _positions.Keys.Select(seat => new VoiceMember(seat.Actor, seat.InstallationId, seat.Nickname))];
        var roster = Envelope.Seal(new VoiceRoster(members));
        foreach (var seat in _positions.Keys)
            audience.Send(seat.Ticket, roster);
    }
}
