namespace Quarnby.Content;

/// <summary>Where a building stands on a place of the plan, in that place's axes.</summary>
/// <param name="Size">Of the walls that rise while it is built.</param>
/// <param name="Board">The site's board, by which the player stands to build.</param>
internal sealed record BuildingLot(string Id, BuildingType Type, Vector3 Middle, Vector3 Size, Vector3 Board)
{
    public SiteLooks Looks { get; } = new($"{Type} site", Size);

    /// <summary>Whoever stands in the way of new walls is put here, seen from the middle.</summary>
    public Vector3 Aside => Board - Middle + new Vector3(-6, 0, 2);
}
