/*
 * Works out how many slots the bag should have and grows it to that number. The target is the base
 * count plus the slots earned by level and those bought for gems, held within the limits.
 * ApplySlotTrack closes the gap at start, on a level-up and after a load; a gem purchase adds its
 * own slot once paid. Slots gained through a load are summed in _loadNoticeSlots while
 * _loadNoticePending is set, so that one notice covers them.
 */
namespace Quarnby;

// More slots: one at some levels, and some for gems. None is ever taken away.
public sealed partial class PlayerInventory
{
    public const string LiveOpsKeyLevelSlots = "inventory_level_slots_on";
    public const string LiveOpsKeyGemSlots = "inventory_gem_slots_on";
    public const string GemSlotSource = "inventory_slot";
    public const string SlotUnlockEvent = "inventory_slot_unlock";
    private const int MostGemSlots = 64;

    /// <summary>All that a load brings is told in one notice.</summary>
    private bool _loadNoticePending;
    private int _loadNoticeSlots;
    private bool _started;

    public static int BaseSlotCount => GameBalanceConfig.Instance.inventoryBaseSlots;
    public static int MaxSlotCount => GameBalanceConfig.Instance.inventoryMaxSlots;
    /// <summary>
    /// With base 10, three slot levels and four gem prices this is 17, or MaxSlotCount if that is
    /// lower.
    /// </summary>
    public static int GemSlotCeiling => Math.Min(BaseSlotCount + LevelSlotLevels.Length + GemSlotCosts.Length, MaxSlotCount);
    public static int LevelSlotsEarned => LevelSlotsOn ? CountLevelsUpTo(LevelSlotLevels, PlayerLevel) : 0;
    public int GemSlotsBought { get; private set; }
    public int SlotTrackTarget => WithinLimits(BaseSlotCount + LevelSlotsEarned + GemSlotsBought);

    /// <summary>0 when no level will bring a slot.</summary>
    public int NextLevelSlotLevel => UpcomingLevels.FirstOrDefault();

    private static int[] LevelSlotLevels => GameBalanceConfig.Instance.inventoryLevelSlotLevels;
    private static int[] GemSlotCosts => GameBalanceConfig.Instance.inventorySlotGemsCosts;
    private static int PlayerLevel => PlayerLevelSystem.Instance?.Level ?? 1;
    private static bool LevelSlotsOn => LiveOps.IsOn(LiveOpsKeyLevelSlots, true);
    private static string NewSlotTitle => Loc.GetOr("inv_slot_buy_title", "Новая ячейка инвентаря");

    /// <summary>
    /// Levels ahead of the player that would really add a slot, ascending. Those whose slot the
    /// limit or the present size already swallows are left out.
    /// </summary>
    private IEnumerable<int> UpcomingLevels =>
        LevelSlotsOn ? LevelSlotLevels.Where(l => l > PlayerLevel && LevelThresholdOpensSlot(LevelSlotLevels, l)).Distinct().Order() : [];

    /// <summary>Answers how many slots it has added.</summary>
    public int ApplySlotTrack() => AddSlots(SlotTrackTarget - SlotCount);

    /// <summary>
    /// Compares the present size with the target at that level. With base 10, levels 5 and 10, none
    /// bought and 11 slots, level 10 gives 12 and opens one; level 5 gives 11 and doesn't.
    /// </summary>
    public bool LevelThresholdOpensSlot(int[] levels, int threshold) =>
        SlotCount < Math.Min(BaseSlotCount + CountLevelsUpTo(levels, threshold) + GemSlotsBought, MaxSlotCount);

    public string? FormatUpcomingLevelSlots() => string.Join(", ", UpcomingLevels) is { Length: > 0 } levels ? levels : null;

    public bool CanBuyGemSlot(out int price)
    {
        var isForSale =
            LiveOps.IsOn(LiveOpsKeyGemSlots, true)
            && !FtueGates.IsActive
            && GemSlotsBought < GemSlotCosts.Length
            && SlotCount < GemSlotCeiling;
        // The number already bought is the index of the next price, so the count check above also
        // guards the array.
        price = isForSale ? Math.Max(1, GemSlotCosts[GemSlotsBought]) : 0;
        return isForSale;
    }

    public void RequestBuyGemSlot(Action<GemSkipOutcome>? onDone)
    {
        if (!CanBuyGemSlot(out var price))
        {
            NotShown();
            return;
        }
        if (HardCurrencyConfirmUI.Instance is not { } question)
        {
            Log.Warning("[PlayerInventory] HardCurrencyConfirmUI не найден — ячейку за слитки не продаём", this);
            NotShown();
            return;
        }
        // Remembered so that the paid callback can tell whether the purchase count changed while
        // the question was open.
        var boughtAtRequest = GemSlotsBought;
        var text = Loc.GetOr("inv_slot_buy_desc", "Ещё одна ячейка навсегда: {0} → {1}.", SlotCount, SlotCount + 1);
        if (FormatUpcomingLevelSlots() is { } levels)
            text += "\n" + Loc.GetOr("inv_slot_free_levels", "Бесплатные ячейки — на уровнях {0}.", levels);
        question.Show(NewSlotTitle, text, price, () => OnGemSlotPaid(price, boughtAtRequest, onDone), NotShown, GemSlotSource);

        void NotShown() => onDone?.Invoke(GemSkipOutcome.NotShown);
    }

    /// <summary>
    /// The floor of 1 wins even over a lower MaxSlotCount, where Math.Clamp would throw.
    /// </summary>
    private static int WithinLimits(int count) => Math.Max(1, Math.Min(count, MaxSlotCount));

    private static int CountLevelsUpTo(int[] levels, int level) => levels.Count(threshold => threshold <= level);

    /// <summary>
    /// Runs with the gems already spent, so each way out either gives the slot or refunds the
    /// price.
    /// </summary>
    private void OnGemSlotPaid(int price, int boughtAtRequest, Action<GemSkipOutcome>? onDone)
    {
        if (IsDestroyed)
        {
            GemTimerSkip.Refund(price, "инвентарь: уничтожен до подтверждения");
            return;
        }
        // The ceiling is never above the most slots, so one below it can be added.
        if (GemSlotsBought != boughtAtRequest || SlotCount >= GemSlotCeiling)
        {
            GemTimerSkip.Refund(price, "инвентарь: ячейка за слитки уже недоступна");
            onDone?.Invoke(GemSkipOutcome.Unavailable);
            return;
        }
        GemSlotsBought++;
        AddSlots(1);
        var name = "gem_" + GemSlotsBought;
        EconomyAnalytics.SpendPending(GemSlotSource, name, EconomyAnalytics.Gems, thisFrameOnly: true);
        ReportUnlock("gems", price, name);
        // Asked for at once, so the paid slot doesn't wait for the deferred save.
        SaveManager.Instance?.QuickSave();
        onDone?.Invoke(GemSkipOutcome.Applied);
    }

    /// <summary>
    /// Adds to _loadNoticeSlots because a load before the start has left its gain there
    /// unpublished. _started is set last: from then on RestoreSlotCount schedules the notice
    /// itself.
    /// </summary>
    private void BeginSlotTrack()
    {
        Listen(PlayerLevelSystem.Instance?.OnLevelUp, HandleLevelUp);
        Listen(SaveManager.Instance?.OnAfterLoad, HandleAfterLoad);
        _loadNoticeSlots += ApplySlotTrack();
        PublishLoadNotice();
        _started = true;
    }

    private void HandleLevelUp(int level) => FollowSlotTrack("level_" + level);

    private void HandleAfterLoad(SaveData data) => FollowSlotTrack("load");

    private void FollowSlotTrack(string itemName)
    {
        var added = ApplySlotTrack();
        // While a load's notice is outstanding the gain is only counted; otherwise it gets a
        // notice of its own.
        if (_loadNoticePending)
            _loadNoticeSlots += added;
        else if (added > 0)
            PostLevelSlotNotice(itemName);
    }

    /// <summary>
    /// GemSlotsBought is set first because SlotTrackTarget reads it. A record of 12 slots with a
    /// target of 14 gives 14 and a gain of 2 to announce; a record of 16, if the limit allows it,
    /// stays at 16.
    /// </summary>
    private int RestoreSlotCount(PlayerInventorySaveData record)
    {
        GemSlotsBought = Math.Clamp(record.gemSlotsBought, 0, MostGemSlots);
        var saved = WithinLimits(Math.Max(record.slotCount, BaseSlotCount));
        var count = Math.Max(saved, SlotTrackTarget);
        (_loadNoticeSlots, _loadNoticePending) = (count - saved, true);
        if (_started && IsActiveAndEnabled)
            Run(PublishLoadNoticeNextFrame());
        return count;
    }

    /// <summary>The news feed is loaded after the bag.</summary>
    private IEnumerator<Wait> PublishLoadNoticeNextFrame()
    {
        yield return Wait.Frame;
        PublishLoadNotice();
    }

    private void PublishLoadNotice()
    {
        var gained = _loadNoticeSlots;
        (_loadNoticeSlots, _loadNoticePending) = (0, false);
        if (gained > 0)
            PostLevelSlotNotice("load");
    }

    /// <summary>
    /// During the tutorial the news is left out, but the unlock is still reported to analytics.
    /// </summary>
    private void PostLevelSlotNotice(string itemName)
    {
        if (!FtueGates.IsTutorialRunning)
        {
            var body = Loc.GetOr("inv_slot_news_body", "Уровень {0}: в инвентаре теперь {1} ячеек.", PlayerLevel, SlotCount);
            NewsFeedManager.Instance?.Post(NewsCategory.Self, NewsImportance.Normal, NewSlotTitle, body);
        }
        ReportUnlock("level", 0, itemName);
    }

    private void ReportUnlock(string kind, int gems, string itemName) =>
        AnalyticsManager.Track(
            SlotUnlockEvent,
            AnalyticsParam.Of("kind", kind),
            AnalyticsParam.Of("count", SlotCount),
            AnalyticsParam.Of("gems", gems),
            AnalyticsParam.Of("item_name", itemName)
        );
}
