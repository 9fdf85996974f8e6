/*
 * Puts goods into the world or into the warehouse. Barrels and packs are copied in front of the
 * player by PutBefore, while stored resources go through AddResource, which returns how much was
 * really taken in. Most commands name a missing target through Found and report their result in
 * the panel. The supply commands are silent: they go through Stock or straight to a manager, and
 * do nothing when it is absent.
 */
using static Quarnby.ResourceType;

namespace Quarnby;

// Barrels, packs and the warehouse.
public sealed partial class DebugManager
{
    private const string NoPlayer = "Игрок не найден!";
    private const float SpawnDistance = 2,
        PackDropHeight = 0.5f;

    private DebugCommand[] OilCommands() =>
        [
            new(Loc.Get("debug_spawn_barrel"), SpawnBarrelNearPlayer, Loc.Get("debug_spawn_barrel_desc"), GetCurrentCargo),
            new(Loc.Get("debug_clear_cargo"), ClearCargo, Loc.Get("debug_clear_cargo_desc")),
        ];

    private DebugCommand[] WarehouseCommands() =>
        [
            TenOf("+10 Нефть", Oil),
            TenOf("+10 Дерево", Wood),
            TenOf("+10 Камень", Stone),
            TenOf("+10 Металл", Metal),
            TenOf("+10 Бензин", Gasoline),
            TenOf("+10 Дизель", Diesel),
            TenOf("+10 Мазут", HeavyFuelOil),
            TenOf("+10 Битум", Bitumen),
            TenOf("+10 Смазка", Lubricants),
            new("+25 ВСЕХ ресурсов", DebugAddAllResources, "Добавляет по 25 каждого ресурса (сколько влезет по ёмкости)"),
        ];

    /// <summary>
    /// The action and the status share one type, so the row shows the stock of the very resource it
    /// adds to, and the new amount appears when the panel refills its rows.
    /// </summary>
    private DebugCommand TenOf(string name, ResourceType type) =>
        new(name, () => DebugAddResource(type, 10), StatusGetter: () => DebugGetResourceStatus(type));

    private DebugCommand[] PackCommands() =>
        [
            new("Бочка нефти у ног", () => DebugSpawnPack(Oil), "Спавнит пак из CargoPackCatalog перед игроком"),
            new("Дерево у ног", () => DebugSpawnPack(Wood)),
            new("Камень у ног", () => DebugSpawnPack(Stone)),
            new("Металл у ног", () => DebugSpawnPack(Metal)),
            new("Бензин у ног", () => DebugSpawnPack(Gasoline)),
            new("Дизель у ног", () => DebugSpawnPack(Diesel)),
        ];

    /// <summary>
    /// The amounts in the names are text and repeat those passed to Stock, so change both together.
    /// The road command sets an absolute level, one above the present: at level 2 it asks for 3.
    /// Its second read of Instance happens only when the first wasn't null.
    /// </summary>
    private static DebugCommand[] SupplyCommands() =>
        [
            new("Склад: +3 смазки", static () => Stock((Grease, 3)), "Для кнопки «Починить» в инвентаре (без смазки она чинит за деньги)"),
            new(
                "Склад: +5 ремкомплектов, +1 турбонасос, +50 асфальта",
                static () => Stock((RepairKit, 5), (TurboPump, 1), (Asphalt, 50)),
                "Пакет 9: ремонт вышки/машины ремкомплектом, турбонасос в панели вышки, дороги на минизаводе"
            ),
            new(
                "Дороги: +1 уровень",
                static () => RoadManager.Instance?.DebugSetLevel(RoadManager.Instance.Level + 1),
                "Рейсы водителей −5% за уровень",
                static () =>
                    RoadManager.Instance is { } roads
                        ? $"Дороги {roads.Level}/{roads.MaxLevel}, рейс ×{RoadManager.TripTimeMult:0.00}"
                        : "RoadManager нет в сцене (Professions → 1)"
            ),
            new(
                "Город: +15 свечей, +10 ящиков на склад",
                StockForCity,
                "Пакет 10: местный заказ мэрии на свечи (15 = 3 ящика → +50% очков), офферы обновляются"
            ),
        ];

    private void SpawnBarrelNearPlayer()
    {
        // The barrel is looked for only once the player is found. It is copied from one already in
        // the scenes, so with no barrel there the command can only report an error.
        if (
            !Found(Player, out var player, NoPlayer)
            || !Found(Scenes.Find<OilBarrel>(), out var barrel, "Не найден префаб бочки для клонирования")
        )
            return;
        PutBefore(player, barrel.Node, height: 0);
        Log("Бочка создана рядом с игроком");
    }

    private void DebugSpawnPack(ResourceType type)
    {
        // The pack comes from the catalog by its type, so unlike the barrel it needs no example in
        // the scene.
        if (
            !Found(Player, out var player, NoPlayer)
            || !Found(CargoPackCatalog.Instance.GetPrefab(type), out var pack, $"В CargoPackCatalog нет префаба для {type}!")
        )
            return;
        PutBefore(player, pack, PackDropHeight);
        Log($"Пак {type} заспавнен у ног — поднимите рукой.");
    }

    private static void PutBefore(Node player, Node original, float height)
    {
        // A player at (0, 0, 0) whose Forward is (0, 0, 1) gets a pack dropped from 0.5 at (0,
        // 0.5, 2).
        var place = player.Position + (player.Forward * SpawnDistance) + (Vector3.UnitY * height);
        // The copy takes neither the player's rotation nor the original's, and is switched on
        // whatever state the original is in.
        original.Copy(position: place, rotation: Quaternion.Identity).IsActive = true;
    }

    private void ClearCargo()
    {
        // The cargo is emptied through SellAll, so this goes the way of a sale, and the message
        // prints the number it returns.
        if (Found(Scenes.Find<VehicleCargo>(), out var cargo))
            Log($"Груз очищен. Продано нефти: {cargo.SellAll()}");
    }

    private void DebugAddResource(ResourceType type, int amount)
    {
        if (!Found(ResourceWarehouse.Instance, out var warehouse))
            return;
        // Less added than asked is taken to mean a full warehouse: if 4 of 10 fit, the message
        // says 4/10. Otherwise it gives the new total, read after the adding.
        var added = warehouse.AddResource(type, amount);
        Log(
            added < amount
                ? $"⚠️ {type}: добавлено {added}/{amount} — склад полон"
                : $"+{added} {type}. На складе: {warehouse.GetAmount(type)}"
        );
    }

    private void DebugAddAllResources()
    {
        if (!Found(ResourceWarehouse.Instance, out var warehouse))
            return;
        // City goods and removed types are left out. Sum does the adding as well as the counting,
        // since AddResource runs inside it: three types that take 25, 25 and 7 are all stocked and
        // reported as 57.
        var added = Enum.GetValues<ResourceType>()
            .Where(static type => !ResourceTypeUtil.IsCityGood(type) && !ResourceTypeUtil.IsRemoved(type))
            .Sum(type => warehouse.AddResource(type, 25));
        Log($"+{added} ресурсов суммарно (по 25 каждого, сколько влезло).");
    }

    private static void Stock(params ReadOnlySpan<(ResourceType Type, int Amount)> goods)
    {
        // The amounts returned are dropped, so goods that didn't fit go unmentioned.
        foreach (var (type, amount) in goods)
            ResourceWarehouse.Instance?.AddResource(type, amount);
    }

    private static void StockForCity()
    {
        // The goods go in before EnsureOffers runs, so anything it reads from the warehouse
        // already includes them.
        Stock((Candles, 15), (Crate, 10));
        CityDevelopmentManager.Instance?.EnsureOffers();
    }

    private static string GetCurrentCargo() =>
        Scenes.Find<VehicleCargo>() is { } cargo ? $"{cargo.CurrentCount}/{cargo.Capacity}" : NoValue;

    /// <summary>
    /// The ?. covers the whole chain: a missing warehouse gives N/A, an empty stock gives 0.
    /// </summary>
    private static string DebugGetResourceStatus(ResourceType type) => ResourceWarehouse.Instance?.GetAmount(type).ToString() ?? NoValue;
}
