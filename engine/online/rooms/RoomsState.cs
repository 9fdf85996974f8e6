/*
 * Decides which requests Rooms accepts and how it treats a closed link.
 */
namespace Quarnby.Engine;

public enum RoomsState
{
    Disconnected,
    Connecting,
    AtMatchmaker,
    JoiningLobby,
    InLobby,
    Joining,
    InRoom,
    Leaving,
    Disconnecting,
}
