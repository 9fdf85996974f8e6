using static Quarnby.DebugManager;

namespace Quarnby;

// The commands that need a flat around the player.
public sealed partial class ApartmentFurnitureDebugCommands
{
    private const string Empty = "В квартире пусто",
        Refused = "Не удалось (не хозяин / спавн)";
    private const int ManyAtOnce = 20;

    private static DebugCommand[] ForFlat() =>
        [
            InFlat(
                "В квартире: сетки — инфо",
                ReportGrids,
                "FurnitureGrid загруженного интерьера: размер, запрещённые ячейки, стоит/лимит, уют"
            ),
            InFlat(
                "В квартире: поставить случайный (купить)",
                static decor =>
                    AnyItem() is { } item ? PlaceOne(decor, item, allowBuy: true) : "В каталоге нет видимых предметов с префабом",
                "Случайный видимый предмет каталога на свободное место у центра; списывает деньги/слитки"
            ),
            InFlat("В квартире: поставить со склада", PlaceStored, "Первый предмет со склада на свободное место (без покупки)"),
            InFlat("В квартире: 20 случайных (купить)", PlaceMany, "До 20 покупок подряд — пока есть место, деньги и лимит"),
            InFlat("В квартире: последний → на склад", StoreLast, ""),
            InFlat("В квартире: последний → продать", SellLast, "Только денежные предметы, возврат × apartmentFurnitureSellFactor"),
            InFlat("В квартире: всё на склад", static decor => $"На склад: {decor.StoreAll()}", ""),
            InFlat("В квартире: Готово (сейв + публикация)", Commit, "decorVersion + 1, QuickSave, apartmentDecor/{uid}"),
            InFlat(
                "Гость: перечитать мебель хозяина",
                ReadAgain,
                "ApartmentDecorManager.RefreshFromCloud — как по событию хозяина в комнате"
            ),
        ];

    private static DebugCommand InFlat(string name, Func<ApartmentDecorManager, string?> act, string description) =>
        Says(
            name,
            () =>
                ApartmentDecorManager.Instance is not { } decor ? "Нет ApartmentDecorManager на Managers — тул «1. Менеджеры»"
                : !ApartmentSession.IsInside ? "Нужно быть внутри квартиры"
                : !decor.IsApplied ? "Расстановка ещё не применена"
                : act(decor),
            description
        );

    private static FurnitureItemData? AnyItem() =>
        FurnitureCatalog.Instance?.All.Where(static item => item is { IsVisible: true, no: > 0 }).ToList() is [_, ..] shown
            ? Chance.Pick(shown)
            : null;

    private static string ReportGrids(ApartmentDecorManager decor) =>
        $"Сеток {decor.Grids.Count}, стоит {decor.PlacedCount}/{decor.Cap}, уют {decor.Comfort}, склад {decor.Inventory.TotalCount}; "
        + string.Concat(
            decor.Grids.Select(static g => $"#{g.GridIndex} {g.SizeX}×{g.SizeZ} ({g.RoomName}), запрещено {g.BlockedCount}/{g.CellCount}; ")
        );

    private static string PlaceStored(ApartmentDecorManager decor) =>
        decor.Inventory.DistinctCount == 0 ? "Склад пуст"
        : FurnitureCatalog.Instance?.GetByNo(decor.Inventory.EntryNoAt(0)) is { } item ? PlaceOne(decor, item, allowBuy: false)
        : "Предмет со склада не найден в каталоге";

    private static string PlaceOne(ApartmentDecorManager decor, FurnitureItemData item, bool allowBuy)
    {
        if (PlaceAnywhere(decor, item, allowBuy, out var paid) is not { } result)
            return $"Нет места под «{item.DisplayName}» ({item.footprintW}×{item.footprintD})";
        var text = FurnitureTexts.PlaceResult(decor, result, item, paid);
        return result == ApartmentDecorManager.PlaceResult.Ok && decor.Placed[^1] is var at
            ? $"{text} [#{at.grid} {at.x},{at.z} r{at.rot}]"
            : text;
    }

    private static string PlaceMany(ApartmentDecorManager decor)
    {
        var (count, spent, stop) = (0, 0L, "");
        while (count < ManyAtOnce && stop.Length == 0)
        {
            if (AnyItem() is not { } item)
                stop = ", стоп: нет предметов";
            else if (
                PlaceAnywhere(decor, item, allowBuy: true, out var paid) is var result
                && result != ApartmentDecorManager.PlaceResult.Ok
            )
                stop = ", стоп: " + (result?.ToString() ?? "нет места");
            else
                (count, spent) = (count + 1, spent + paid);
        }
        return $"Поставлено {count}, потрачено ${spent:N0}{stop}; стоит {decor.PlacedCount}/{decor.Cap}";
    }

    /// <summary>None where there is no room for it.</summary>
    private static ApartmentDecorManager.PlaceResult? PlaceAnywhere(
        ApartmentDecorManager decor,
        FurnitureItemData item,
        bool allowBuy,
        out int paid
    )
    {
        paid = 0;
        var rot = Chance.Range(0, 4);
        return decor.FindFreeSpot(item, rot, out var grid, out var x, out var z)
            ? decor.TryPlace(item, grid, x, z, rot, allowBuy, out paid)
            : null;
    }

    private static string StoreLast(ApartmentDecorManager decor)
    {
        var name = decor.ItemAt(decor.PlacedCount - 1)?.DisplayName ?? "?";
        return decor.PlacedCount == 0 ? Empty
            : decor.TryStore(decor.PlacedCount - 1) ? $"{FurnitureTexts.Stored}: {name}"
            : Refused;
    }

    private static string SellLast(ApartmentDecorManager decor) =>
        decor.PlacedCount == 0 ? Empty
        : decor.TrySell(decor.PlacedCount - 1, out var refund) ? FurnitureTexts.Sold(refund)
        : decor.ItemAt(decor.PlacedCount - 1) is { CanSell: false } ? "Не продаётся (слитки/набор/бесплатный) — только на склад"
        : Refused;

    private static string? Commit(ApartmentDecorManager decor)
    {
        if (!ApartmentSession.IsOwner)
            return FurnitureTexts.NotOwner;
        decor.Commit(static isPublished => Tell(FurnitureTexts.Committed(isPublished)));
        return null;
    }

    private static string ReadAgain(ApartmentDecorManager decor)
    {
        decor.RefreshFromCloud();
        return ApartmentSession.IsGuest ? "Перечитываем расстановку хозяина…" : "Только для гостя";
    }
}
