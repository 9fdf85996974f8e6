using Quarnby.Wire;

namespace Quarnby.Staging;

/// <summary>A player in the rooms who does only what the test says: for crowds, for silence, and for what no real game would send.</summary>
public sealed class ScriptedPlayer : BareLink
{
    public ScriptedPlayer(ServerAddress address, string nickname, string version, byte[]? secret = null)
        : base(address, secret)
    {
        Nickname = nickname;
        Ask(new EnterRooms(version));
    }

    public string Nickname { get; }

    /// <summary>The room as it was found on joining.</summary>
    public RoomJoined? Room { get; private set; }
    public int ActorNumber => Room?.OwnActor ?? 0;

    /// <exception cref="RefusedException">It didn't get in.</exception>
    public RoomJoined Join(string room, RoomSetup? setup = null, JoinMode mode = JoinMode.JoinOrCreate, int earlierActor = 0)
    {
        Ask(new JoinRoom(mode, room, Nickname, setup ?? RoomSetup.Default, earlierActor));
        return Room = Take<RoomJoined>().Single();
    }

    public void Leave()
    {
        Ask(new LeaveRoom());
        Room = null;
    }

    public void Set(string key, object? value) => Set(new PropertyTable { [key] = value });

    public void Set(PropertyTable changes) => Ask(new SetPlayerProperties(ToWire(changes)));

    /// <summary>False when the room doesn't hold what is expected.</summary>
    public bool SetRoom(PropertyTable changes, PropertyTable? expected = null) =>
        RefusalOf(new SetRoomProperties(ToWire(changes), ToWire(expected ?? []))) is null;

    public void Raise(byte code, object? content = null, int target = RaiseEvent.Others) =>
        Tell(new RaiseEvent(code, TypedValue.Encode(content), target));

    /// <summary>Makes its proxy appear for the others.</summary>
    public void Appear(string templateId, Vector3 position = default) => Tell(new Announce(templateId, position, Quaternion.Identity));

    public void Stream(Action<SampleWriter> write)
    {
        var sample = new SampleWriter();
        write(sample);
        Tell(new SendSample(sample.Written));
    }

    /// <summary>The events that have come since the last call.</summary>
    public List<RoomEvent> TakeEvents() =>
        Take<EventRaised>().ConvertAll(one => new RoomEvent(one.Code, TypedValue.Decode(one.Content), one.Sender));

    private static Property[] ToWire(PropertyTable table) => [.. table.Select(one => Property.Of(one.Key, one.Value))];
}
