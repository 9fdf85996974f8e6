/*
 * Lays a grid's cells out as tiles on a child node of the grid, free and blocked ones as separate
 * meshes with their own colours. ShowAll goes through Ensure, which finds the child by name or
 * builds it on first use, and then switches it on or off. The meshes are made once, and later
 * calls only change visibility.
 */
namespace Quarnby;

/// <summary>A grid's cells, faint where they are free and red where the room needs them.</summary>
public sealed class FurnitureGridOverlay : Component
{
    public const string ChildName = "GridOverlay";
    public const float Inset = 0.03f;
    public const float Lift = 0.012f;

    public static FurnitureGridOverlay? Ensure(FurnitureGrid? grid)
    {
        if (grid.Live is null)
            return null;
        if (grid!.Node.Find(ChildName)?.Get<FurnitureGridOverlay>() is { } built)
            return built;
        var overlay = new Node(ChildName, grid.Node).Add<FurnitureGridOverlay>();
        overlay.Build(grid);
        return overlay;
    }

    public static void ShowAll(IEnumerable<FurnitureGrid>? grids, bool visible)
    {
        foreach (var grid in grids ?? [])
            Ensure(grid)?.SetVisible(visible);
    }

    public void SetVisible(bool visible) => Node.IsActive = visible;

    private void Build(FurnitureGrid grid)
    {
        FurnitureGhost.Create("Free", Node, BuildMesh(grid, blocked: false), FurnitureGhost.OverlayFreeColor);
        if (grid.BlockedCount > 0)
            FurnitureGhost.Create("Blocked", Node, BuildMesh(grid, blocked: true), FurnitureGhost.OverlayBlockedColor);
    }

    /// <summary>
    /// With CellSize 0.5, cell (2, 0) has its middle at x 1.25, z 0.25 and a side of 0.44, which
    /// leaves a gap of 0.06 to its neighbour. The size has no height, as Tiles needs.
    /// </summary>
    private static Model BuildMesh(FurnitureGrid grid, bool blocked) =>
        FurnitureGhost.Tiles(
            blocked ? "GridOverlayBlocked" : "GridOverlayFree",
            from z in Enumerable.Range(0, grid.SizeZ)
            from x in Enumerable.Range(0, grid.SizeX)
            where grid.IsBlocked(x, z) == blocked
            let middle = new Vector3((x + 0.5f) * grid.CellSize, Lift, (z + 0.5f) * grid.CellSize)
            select Bounds.Around(middle, new Vector3(1, 0, 1) * (grid.CellSize - (2 * Inset)))
        );
}
