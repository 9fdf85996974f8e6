namespace Quarnby.Engine;

public enum DisconnectCause
{
    /// <summary>The game itself called <see cref="Rooms.Disconnect"/>.</summary>
    OwnWish,

    /// <summary>The link broke or never came about; <see cref="ServerLink.Status"/> knows more.</summary>
    Lost,
    ServerFull,
}
