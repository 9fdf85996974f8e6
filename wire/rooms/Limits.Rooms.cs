namespace Quarnby.Wire;

public static partial class Limits
{
    public const int FewestSeats = 2;
    public const int MostSeats = 100;
    public const int LongestEmptyTtlMs = 300_000;

    /// <summary>Characters in the name of a room, a lobby, a player, a version or a template.</summary>
    public const int NameLength = 128;
    public const int PropertyKeyLength = 32;
    public const int PlayerProperties = 64;
    public const int RoomProperties = 128;

    /// <summary>That one installation has written into one room. A game has three at the most.</summary>
    public const int RoomPropertiesEach = 6;
    public const int ListedProperties = 4;
    public const int ListedRooms = 200;

    /// <summary>An event's content, or one property.</summary>
    public const int ValueBytes = 2048;

    /// <summary>All values of one change of properties: no player's flood may fill the others' queues.</summary>
    public const int ChangeBytes = 4 * ValueBytes;

    /// <summary>All values of one player. A newcomer is sent everybody's at once, and the largest room's must fit into its queue.</summary>
    public const int PlayerPropertyBytes = 2 * ChangeBytes;
    public const int SampleBytes = 64;
    public const int VoicePacketBytes = 200;

    /// <summary>Metres.</summary>
    public const float VoiceRange = 60;

    /// <summary>Rooms that a user asks for by name. Each costs memory for some minutes, also when he is gone again.</summary>
    public static readonly Rate Rooms = new(20, TimeSpan.FromMinutes(1), burst: 60);

    /// <summary>Likewise for all of an address who haven't signed in.</summary>
    public static readonly Rate RoomsBeforeSignIn = new(10, TimeSpan.FromSeconds(1), burst: 1000);

    /// <summary>Large ones count several times: a megabyte a second from one player would end the links of the slower ones.</summary>
    public static readonly Rate RoomMessages = new(120, TimeSpan.FromSeconds(1), burst: 240) { BytesEach = 1024 };
}
