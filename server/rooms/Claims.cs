namespace Quarnby.Server;

/// <summary>The few things in rooms by which a player says who they are. Other games believe them, so the server checks them.</summary>
internal static class Claims
{
    private const string UserIdKey = "fu";
    private const string InstallationIdKey = "vx";
    private const string MotelRoomPrefix = "MTL-";

    public static bool MaySet(Connection player, Property property) =>
        property.Key switch
        {
            UserIdKey => IsEmptyOr(player.UserId, property.Value),
            InstallationIdKey => IsEmptyOr(player.InstallationId, property.Value),
            _ => true,
        };

    /// <summary>A motel room is its tenant's alone.</summary>
    public static bool MayEnter(Connection player, string room) =>
        !room.StartsWith(MotelRoomPrefix, StringComparison.Ordinal) || room[MotelRoomPrefix.Length..] == player.UserId;

    private static bool IsEmptyOr(string? own, byte[]? value) =>
        value is null || (TypedValue.Decode(value) is string claimed && (claimed == "" || claimed == own));
}
