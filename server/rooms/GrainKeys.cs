namespace Quarnby.Server;

internal static class GrainKeys
{
    public static IRoomGrain Room(this IGrainFactory grains, string version, string name) =>
        grains.GetGrain<IRoomGrain>(Key(version, name));

    public static ILobbyGrain Lobby(this IGrainFactory grains, string version, string name) =>
        grains.GetGrain<ILobbyGrain>(Key(version, name));

    /// <summary>Both come from players; with the length in front, no other pair has the same key.</summary>
    private static string Key(string version, string name) => $"{version.Length}:{version}/{name}";
}
