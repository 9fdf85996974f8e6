/*
 * Lays the packs of a finished node and adds what talents and golden veins bring.
 * NotifyNodeChopped drives it: Yield announces each harvested pack, SpawnPack adds the sound, and
 * LayPack makes the copy and enters it in _packs. Loading calls LayPack directly, so restored
 * packs are neither heard nor counted as harvest. The streak and the chop total are kept here for
 * the talents.
 */
namespace Quarnby;

// The packs that a finished node leaves, with what talents and a golden vein add.
public sealed partial class HarvestZoneController
{
    private const float SaveDelay = 10;

    /// <summary>
    /// May still hold packs that are gone or were picked up; read it through LyingPacks, which
    /// drops them first.
    /// </summary>
    private readonly List<HarvestPackInteractable> _packs = [];
    private int _streak;
    private double _lastChopTime;
    private int _choppedTotal;

    /// <summary>Counted on the ground, so that a pack that vanishes in any way frees its place.</summary>
    public int PacksAround => LyingPacks.Count;
    public bool IsPackStorageFull => maxPacksAround > 0 && PacksAround >= maxPacksAround;

    /// <summary>Trees felled in quick succession fall faster, with the talent for it.</summary>
    public float StreakSpeedMult
    {
        get
        {
            if (!TalentManager.WoodSeriesActive || packResourceType != ResourceType.Log || !IsInStreak)
                return 1;
            // With a step of 5, a streak of 4 and a maximum of 30, 20 percent is saved, and the
            // result is 1 / 0.8 = 1.25. The floor of 0.1 below keeps it at 10 or less.
            var saved = MathF.Min(Balance.talentSeriesStepPct * _streak, Balance.talentSeriesMaxPct) / 100;
            return 1 / MathF.Max(1 - saved, 0.1f);
        }
    }

    private bool IsInStreak => Time.Now - _lastChopTime <= Balance.talentSeriesGapSeconds;

    private List<HarvestPackInteractable> LyingPacks
    {
        get
        {
            // A destroyed pack has no source zone and fails the first test, so IsOnGround is asked
            // only of a living one.
            _packs.RemoveAll(pack => pack.Live?.SourceZone != this || !pack.IsOnGround);
            return _packs;
        }
    }

    public void NotifyNodeChopped(HarvestableNode? node)
    {
        if (node is null)
            return;
        // Remembered before it is cleared, since the vein packs and the nugget chance depend on
        // it.
        var isGolden = node.IsGolden;
        node.SetGolden(false);
        Yield(node.PackSpawnPosition);
        // Must precede RollExtraPacks, which tests the total including this chop.
        RegisterChopForTalents();
        var extra = RollExtraPacks();
        // The setting includes the pack already laid: 3 means 2 more.
        var vein = isGolden ? Math.Max(1, Balance.talentGoldVeinPacks) - 1 : 0;
        // Vein packs ignore the limit on the ground, extra ones stop at it: with vein 2 and extra
        // 1, packs 1 and 2 are tried regardless, and pack 3 only while there is room.
        for (var i = 1; i <= vein + extra && (i <= vein || PacksAround < maxPacksAround); i++)
            if (!Yield(node.PackSpawnPosition + (node.Node.Right * (0.8f * i)) + (node.Node.Forward * 0.4f)))
                break;
        TryDropGoldNugget(node, isGolden);
        SaveSoon();
    }

    public void NotifyPackRemoved() => SaveSoon();

    public Node? SpawnPack(Vector3 position, Quaternion rotation)
    {
        if (LayPack(position, rotation) is not { } pack)
            return null;
        GameSfx.Play3D("rig_barrel_spawn", position, 1, 4, 30, 0.15f);
        return pack;
    }

    private bool Yield(Vector3 position)
    {
        if (SpawnPack(position, Quaternion.Identity) is not { } spawned)
            return false;
        var pack = spawned.Get<CargoPack>();
        // A pack without a CargoPack is announced as one unit of the zone's own type.
        OnPackHarvested.Raise(this, pack?.CargoType ?? packResourceType, pack?.Units ?? 1);
        return true;
    }

    private Node? LayPack(Vector3 position, Quaternion rotation)
    {
        var pack = ResolvePackPrefab()?.Copy(position: position, rotation: rotation);
        // Only a pack that can be picked up is tracked and takes up a place under the limit.
        if (pack?.Get<HarvestPackInteractable>() is { } pickable)
        {
            pickable.SetSourceZone(this);
            _packs.Add(pickable);
        }
        return pack;
    }

    private Node? ResolvePackPrefab()
    {
        var template = packPrefabOverride ?? CargoPackCatalog.Instance.GetPrefab(packResourceType);
        if (template is null)
            Log.Warning(
                $"[HarvestZoneController] Нет префаба пака для {packResourceType} (ни override, ни CargoPackCatalog) — бревно не заспавнено.",
                this
            );
        return template;
    }

    private void RegisterChopForTalents()
    {
        // Asks IsInStreak before _lastChopTime is overwritten; afterwards every chop would seem to
        // follow at once.
        _streak = IsInStreak ? _streak + 1 : 1;
        _lastChopTime = Time.Now;
        _choppedTotal++;
    }

    private int RollExtraPacks()
    {
        var isFelling =
            TalentManager.WoodFellingActive
            && packResourceType == ResourceType.Log
            && _choppedTotal % Math.Max(2, Balance.talentFellingEvery) == 0;
        // Like the vein setting, this includes the first pack, but a felling adds at least one: 4
        // gives 3 more, 1 still gives 1.
        var felled = isFelling ? Math.Max(1, Balance.talentFellingLogs - 1) : 0;
        return felled + (Chance.Of(TalentManager.ExtraPackChance(packResourceType)) ? 1 : 0);
    }

    private static void SaveSoon() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);
}
