namespace Quarnby;

// The owner's furniture: out of the save, back into it, and to the server for his guests.
public sealed partial class ApartmentDecorManager
{
    private string? _entryNotice;

    /// <summary>Layout and storage have been read in this visit. Before that, writing them back would wipe them.</summary>
    private bool _holdsOwnersFurniture;

    /// <summary>True when the server has taken it.</summary>
    public Signal<bool> OnPublished { get; } = new();

    public bool IsPublishing { get; private set; }

    /// <summary>The hint about the empty flat was given in this visit.</summary>
    public bool HasJustHinted { get; private set; }

    internal static ApartmentSaveData? Section => SaveManager.Instance?.CurrentData?.apartment;

    /// <summary>What the owner is told instead of a welcome, once.</summary>
    public string? ConsumeEntryNotice()
    {
        var notice = _entryNotice;
        _entryNotice = null;
        return notice;
    }

    public void TryPublish(Action<bool>? onDone)
    {
        if (Section is not { } save || !ApartmentService.CanPurchase)
        {
            onDone?.Invoke(false);
            return;
        }
        IsPublishing = true;
        Publish(
            save,
            result =>
            {
                IsPublishing = false;
                var isOk = result == ApartmentService.ResultCode.Ok;
                if (isOk)
                {
                    ApartmentManager.Instance?.PublishSnapshotIfNeeded(force: false);
                    ApartmentInviteManager.NotifyDecorChanged();
                }
                OnPublished.Raise(isOk);
                onDone?.Invoke(isOk);
            }
        );
    }

    /// <summary>A layout that was changed meanwhile stays marked for the next time.</summary>
    internal static void Publish(ApartmentSaveData save, Action<ApartmentService.ResultCode> onAnswer)
    {
        var (items, version) = (save.decor, save.decorVersion);
        ApartmentService.WriteDecor(
            items,
            version,
            FurnitureDecor.CountItems(items),
            save.comfortCached,
            result =>
            {
                if (result == ApartmentService.ResultCode.Ok && (save.decor, save.decorVersion) == (items, version))
                {
                    save.decorDirty = false;
                    SaveNow();
                }
                onAnswer(result);
            }
        );
    }

    private static void SaveNow() => SaveManager.Instance?.QuickSave();

    private IEnumerator<Wait> ApplyOwn(string sceneName, int visit)
    {
        if (Section is { } save)
            MigrateLayoutIfChanged(save, sceneName);
        Inventory.Load(Section?.furnitureOwned);
        return ApplyItems(Section?.decor ?? "", visit, ownerFixups: true);
    }

    /// <summary>The cells of one flat mean nothing in another.</summary>
    private void MigrateLayoutIfChanged(ApartmentSaveData save, string sceneName)
    {
        var before = string.IsNullOrEmpty(save.decorLayout) ? LegacyDecorLayout : save.decorLayout;
        save.decorLayout = sceneName;
        if (before == sceneName || save.decor.Length == 0)
            return;
        var moved = save.MoveDecorToInventory();
        save.decorDirty = true;
        SaveNow();
        _entryNotice = Loc.GetOr(
            "apt_furn_layout_changed_fmt",
            "Планировка квартиры обновилась — мебель ({0}) на складе, расставьте заново",
            moved
        );
    }

    private void TakeOver(bool wasRepaired, int notFitting)
    {
        _holdsOwnersFurniture = true;
        if (wasRepaired)
            SyncSave();
        if (notFitting > 0)
            _entryNotice = Loc.GetOr("apt_furn_not_fit_fmt", "Не поместилось и отправлено на склад: {0}", notFitting);
    }

    private void OwnerAfterApply(ApartmentSaveData save)
    {
        var hasChanged = CacheSums(save);
        HasJustHinted = FurnitureHintEnabled && PlacedCount == 0 && !save.furnitureHintShown;
        if (HasJustHinted)
        {
            save.furnitureHintShown = true;
            _entryNotice ??= Loc.GetOr("apt_furn_empty_hint", "Квартира пустая — нажмите «Обустроить», чтобы расставить мебель");
        }
        if (hasChanged || HasJustHinted)
            SaveNow();
        if (save.decorDirty)
            TryPublish(null);
    }

    /// <summary>Writes what stands and what is stored into the document, as not yet published.</summary>
    private void SyncSave()
    {
        if (!_holdsOwnersFurniture || Section is not { } save)
            return;
        save.decor = FurnitureDecor.Serialize(_placed);
        save.furnitureOwned = Inventory.Serialize();
        save.decorDirty = true;
        CacheSums(save);
    }

    /// <summary>True when they were others.</summary>
    private bool CacheSums(ApartmentSaveData save)
    {
        var before = (save.comfortCached, save.furnitureValueCached);
        (save.comfortCached, save.furnitureValueCached) = (Comfort, FurnitureDecor.ComputeNetWorth(_placed, Catalog));
        return before != (save.comfortCached, save.furnitureValueCached);
    }
}
