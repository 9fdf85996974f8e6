using System.Runtime.CompilerServices;

namespace Quarnby.Tests;

/// <summary>A ghost without a room behind it: a test hands its view the samples and properties.</summary>
public sealed class Puppet
{
    private readonly RoomPlayer _owner;

    public RemoteAvatarView View { get; }
    public Node Node => View.Node;

    // What the next sample says.
    public bool Drives { get; set; }
    public bool CarriesBarrel { get; set; }
    public byte Emote { get; set; }
    public byte Chop { get; set; }

    public Puppet(int actorNumber, string nickname = "Puppet")
    {
        _owner = NewPlayer(actorNumber, nickname, isLocal: false);
        View = Scenes.Active.Add("NetProxy_" + nickname).Add<RemoteAvatarView>();
        View.Init(_owner);
    }

    /// <summary>All in one change; null removes.</summary>
    public Puppet Publish(params (string Key, object? Value)[] properties)
    {
        PropertyTable changes = [];
        foreach (var (key, value) in properties)
            _owner.Properties[key] = changes[key] = value;
        View.HandlePropertiesChanged(_owner, changes);
        return this;
    }

    public Puppet Send(Vector3 position, float yaw = 0, float speed = 0, bool teleport = false)
    {
        View.OnNetworkState(position, yaw, speed, Drives, teleport, Emote, CarriesBarrel, Chop);
        return this;
    }

    public Puppet Drive(string model, Vector3 position, float yaw = 0)
    {
        Drives = true;
        return Publish((MultiplayerProps.Vehicle, model), (MultiplayerProps.Parked, null)).Send(position, yaw, teleport: true);
    }

    public Puppet Park(string model, Vector3 position, float yaw = 0)
    {
        Drives = false;
        return Publish(
            (MultiplayerProps.Vehicle, ""),
            (MultiplayerProps.Parked, new object[] { model, position.X, position.Y, position.Z, yaw })
        );
    }

    [UnsafeAccessor(UnsafeAccessorKind.Constructor)]
    private static extern RoomPlayer NewPlayer(int actorNumber, string nickname, bool isLocal);
}
