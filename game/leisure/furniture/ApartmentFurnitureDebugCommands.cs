using static Quarnby.DebugManager;

namespace Quarnby;

/// <summary>Lets the developer's console check the catalog, change the saved and the published layout, and fill a flat.</summary>
public sealed partial class ApartmentFurnitureDebugCommands : Component
{
    public const string Category = "🛋 Мебель";
    private const string NoDatabase = "RTDB недоступна (нет SDK или входа)";
    private const int MostProblemsLogged = 20;

    private static ApartmentSaveData? Section => ApartmentDecorManager.Section;

    protected override void Started()
    {
        if (DebugManager.Instance is not { } console)
            return;
        foreach (var command in (DebugCommand[])[.. ForData(), .. ForFlat(), .. ForModes()])
            console.RegisterCommand(Category, command);
    }

    private static DebugCommand[] ForData() =>
        [
            Says(
                "Каталог: проверить",
                CheckCatalog,
                "Resources/FurnitureCatalog: предметы по категориям, дубли номеров/id, пустые префабы, цены 0"
            ) with
            {
                StatusGetter = Status,
            },
            Says(
                "Кодек: самотест",
                static () => (FurnitureDecor.SelfTest(out var report) ? "Кодек OK: " : "Кодек FAIL: ") + report,
                "FurnitureDecor: round-trip 60 предметов, битые токены, счётчик, звёзды уюта"
            ),
            OnSave("Склад: очистить", EmptyStorage, "furnitureOwned = \"\" в сейве"),
            OnSave("Расстановка: очистить (сейв)", EmptyLayout, "decor = \"\", версия + 1, помечается «не опубликовано»"),
            OnSave(
                "RTDB: опубликовать из сейва",
                Publish,
                "apartmentDecor/{uid} = { v, items, dv, n, cf, ts } — правила должны быть вставлены заново"
            ),
            Says("RTDB: прочитать свою", ReadOwn, "Читает apartmentDecor/{мой uid} и сравнивает с сейвом"),
            Says("RTDB: удалить", DeleteOwn, "apartmentDecor/{uid} = null (сейв не трогает)"),
        ];

    private static DebugCommand[] ForModes() =>
        [
            Says(
                "Режим: открыть (как кнопка «Обустроить»)",
                OpenMode,
                "FurnitureEditController.Enter — камера сверху, каталог, оверлей сетки"
            ),
            Says("Режим: Готово", FinishMode, "FurnitureEditController.Done — закрыть и опубликовать"),
            new(
                "Сон: открыть панель (без кровати)",
                static () => SleepPanelUI.Show(force: true),
                "SleepPanelUI.Show(force) — проверка UI и перемотки где угодно"
            ),
            Says("Сон: +8 ч сразу (без анимации)", SkipNight, "GameTimeManager.SkipHours(8): OnHourPassed ×8, без OnDayStarted"),
        ];

    /// <param name="act">Returns what to say, or nothing when an answer will.</param>
    private static DebugCommand Says(string name, Func<string?> act, string description) => new(name, () => Tell(act()), description);

    private static DebugCommand OnSave(string name, Func<ApartmentSaveData, string?> act, string description) =>
        Says(name, () => Section is { } save ? act(save) : "Нет сейва", description);

    private static void Tell(string? text)
    {
        if (text is not null)
            HudHintToastUI.Instance?.Show(text);
    }

    private static string Status()
    {
        if (Section is not { } save)
            return "нет сейва";
        var catalog = FurnitureCatalog.Instance is { } all ? $"каталог {all.Count}" : "каталога нет";
        return $"{catalog} · расстановка {FurnitureDecor.CountItems(save.decor)} v{save.decorVersion}{(save.decorDirty ? " (не опубл.)" : "")}"
            + $" · склад {FurnitureInventory.ParseTotal(save.furnitureOwned)} · уют {save.comfortCached}";
    }

    private static string CheckCatalog()
    {
        if (FurnitureCatalog.Instance is not { } catalog)
            return "Каталог: нет Resources/FurnitureCatalog — запусти Quarnby → Квартиры → 6. Мебель";
        var problems = new List<string>();
        catalog.Validate(problems);
        foreach (var problem in problems.Take(MostProblemsLogged))
            Log.Warning("[FurnitureDebug] " + problem);
        var counts =
            from category in Enum.GetValues<FurnitureCategory>()
            let count = catalog.GetCategory(category).Count
            where count > 0
            select $"{category} {count}, ";
        return $"Каталог: {catalog.Count} предметов (видно {catalog.VisibleCount}), наборов {catalog.SetCount}; {string.Concat(counts)}проблем: {problems.Count}";
    }

    private static string EmptyStorage(ApartmentSaveData save)
    {
        save.furnitureOwned = "";
        SaveManager.Instance?.QuickSave();
        return "Склад очищен";
    }

    private static string EmptyLayout(ApartmentSaveData save)
    {
        (save.decor, save.decorDirty, save.comfortCached) = ("", true, 0);
        save.decorVersion++;
        SaveManager.Instance?.QuickSave();
        return $"Расстановка очищена, v{save.decorVersion} (не опубликована)";
    }

    private static string? Publish(ApartmentSaveData save)
    {
        if (!ApartmentService.IsAvailable)
            return NoDatabase;
        var (count, version) = (FurnitureDecor.CountItems(save.decor), save.decorVersion);
        Tell($"Публикуем {count} предметов, v{version}…");
        ApartmentDecorManager.Publish(
            save,
            result =>
                Tell(
                    result == ApartmentService.ResultCode.Ok
                        ? $"RTDB: опубликовано v{version} ({count} предметов)"
                        : $"RTDB: не опубликовано — {result}"
                )
        );
        return null;
    }

    private static string? ReadOwn()
    {
        if (!ApartmentService.IsAvailable)
            return NoDatabase;
        ApartmentService.ReadDecor(
            ApartmentService.MyUid,
            static (isOk, exists, info) =>
                Tell(
                    !isOk ? "RTDB: чтение не удалось"
                    : exists ? Describe(info)
                    : "RTDB: узла apartmentDecor/{uid} нет"
                )
        );
        return null;
    }

    private static string Describe(ApartmentService.DecorInfo info)
    {
        var read = FurnitureDecor.Parse(info.items, [], out var broken);
        return $"RTDB: v{info.decorVersion} формат {info.formatVersion}, n={info.count} (разобрано {read}, битых {broken}), уют {info.comfort}, "
            + (info.items == Section?.decor ? "совпадает с сейвом" : "ОТЛИЧАЕТСЯ от сейва");
    }

    private static string? DeleteOwn()
    {
        if (!ApartmentService.IsAvailable)
            return NoDatabase;
        ApartmentService.DeleteDecor(static result =>
            Tell(result == ApartmentService.ResultCode.Ok ? "RTDB: узел удалён" : $"RTDB: не удалён — {result}")
        );
        return null;
    }

    private static string OpenMode() =>
        FurnitureEditController.Instance switch
        {
            null => "Нет FurnitureEditController на Managers — тул «1. Менеджеры»",
            { IsActive: true } => "Режим уже открыт",
            var mode => mode.Enter() ? "Режим расстановки открыт" : "Не удалось открыть режим (не хозяин / нет сетки)",
        };

    private static string? FinishMode()
    {
        if (FurnitureEditController.Instance is not { IsActive: true } mode)
            return "Режим не открыт";
        mode.Done();
        return null;
    }

    private static string SkipNight()
    {
        if (GameTimeManager.Instance is not { } clock)
            return "Нет GameTimeManager";
        clock.SkipHours(8, notifyDays: false);
        return "Время: " + clock.FormattedTime;
    }
}
