/*
 * Lets a developer hand out and open loot, and test the skins a player owns. The loot commands
 * that change something are wrapped by OnLoot, which finds the manager and its default container
 * at each press and only then calls the DebugLoot method. Those methods report what the manager
 * answered, and GetLootStatus stands beside every loot command. The skin commands need no such
 * wrapper: one edits the save data directly and saves it, the other toggles the wardrobe.
 */
namespace Quarnby;

// Containers, crates and skins.
public sealed partial class DebugManager
{
    /// <summary>
    /// Every command made by OnLoot needs the default container, even those that ignore it, such as
    /// the ones for keys and scrap. Opening the panel is built without OnLoot, so it works when the
    /// container is missing.
    /// </summary>
    private DebugCommand[] LootCommands() =>
        [
            OnLoot(
                "+3 контейнера",
                (loot, container) => DebugLootAddContainers(loot, container, 3),
                "Кладёт 3 контейнера по умолчанию (LootCatalog.defaultContainerId)"
            ),
            OnLoot("+5 пломб", (loot, _) => DebugLootAddKeys(loot, 5), "Выдаёт пломбы как награду (keysGranted), не покупка"),
            OnLoot(
                "Открыть ×1",
                (loot, container) => DebugLootOpen(loot, container, 1),
                "Открывает контейнер: пломба, при нехватке — слитки по цене пломбы"
            ),
            OnLoot("Открыть ×10", (loot, container) => DebugLootOpen(loot, container, 10), "Пачка с гарантом минимум Редкого"),
            OnLoot(
                "Гарант: следующий легендарный",
                DebugLootPityAlmost,
                "Ставит счётчик гаранта на N-1 — следующее открытие даст Легендарный"
            ),
            OnLoot(
                "+1 ящик (бесплатный)",
                (loot, _) => DebugLootAddCrate(loot),
                "Кладёт бесплатный ящик в свободный слот (вскрытие стартует само)"
            ),
            OnLoot("Ящик: готов сейчас", (loot, _) => DebugLootCrateReady(loot), "Вскрывающийся ящик становится готовым без ожидания"),
            OnLoot("+500 скрапа", (loot, _) => DebugLootAddScrap(loot, 500), "Для проверки крафта в коллекции"),
            new("Открыть панель", DebugLootOpenPanel, "LootPanelUI.Toggle()", GetLootStatus),
        ];

    private DebugCommand[] SkinCommands() =>
        [
            new(
                "Сбросить купленные",
                DebugSkinsResetOwned,
                "Убрать из ownedSkins всё, кроме надетого (IAP-леджер не трогается)",
                GetSkinsStatus
            ),
            new("Открыть гардероб", DebugSkinsOpenWardrobe, "WardrobePanelUI.Toggle()", GetSkinsStatus),
        ];

    /// <summary>A command for the default container.</summary>
    private DebugCommand OnLoot(string name, Action<LootManager, LootContainerData> act, string description)
    {
        // Only the closure is made at registration; the manager is looked up at the press. So
        // these commands can be registered before a LootManager exists.
        return new(name, Act, description, GetLootStatus);

        void Act()
        {
            // The container is asked for only when the manager was found, so a press logs one
            // error at most.
            if (
                Found(LootManager.Instance, out var loot, "LootManager не найден (меню Quarnby → Loot → 2)")
                && Found(loot.DefaultContainer, out var container, "LootCatalog / контейнер не найден (меню Quarnby → Loot → 1)")
            )
                act(loot, container);
        }
    }

    private void DebugLootAddContainers(LootManager loot, LootContainerData container, int count)
    {
        loot.AddContainers(container.containerId, count, GrantSource);
        // The count is read back after the adding, so it includes the new containers.
        Log($"+{count} контейнеров '{container.containerId}', всего {loot.GetContainerCount(container)}");
    }

    private void DebugLootAddKeys(LootManager loot, int count)
    {
        loot.AddKeys(count, GrantSource);
        Log($"+{count} пломб, всего {loot.Keys}");
    }

    private void DebugLootOpen(LootManager loot, LootContainerData container, int count)
    {
        // A null result means that nothing was opened. With allowGemFallback a shortage of keys
        // may be paid for in gems, and Describe prints how much of each was spent.
        if (loot.TryOpen(container, count, allowGemFallback: true) is { } result)
            Log(Describe(result));
        else
            LogError("Открытие не удалось: нет контейнеров или не хватает слитков (см. лог LootManager)");
    }

    private static string Describe(LootOpenResult result)
    {
        // Each guarantee adds its own words, so both can appear after one opening.
        var guarantees =
            (result.pityTriggered ? ", сработал гарант" : "") + (result.multiGuaranteeTriggered ? ", сработал гарант пачки" : "");
        // The printed numbers start at 1, but bestIndex is compared with the index that starts at
        // 0: a bestIndex of 2 marks the line that begins with 3. Each line ends in its own line
        // break, so the lines are joined without a separator.
        var drops = result.drops.Select((drop, i) => $"{i + 1}. {Describe(drop)}{(i == result.bestIndex ? "  ← лучший" : "")}\n");
        return $"Открыто {result.drops.Count}: пломб {result.keysSpent}, слитков {result.gemsSpent}{guarantees}\n{string.Concat(drops)}";
    }

    /// <summary>
    /// The order of the cases matters: a drop that is both a duplicate and not granted is described
    /// as a duplicate. An ordinary granted drop gets no suffix.
    /// </summary>
    private static string Describe(LootDrop drop) =>
        $"[{LootRarityUtil.GetName(drop.rarity)}] {LootGrantService.ResolveName(drop.item)}"
        + drop switch
        {
            { isDuplicate: true } => $" — дубль, +{drop.scrapGained} скрап",
            { granted: false } => $" — не выдано, +{drop.scrapGained} скрап",
            _ => "",
        };

    private void DebugLootPityAlmost(LootManager loot, LootContainerData container)
    {
        // Below 1 the guarantee counts as switched off. Without this check a value of 0 would set
        // the counter to -1.
        if (container.legendaryPityAt < 1)
        {
            LogError("У контейнера выключен гарант (legendaryPityAt = 0)");
            return;
        }
        // One short of the limit: with legendaryPityAt at 40 the counter is set to 39, and the
        // message shows 39/40. The progress is read back from the manager, so it shows what was
        // really stored.
        loot.DebugSetPity(container, container.legendaryPityAt - 1);
        Log($"Гарант: {loot.GetPityProgress(container)}/{container.legendaryPityAt} — следующее открытие легендарное");
    }

    private void DebugLootAddCrate(LootManager loot)
    {
        // A refusal doesn't say why, so the error names both a full set of slots and a missing
        // crateContainerId.
        if (loot.TryAddCrate(GrantSource))
            Log($"+1 ящик, готовых {loot.ReadyCrateCount}");
        else
            LogError("Нет свободного слота под ящик или не задан crateContainerId в LootCatalog (Quarnby → Loot → 1)");
    }

    private void DebugLootCrateReady(LootManager loot)
    {
        if (loot.DebugFinishUnlockingCrate())
            Log("Ящик готов");
        else
            LogError("Нет вскрывающегося ящика");
    }

    private void DebugLootAddScrap(LootManager loot, int amount)
    {
        loot.AddScrap(amount, GrantSource);
        Log($"+{amount} скрапа, всего {loot.Scrap}");
    }

    private void DebugLootOpenPanel()
    {
        // If the loot panel becomes the topmost modal, Execute closes the console after this
        // command, so the panel isn't left beneath it.
        if (Found(LootPanelUI.Instance, out var panel, "LootPanelUI не найдена (Quarnby → Loot → 3)"))
            panel.Toggle();
    }

    private void DebugSkinsResetOwned()
    {
        // Needs both the manager and loaded data; if either is missing, nothing is changed or
        // saved.
        if (SaveManager.Instance is not { CurrentData: { } data } saves)
        {
            Log("Нет сейва");
            return;
        }
        // Keeps only the selected skin: with a, b and c owned and b selected, b alone is left. A
        // null or empty selection leaves an empty list.
        data.ownedSkins = data.selectedSkinId is { Length: > 0 } worn ? [worn] : [];
        // Saved at once, since until then the change is only in the data in memory.
        saves.QuickSave();
        Log("ownedSkins сброшены до надетого");
    }

    private void DebugSkinsOpenWardrobe()
    {
        // A missing wardrobe is told with Log, so it appears in the panel but not as an error in
        // the engine's log.
        if (WardrobePanelUI.Instance is { } wardrobe)
            wardrobe.Toggle();
        else
            Log("WardrobePanelUI нет в сцене (Quarnby → Skins → 5)");
    }

    /// <summary>
    /// Falls back in two steps: without a manager it says only that, and without a default
    /// container it still gives keys and scrap, which don't depend on one.
    /// </summary>
    private static string GetLootStatus()
    {
        if (LootManager.Instance is not { } loot)
            return "LootManager: нет в сцене";
        if (loot.DefaultContainer is not { } container)
            return $"Пломб: {loot.Keys} · Скрап: {loot.Scrap} · каталог не найден";
        // The return value is the number collected and the out parameter the number there is to
        // collect, shown as owned/all.
        var owned = loot.GetCollectionProgress(container, out var all);
        return $"Контейнеров: {loot.GetContainerCount(container)} · Пломб: {loot.Keys} · Скрап: {loot.Scrap} · "
            + $"Гарант: {loot.GetPityProgress(container)}/{container.legendaryPityAt} · Коллекция: {owned}/{all} · Ящиков готово: {loot.ReadyCrateCount}";
    }

    private static string GetSkinsStatus()
    {
        // A missing manager, missing save data or a missing catalog counts as 0, so the status can
        // be drawn before a save is loaded.
        var (owned, all) = (SaveManager.Instance?.CurrentData?.ownedSkins.Count ?? 0, SkinCatalog.Instance?.Count ?? 0);
        return $"класс {SkinManager.CurrentClassId}, скин {SkinManager.CurrentSkinId}, куплено {owned}/{all}, префабов в памяти {SkinLibrary.LoadedCount}";
    }
}
