namespace Quarnby;

/// <summary>One in each interior's scene: tells the loader where the player arrives, and the furniture where it may stand.</summary>
public sealed class ApartmentInteriorRoot : Component
{
    public Node? spawnPoint;
    public ApartmentDoorExit? exitDoor;
    public ApartmentMailboxInteractable? mailbox;
    public Node?[] disableOnLoad = [];
    public FurnitureGrid[] grids = [];
    public Node? editCameraAnchor;

    /// <summary>The ceiling and the walls above the waist, with their colliders: switched off, the rooms are seen from above.</summary>
    public Node? upperPart;

    /// <summary>Shown under the rooms meanwhile, in place of the town.</summary>
    public Node? editBackdrop;

    public Node SpawnPoint => spawnPoint.Live ?? Node;
    public FurnitureGrid[] Grids => grids;
    public Node? EditCameraAnchor => editCameraAnchor;
    public ApartmentDoorExit? ExitDoor => exitDoor;
    public ApartmentMailboxInteractable? Mailbox => mailbox;

    public static ApartmentInteriorRoot? FindInScene(Scene? scene) =>
        scene is null ? null : Scenes.Find<ApartmentInteriorRoot>(evenInactive: true, root => root.Node.Scene == scene);

    public void Bind(Node? spawn, ApartmentDoorExit? door, ApartmentMailboxInteractable? box, Node?[]? disable)
    {
        spawnPoint = spawn;
        exitDoor = door;
        mailbox = box;
        disableOnLoad = disable ?? [];
    }

    public void BindFurniture(FurnitureGrid[]? furnitureGrids, Node? cameraAnchor) =>
        (grids, editCameraAnchor) = (furnitureGrids ?? [], cameraAnchor);

    public void DisableListedObjects()
    {
        foreach (var node in disableOnLoad)
            node.Live?.IsActive = false;
    }
}
