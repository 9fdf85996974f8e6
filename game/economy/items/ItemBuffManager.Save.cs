/*
 * Moves running buffs into and out of the save. Loading replaces the whole list, looks each item
 * up again in the inventory and takes the effect from there, so only ids and times are stored.
 */
namespace Quarnby;

public sealed partial class ItemBuffManager
{
    public void LoadFrom(ItemBuffsSaveData? section)
    {
        // Old badges go first, while the list still knows them. Of two entries with one buffId the
        // first restored wins.
        Forget();
        foreach (var entry in section?.active ?? [])
            if (entry is { secondsLeft: > 0, buffId.Length: > 0 } && !IsActive(entry.buffId))
                Restore(entry);
        Recompute();
        ShowBadges();
        OnChanged.Raise();
    }

    /// <summary>
    /// Replaces the stored list; a null section is left alone.
    /// </summary>
    public void WriteTo(ItemBuffsSaveData? section) =>
        section?.active = _active.ConvertAll(static buff => new ItemBuffSaveEntry
        {
            buffId = buff.BuffId,
            itemId = buff.ItemId,
            secondsLeft = buff.SecondsLeft,
            totalSeconds = buff.TotalSeconds,
        });

    private void WriteToCurrentSave()
    {
        if (SaveManager.Instance?.CurrentData is { } data)
            WriteTo(data.itemBuffs ??= new());
    }

    private void Restore(ItemBuffSaveEntry entry)
    {
        var item = PlayerInventory.Instance?.GetItemById(entry.itemId);
        if (item?.useEffect is not ItemUseEffect_TimedBuff effect || effect.BuffId != entry.buffId)
        {
            Log.Warning(
                $"[ItemBuff] '{entry.buffId}' is not restored: the item '{entry.itemId}' is unknown or has another effect now",
                this
            );
            return;
        }
        // The limit may be lower now: 900 saved seconds under a limit of 600 become 600.
        var left = MathF.Min(entry.secondsLeft, effect.MaxSeconds);
        _active.Add(
            new(effect)
            {
                Item = item,
                SecondsLeft = left,
                TotalSeconds = MathF.Max(entry.totalSeconds, left),
            }
        );
    }
}
