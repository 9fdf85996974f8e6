namespace Quarnby.Engine;

/// <summary>A room in a lobby's list, or the news that it is there no longer.</summary>
public sealed record RoomListing(string Name, int PlayerCount, int MaxPlayers, bool IsRemoved, PropertyTable Properties)
{
    /// <summary>Nothing closes a room but its end; an open one may be full.</summary>
    public bool IsOpen => !IsRemoved;
}
