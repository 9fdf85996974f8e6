namespace Quarnby;

/// <summary>How many units one pack of each resource carries, and the template that makes it.</summary>
public sealed class CargoPackCatalog
{
    public const string ResourcesName = "CargoPackCatalog";

    public sealed record Entry(ResourceType resourceType, int unitsPerPack = 1, Node? packPrefab = null);

    private static CargoPackCatalog? s_instance;

    public Entry[] entries = [];

    private readonly Dictionary<ResourceType, int> _units = [];

    public IReadOnlyList<Entry> Entries => entries;

    public static CargoPackCatalog Instance => s_instance ??= Resources.Load<CargoPackCatalog>(ResourcesName) ?? MakeDefault();

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_instance = null;

    public Entry? GetEntry(ResourceType type) => Array.Find(entries, entry => entry.resourceType == type);

    public Node? GetPrefab(ResourceType type) => GetEntry(type)?.packPrefab;

    /// <summary>The template's own word counts when the two differ.</summary>
    public int UnitsPerPack(ResourceType type)
    {
        if (!_units.TryGetValue(type, out var units))
            _units[type] = units = ReadUnits(type);
        return units;
    }

    /// <summary>A new pack in the world. What prevents it is logged under the maker's tag.</summary>
    public CargoPack? MakePack(ResourceType type, Vector3 position, string logTag, Component maker)
    {
        if (GetPrefab(type) is not { } template)
            Log.Warning($"{logTag} В CargoPackCatalog нет префаба пака {type} — пак не создан.", maker);
        else if (template.Get<CargoPack>() is null)
            Log.Error($"{logTag} Префаб '{template.Name}' без CargoPack — пак {type} не создан.", maker);
        else
            return template.Copy(position: position, rotation: Quaternion.Identity).Get<CargoPack>();
        return null;
    }

    private int ReadUnits(ResourceType type)
    {
        if (GetEntry(type) is not { } entry)
            return 1;
        var units = Math.Max(1, entry.unitsPerPack);
        if (entry.packPrefab?.Get<CargoPack>() is not { } pack || pack.Units == units)
            return units;
        Log.Warning(
            $"[CargoPackCatalog] {type}: unitsPerPack в ассете = {units}, а префаб '{entry.packPrefab.Name}' несёт {pack.Units} ед. — использую значение префаба. Приведи поле ассета в соответствие."
        );
        return pack.Units;
    }

    private static CargoPackCatalog MakeDefault()
    {
        Log.Warning(
            "[CargoPackCatalog] Ассет не найден (Resources/CargoPackCatalog). Использую дефолтные размеры паков БЕЗ префабов — погрузка со склада будет недоступна. Создай: Assets > Create > Quarnby > Cargo Pack Catalog и положи в Resources."
        );
        return new()
        {
            entries =
            [
                .. ResourceCategoryUtil.AllTypes.Where(static type => type <= ResourceType.Ore).Select(static type => new Entry(type)),
            ],
        };
    }
}
