namespace Quarnby.Engine;

/// <summary>Marks the object that stands for a player in a room. Each has at most one, for as long as they stay.</summary>
public sealed class NetworkObject : Component
{
    /// <summary>Set by the <see cref="IProxyPool"/>.</summary>
    public IStreamed? Observed { get; set; }

    /// <summary>Set before the object is activated.</summary>
    public RoomPlayer? Owner { get; internal set; }
    public bool IsMine => Owner is { IsLocal: true };
}
