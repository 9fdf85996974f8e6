/*
 * Holds the furniture pieces and sets and finds them by number, id or category. Instance loads the
 * asset on first use; the first lookup then builds a Lookup from both arrays, and later ones read
 * it. Whoever changes the arrays, or a number, id, category or sort order inside them, must call
 * InvalidateIndexes, or lookups keep answering from the old tables. Validate reads the pieces
 * directly, without those tables.
 */
namespace Quarnby;

/// <summary>All that can stand in a flat.</summary>
public sealed class FurnitureCatalog
{
    public const string ResourcesName = "FurnitureCatalog";
    public const string PrefabResourcesFolder = "Furniture";
    /// <summary>
    /// Must cover the values of FurnitureCategory, since GetCategory uses the value as an index;
    /// the panel numbers its storage tab right after them.
    /// </summary>
    public const int CategoryCount = 8;

    public FurnitureItemData?[] items = [];
    public FurnitureSetData?[] sets = [];

    private static FurnitureCatalog? s_loaded;
    /// <summary>
    /// A failed load leaves s_loaded null, so each use of Instance tries again; this keeps the
    /// warning to one.
    /// </summary>
    private static bool s_hasWarned;

    private Lookup? _lookup;

    /// <summary>Without one there is no furniture.</summary>
    public static FurnitureCatalog? Instance => s_loaded ??= Load();

    public IReadOnlyList<FurnitureItemData?> All => items;
    public int Count => items.Length;
    public int VisibleCount => items.Count(static item => item is { IsVisible: true });
    public int SetCount => sets.Length;

    private Lookup Indexes => _lookup ??= new(this);

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => (s_loaded, s_hasWarned) = (null, false);

    /// <summary>
    /// Null for an unknown number, and for 0, which the tables leave out.
    /// </summary>
    public FurnitureItemData? GetByNo(int no) => Indexes.ByNo.GetValueOrDefault(no);

    /// <summary>
    /// A null id is looked up as the empty string, which is never a key, so it answers false.
    /// </summary>
    public bool TryGet(string? itemId, out FurnitureItemData? item) => Indexes.ById.TryGetValue(itemId ?? "", out item);

    /// <summary>In the order of display.</summary>
    public IReadOnlyList<FurnitureItemData> GetCategory(FurnitureCategory category) =>
        Indexes.ByCategory[Enum.IsDefined(category) ? (int)category : (int)FurnitureCategory.Living];

    public FurnitureSetData? GetSet(string? setId) => Indexes.Sets.GetValueOrDefault(setId ?? "");

    /// <summary>
    /// One above the highest number, so gaps stay unused: 1, 2 and 7 give 8. The appended 0 gives
    /// an empty catalog 1, where Max alone would throw.
    /// </summary>
    public int NextFreeNo() => items.Select(static item => item?.no ?? 0).Append(0).Max() + 1;

    public void InvalidateIndexes() => _lookup = null;

    /// <summary>
    /// Returns the number of problems; a piece can add several, and a null list just leaves the
    /// texts out.
    /// </summary>
    public int Validate(List<string>? problems)
    {
        var found = Problems().ToList();
        problems?.AddRange(found);
        return found.Count;
    }

    private static FurnitureCatalog? Load()
    {
        var catalog = Resources.Exists(ResourcesName) ? Resources.Load<FurnitureCatalog>(ResourcesName) : null;
        if (catalog is null && !s_hasWarned)
            Log.Warning(
                "[FurnitureCatalog] Ассет Resources/FurnitureCatalog не найден — мебель недоступна. Создай: Quarnby → Квартиры → 6. Мебель."
            );
        s_hasWarned |= catalog is null;
        return catalog;
    }

    private IEnumerable<string> Problems()
    {
        var (numbers, ids) = (new HashSet<int>(), new HashSet<string>());
        foreach (var (index, item) in items.Index())
        {
            if (item is null)
            {
                yield return $"[{index}] пустая ссылка";
                continue;
            }
            var name = item.itemId;
            if (item.no < 1)
                yield return name + ": номер 0";
            else if (!numbers.Add(item.no))
                yield return $"{name}: дубль номера {item.no}";
            if (item.itemId.Length == 0)
                yield return $"[{index}]: пустой itemId";
            else if (!ids.Add(item.itemId))
                yield return name + ": дубль itemId " + item.itemId;
            if (!item.HasPrefab)
                yield return name + ": нет prefabResourcePath";
            if (item is { IsMoney: true, moneyPrice: < 1 })
                yield return name + ": Money с ценой 0";
            if (item is { IsGems: true, gemPrice: < 1 })
                yield return name + ": Gems с ценой 0";
            if (item is { IsSet: true, setId: "" })
                yield return name + ": Set без setId";
        }
    }

    private sealed class Lookup
    {
        public readonly Dictionary<int, FurnitureItemData> ByNo = [];
        public readonly Dictionary<string, FurnitureItemData> ById = [];
        public readonly Dictionary<string, FurnitureSetData> Sets = [];
        public readonly FurnitureItemData[][] ByCategory = new FurnitureItemData[CategoryCount][];

        /// <summary>
        /// The first of two pieces with the same number or id wins, and the clash is logged; a
        /// doubled set id is passed over quietly.
        /// </summary>
        public Lookup(FurnitureCatalog catalog)
        {
            var items = catalog.items.OfType<FurnitureItemData>().ToList();
            foreach (var item in items)
            {
                if (item.no > 0 && !ByNo.TryAdd(item.no, item))
                    Log.Error(
                        $"[FurnitureCatalog] Дубль номера {item.no}: {item.itemId} и {ByNo[item.no].itemId} — строка расстановки неоднозначна"
                    );
                if (item.itemId.Length > 0 && !ById.TryAdd(item.itemId, item))
                    Log.Error($"[FurnitureCatalog] Дубль itemId «{item.itemId}»: №{item.no}");
            }
            // Hidden pieces are kept here, so callers filter them; equal sort orders fall back to
            // the number. A category without pieces gets an empty array, not null.
            var sorted = items.OrderBy(static item => (item.sortOrder, item.no)).ToLookup(static item => (int)item.category);
            for (var category = 0; category < CategoryCount; category++)
                ByCategory[category] = [.. sorted[category]];
            foreach (var set in catalog.sets)
                if (set is { setId.Length: > 0 })
                    Sets.TryAdd(set.setId, set);
        }
    }
}
