namespace Quarnby;

// What is seen of the placed pieces.
public sealed partial class ApartmentDecorManager
{
    /// <summary>Null for a number whose model is known to be missing.</summary>
    private readonly Dictionary<int, Node?> _models = new(64);

    /// <summary>With the foot of its bounds on the middle of its cells, or against the wall beside them.</summary>
    public static void Pose(Node model, FurnitureItemData item, PlacedItem placed, FurnitureGrid grid)
    {
        item.FootprintFor(placed.rot, out var w, out var d);
        var (half, rotation) = (item.boundsSize / 2, grid.RotationFor(placed.rot, item.yawOffset));
        var (halfX, halfZ) = placed.rot % 2 == 0 ? (half.X, half.Z) : (half.Z, half.X);
        var push = grid.WallSnap(placed.x, placed.z, w, d, halfX, halfZ);
        var foot = grid.AreaToWorld(placed.x, placed.z, w, d) + (grid.Node.Right * push.X) + (grid.Node.Forward * push.Y);
        model.SetPlace(foot - Vector3.Transform(item.boundsCenter - new Vector3(0, half.Y, 0), rotation), rotation);
    }

    public Node? GetPrefab(FurnitureItemData? item)
    {
        if (item is not { HasPrefab: true, prefabResourcePath: var path })
            return null;
        if (_models.TryGetValue(item.no, out var model))
            return model;
        model = Resources.Exists(path) ? Resources.Load<Node>(path) : null;
        if (model is null)
            Log.Warning($"[ApartmentDecor] Нет префаба Resources/{path} для «{item.itemId}» (тул 6)");
        return _models[item.no] = model;
    }

    /// <summary>Furniture may be put where the player stands: he then goes to the door, which is always kept clear.</summary>
    public void FreePlayer()
    {
        if (LocalPlayerRig.PlayerTransform is not { } player || Interior.Live?.SpawnPoint is not { } door)
            return;
        var around = new List<Collider>();
        Physics.OverlapBox(player.Position + Vector3.UnitY, new(0.3f, 1.8f, 0.3f), Quaternion.Identity, around);
        if (around.Exists(static one => one.Node.GetInParents<FurnitureInstance>() is not null))
            ApartmentInteriorLoader.Instance?.TeleportPlayer(door.Position, door.Rotation);
    }

    private FurnitureInstance? Spawn(FurnitureItemData item, PlacedItem at, int slot)
    {
        if (GetPrefab(item)?.Copy(_root, isAsleep: true) is not { } model)
            return null;
        model.Name = item.itemId;
        var instance = model.GetOrAdd<FurnitureInstance>();
        instance.Bind(item);
        (instance.Slot, instance.Placed) = (slot, at);
        Pose(model, item, at, GridByIndex(at.grid)!);
        if (item.IsBed)
            model.GetOrAdd<FurnitureBedInteractable>();
        model.IsActive = true;
        return instance;
    }
}
