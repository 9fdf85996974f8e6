namespace Quarnby;

/// <summary>
/// The furniture of the flat that the player is in: the owner's comes from his save, a guest's from what the owner published.
/// A piece's slot is its place in <see cref="Placed"/>.
/// </summary>
public sealed partial class ApartmentDecorManager : Manager<ApartmentDecorManager>
{
    public const string RootName = "Furniture";
    public const bool FurnitureHintEnabled = true;
    public const string LegacyDecorLayout = ApartmentInteriorLoader.LegacyInteriorScene;

    public int spawnPerFrame = 10;
    public float guestReadTimeout = 6;
    public int fallbackCap = 60;

    private readonly List<PlacedItem> _placed = new(128),
        _parsed = new(128);
    private readonly List<FurnitureInstance?> _instances = new(128);
    private readonly List<FurnitureGrid> _grids = new(4);
    private Node? _root;
    private string _appliedItems = "";

    /// <summary>Routines and answers of an earlier visit find another number here, and do nothing.</summary>
    private int _visitId;

    public Signal OnDecorApplied { get; } = new();

    /// <summary>By an edit.</summary>
    public Signal OnDecorChanged { get; } = new();

    public bool IsApplied { get; private set; }

    /// <summary>While the furniture is being set up.</summary>
    public bool IsBusy { get; private set; }
    public bool CanEdit => ApartmentSession.IsOwner && IsApplied && !IsBusy && _holdsOwnersFurniture;
    public int PlacedCount => _placed.Count;
    public IReadOnlyList<PlacedItem> Placed => _placed;
    public IReadOnlyList<FurnitureGrid> Grids => _grids;
    public FurnitureInventory Inventory { get; } = new();
    public int Comfort => FurnitureDecor.ComputeComfort(_placed, Catalog);

    /// <summary>Of this visit.</summary>
    public ApartmentInteriorRoot? Interior { get; private set; }

    /// <summary>How many pieces may stand here.</summary>
    public int Cap =>
        GameBalanceConfig.Instance.apartmentFurnitureCap.ElementAtOrDefault(ApartmentSession.TierIndex) is > 0 and var cap
            ? cap
            : fallbackCap;

    private static FurnitureCatalog? Catalog => FurnitureCatalog.Instance;

    public IEnumerator<Wait> ApplyRoutine(ApartmentInteriorRoot? root, Scene scene, ApartmentSession.Role role, string ownerUid)
    {
        ClearInternal();
        (Interior, _entryNotice) = (root, null);
        var visit = _visitId;
        CollectGrids(root, scene);
        if (Catalog is not null && _grids.Count > 0)
        {
            _root = scene.Add(RootName);
            yield return Wait.For(role == ApartmentSession.Role.Owner ? ApplyOwn(scene.Name, visit) : ApplyPublished(ownerUid, visit));
        }
        if (visit != _visitId)
            yield break;
        IsApplied = true;
        if (_holdsOwnersFurniture && Section is { } save)
            OwnerAfterApply(save);
        OnDecorApplied.Raise();
    }

    /// <summary>On leaving: what the owner changed and didn't finish is saved and published now.</summary>
    public void Clear()
    {
        FurnitureEditController.Instance?.ForceClose();
        if (IsApplied && ApartmentSession.IsOwner && Section is { decorDirty: true })
        {
            SaveNow();
            TryPublish(null);
        }
        ClearInternal();
    }

    public bool HasFunction(FurnitureFunction function) => _placed.Exists(one => Catalog?.GetByNo(one.no)?.function == function);

    public FurnitureGrid? GridByIndex(int gridIndex)
    {
        foreach (var grid in _grids)
            if (grid.GridIndex == gridIndex)
                return grid;
        return null;
    }

    public FurnitureInstance? InstanceAt(int slot) => HasSlot(slot) ? _instances[slot] : null;

    public FurnitureItemData? ItemAt(int slot) => HasSlot(slot) ? Catalog?.GetByNo(_placed[slot].no) : null;

    public bool HasSlot(int slot) => slot >= 0 && slot < _placed.Count;

    private void CollectGrids(ApartmentInteriorRoot? root, Scene scene)
    {
        _grids.AddRange(root?.Grids.Where(static grid => grid.Live is not null) ?? []);
        if (_grids.Count == 0)
            foreach (var node in scene.Roots)
                _grids.AddRange(node.GetAllInChildren<FurnitureGrid>(evenInactive: true));
        foreach (var grid in _grids)
        {
            grid.ClearOccupancy();
            if (GridByIndex(grid.GridIndex) != grid)
                Log.Error($"[ApartmentDecor] Две сетки с индексом {grid.GridIndex} в сцене — расстановка неоднозначна");
        }
    }

    /// <summary>Where pieces overlap, the first takes the cells.</summary>
    private IEnumerator<Wait> ApplyItems(string items, int visit, bool ownerFixups)
    {
        IsBusy = true;
        RemoveAll();
        FurnitureDecor.Parse(items, _parsed, out var dropped);
        var notFitting = 0;
        foreach (var one in _parsed)
        {
            if (Catalog?.GetByNo(one.no) is not { } item)
                dropped++;
            else if (Fits(item, one, ignoreSlot: -1) && (ownerFixups || PlacedCount < Cap))
            {
                Append(item, one);
                if (PlacedCount % Math.Max(1, spawnPerFrame) == 0)
                    yield return Wait.Frame;
                if (visit != _visitId)
                    yield break;
            }
            else if (ownerFixups)
            {
                Inventory.Add(one.no, 1);
                notFitting++;
            }
        }
        (_appliedItems, IsBusy) = (items, false);
        if (ownerFixups)
            TakeOver(wasRepaired: dropped + notFitting > 0, notFitting);
    }

    private bool Fits(FurnitureItemData item, PlacedItem at, int ignoreSlot)
    {
        item.FootprintFor(at.rot, out var w, out var d);
        return GridByIndex(at.grid)?.CanPlace(at.x, at.z, w, d, ignoreSlot) ?? false;
    }

    private void Append(FurnitureItemData item, PlacedItem at)
    {
        _placed.Add(at);
        Mark(at, PlacedCount - 1);
        _instances.Add(Spawn(item, at, PlacedCount - 1));
    }

    /// <param name="slot">−1 frees the cells.</param>
    private void Mark(PlacedItem at, int slot)
    {
        if (Catalog?.GetByNo(at.no) is not { } item)
            return;
        item.FootprintFor(at.rot, out var w, out var d);
        GridByIndex(at.grid)?.Occupy(at.x, at.z, w, d, slot);
    }

    private void RemoveAll()
    {
        foreach (var instance in _instances)
            instance.Live?.Node.Destroy();
        _instances.Clear();
        _placed.Clear();
        foreach (var grid in _grids)
            grid.ClearOccupancy();
    }

    private void ClearInternal()
    {
        _visitId++;
        IsApplied = IsBusy = HasJustHinted = false;
        _holdsOwnersFurniture = _isReading = _readsAgain = false;
        RemoveAll();
        _grids.Clear();
        _root.Live?.Destroy();
        (_root, Interior, _appliedItems) = (null, null, "");
        _models.Clear();
    }

    private static void Toast(string text) => HudHintToastUI.Instance?.ShowNext(text);
}
