namespace Quarnby;

// What others put in, take away and sell.
public sealed partial class VehicleCargo
{
    private const int SaleExpPerUnit = 3;

    /// <summary>Units of the sale under way, whose experience comes at its end.</summary>
    private int _unearnedUnits;

    /// <summary>Puts a new pack into the first free place. Hauling it pays no experience any more.</summary>
    public bool TrySpawnPack(ResourceType type) => TrySpawnPack(type, out _);

    public bool TrySpawnPack(ResourceType type, out CargoPack? spawned)
    {
        spawned = Spawn(type);
        if (spawned is null)
            return false;
        spawned.MarkHaulExpSpent();
        PlaySpawnSound();
        return true;
    }

    /// <summary>For goods that were just produced: they still pay for being hauled.</summary>
    public bool TrySpawnFreshPack(ResourceType type)
    {
        if (Spawn(type) is null)
            return false;
        PlaySpawnSound();
        return true;
    }

    /// <summary>Removes whole packs and returns their units, never more than asked for.</summary>
    public int RemoveUnits(ResourceType type, int maxUnits)
    {
        var removed = 0;
        for (var i = 0; i < _packs.Length && removed < maxUnits; i++)
            if (Fits(i, type, maxUnits - removed))
                removed += Remove(i);
        if (removed > 0)
            TellChanged();
        return removed;
    }

    /// <summary>What <see cref="RemoveUnits"/> would remove now.</summary>
    public int CountRemovableUnits(ResourceType type, int maxUnits)
    {
        var removable = 0;
        for (var i = 0; i < _packs.Length && removable < maxUnits; i++)
            if (Fits(i, type, maxUnits - removable))
                removable += _packs[i]!.Units;
        return removable;
    }

    public int RemoveOnePack(ResourceType type)
    {
        var slot = FindFirst(type);
        if (slot < 0)
            return 0;
        var units = Remove(slot);
        TellChanged();
        return units;
    }

    /// <summary>Removes all oil at once and returns the units, for which the caller pays.</summary>
    public int SellAll()
    {
        var sold = 0;
        for (var i = 0; i < _packs.Length; i++)
            sold += SellOil(i);
        EarnFromSale();
        TellChanged();
        return sold;
    }

    /// <summary>
    /// Sells barrel after barrel, the first one at once, and then tells how many units went. It never does when the vehicle
    /// goes in the meantime.
    /// </summary>
    public void SellAllAnimated(float delayBetweenBarrels, Action<int>? onComplete = null) =>
        Run(SellSteps(delayBetweenBarrels, onComplete));

    private IEnumerator<Wait> SellSteps(float delay, Action<int>? onComplete)
    {
        var sold = 0;
        // A trailer may be gone before its turn comes.
        for (var i = 0; i < _packs.Length; i++)
        {
            var units = SellOil(i);
            if (units <= 0)
                continue;
            sold += units;
            TellChanged();
            yield return Wait.Seconds(delay);
        }
        EarnFromSale();
        onComplete?.Invoke(sold);
    }

    private int SellOil(int slot)
    {
        if (_packs[slot].Live is not { CargoType: ResourceType.Oil } pack)
            return 0;
        if (pack is OilBarrel barrel)
            OnBarrelSelling.Raise(barrel);
        var units = Remove(slot);
        _unearnedUnits += units;
        return units;
    }

    private void EarnFromSale()
    {
        var units = _unearnedUnits;
        _unearnedUnits = 0;
        if (units > 0)
            PlayerLevelSystem.Instance?.AddExp(units * SaleExpPerUnit, ProfessionType.Oil);
    }

    private bool Fits(int slot, ResourceType type, int room) =>
        _packs[slot].Live is { } pack && pack.CargoType == type && pack.Units <= room;

    private int Remove(int slot)
    {
        var pack = _packs[slot]!;
        _packs[slot] = null;
        var units = pack.Units;
        pack.Node.Destroy();
        return units;
    }

    private CargoPack? Spawn(ResourceType type)
    {
        Prepare();
        var slot = FindFreeSlot();
        if (slot < 0)
            return null;
        if (CargoPackCatalog.Instance.GetPrefab(type) is not { } template)
        {
            Log.Warning($"[VehicleCargo] В CargoPackCatalog нет префаба для {type} — погрузка невозможна.", this);
            return null;
        }
        if (!IsSound(template, type))
            return null;
        var pack = template.Copy(barrelSlots[slot]).Get<CargoPack>()!;
        pack.EnsureWorldPickable();
        Put(pack, slot);
        TellChanged();
        return pack;
    }

    private void PlaySpawnSound() => Play(GameSfx.GetClip("pack_load") ?? loadBarrelSound, 1);

    private bool IsSound(Node template, ResourceType type)
    {
        if (template.Get<CargoPack>() is not { } pack)
        {
            Log.Error($"[VehicleCargo] Префаб пака {type} без компонента CargoPack!", this);
            return false;
        }
        if (pack.CargoType != type)
        {
            Log.Error(
                $"[VehicleCargo] ОШИБКА НАСТРОЙКИ: в CargoPackCatalog для {type} назначен префаб '{template.Name}', но его CargoPack.ResourceType = {pack.CargoType}! Исправь тип на префабе.",
                this
            );
            return false;
        }
        if (pack.Units != CargoPackCatalog.Instance.UnitsPerPack(type))
            Log.Warning(
                $"[VehicleCargo] Расхождение размера пака {type}: префаб несёт {pack.Units} ед., каталог считает {CargoPackCatalog.Instance.UnitsPerPack(type)}. Приведи Units In Pack на префабе к каталогу.",
                this
            );
        return true;
    }
}
