/*
 * Counts what the two action buttons could act on, shows or hides them, and carries out their
 * presses. RefreshOffers runs on the frame timer and again after a press that did something; with
 * nothing in reach the offer is hidden. The handlers look up their targets anew instead of using
 * the displayed count, which may be out of date. Counting and loading share one pack search and
 * its reused lists.
 */
namespace Quarnby;

// "Blast" and "Load all", among the player's action buttons.
public sealed partial class TalentMilestoneRuntime
{
    private const float PlayerToVehicleMax = 10;
    private const int LoadAllExpPerPack = 11;

    private readonly List<Collider> _hits = [];
    /// <summary>
    /// Refilled and returned by FindLoosePacks, so a result holds only until the next search.
    /// </summary>
    private readonly List<CargoPack> _packs = [];
    private InteractionOffer _blastOffer = null!;
    private InteractionOffer _loadAllOffer = null!;
    /// <summary>
    /// What the text was last built from, so that it is rebuilt only when one of the two numbers
    /// changes.
    /// </summary>
    private (int Veins, long Cooldown) _blastShown;
    private int _loadAllCountShown;

    public static float BlastRadius => Balance.talentBlastRadius;
    public static float LoadAllRadius => Balance.talentLoadAllRadius;

    private static bool CanLoadAll => TalentManager.MineCartActive || TalentManager.WoodSkidderActive;

    protected override void Created()
    {
        _blastOffer = new(this, InteractionSlot.Building, InteractionIcon.Mine, Blast, priority: 2);
        _loadAllOffer = new(this, InteractionSlot.Item, InteractionIcon.PutPack, LoadAll, priority: 6);
    }

    protected override void Activated()
    {
        WhileActive.Offer(_blastOffer);
        WhileActive.Offer(_loadAllOffer);
    }

    private void RefreshOffers()
    {
        // Reset here and not in Frame, so a refresh caused by a press also puts off the next timed
        // one.
        _offerTimer = 0;
        // Null when there is no local player or its search is off; both counts are then 0 and both
        // buttons disappear.
        Vector3? onFoot = PlayerInteraction.Local is { IsSearchActive: true } player ? player.Node.Position : null;
        RefreshBlastOffer(onFoot is { } at && TalentManager.MineBlasterActive ? CountVeinsAround(at) : 0);
        RefreshLoadAllOffer(onFoot is { } place && CanLoadAll ? CountLoadable(place) : 0);
    }

    private void RefreshBlastOffer(int veins)
    {
        var cooldown = TalentManager.Instance?.BlastCooldownRemainingSeconds ?? 0;
        _blastOffer.Visible = veins > 0;
        // The button stays visible during the cooldown and shows the time left. The cooldown is
        // part of the comparison, otherwise the countdown would stand still while the number of
        // veins stays the same.
        if (veins > 0 && (veins, cooldown) != _blastShown)
            _blastOffer.Text =
                cooldown > 0
                    ? Loc.GetOr("talent_blast_cooldown_btn", "Взрыв · {0}", FormatTime(cooldown))
                    : Loc.GetOr("talent_blast_btn", "Взорвать жилы ({0})", veins);
        // Stored while hidden too: the count is then 0, so the next positive count differs and the
        // text is built afresh.
        _blastShown = (veins, cooldown);
    }

    private void RefreshLoadAllOffer(int packs)
    {
        _loadAllOffer.Visible = packs > 0;
        if (packs > 0 && packs != _loadAllCountShown)
            _loadAllOffer.Text = Loc.GetOr("talent_loadall_btn", "Погрузить всё ({0})", packs);
        _loadAllCountShown = packs;
    }

    private static int CountVeinsAround(Vector3 player)
    {
        var (zones, veins) = (HarvestZoneController.All, 0);
        for (var i = 0; i < zones.Count; i++)
            veins += IsOpenMine(zones[i]) ? zones[i].CountReadyNodesAround(player, BlastRadius) : 0;
        return veins;
    }

    /// <summary>
    /// The player must be within 10 of the vehicle, but packs are searched around the vehicle, not
    /// the player. A full vehicle counts as nothing to load, which hides the button.
    /// </summary>
    private int CountLoadable(Vector3 player) =>
        LocalPlayerRig.GetLastCarCargo() is { HasFreeSlot: true } cargo
        && Vector3.Distance(player, cargo.Node.Position) <= PlayerToVehicleMax
            ? FindLoosePacks(cargo).Count
            : 0;

    private List<CargoPack> FindLoosePacks(VehicleCargo cargo)
    {
        _packs.Clear();
        _hits.Clear();
        Physics.OverlapSphere(cargo.Node.Position, LoadAllRadius, _hits, triggers: true);
        var carried = PlayerInteraction.FindLocalCarry()?.CarriedPack;
        // Several colliders can lead up to the same pack, so it is added once. The pack in the
        // player's hands is left out.
        foreach (var hit in _hits)
            if (hit.Node.GetInParents<CargoPack>() is { } pack && pack != carried && IsLoadable(pack) && !_packs.Contains(pack))
                _packs.Add(pack);
        return _packs;
    }

    /// <summary>
    /// The pack must lie on the ground, and its kind needs its own talent: wood the skidder, stone
    /// and metal the mine cart. Other kinds are never loaded.
    /// </summary>
    private static bool IsLoadable(CargoPack pack) =>
        pack.Get<HarvestPackInteractable>() is { IsOnGround: true }
        && pack.CargoType switch
        {
            ResourceType.Wood or ResourceType.Log => TalentManager.WoodSkidderActive,
            ResourceType.Stone or ResourceType.Metal or ResourceType.Boulder or ResourceType.Ore => TalentManager.MineCartActive,
            _ => false,
        };

    private void Blast()
    {
        if (TalentManager.Instance is not { } talents || PlayerInteraction.Local is not { } player || !TalentManager.MineBlasterActive)
            return;
        // Checked again at the press, since the button remains pressable during the cooldown.
        if (talents.BlastCooldownRemainingSeconds is > 0 and var wait)
        {
            Toast(Loc.GetOr("talent_blast_cooldown_toast", "Взрыв перезаряжается: {0}", FormatTime(wait)));
            return;
        }
        // BlastAround does the mining and returns how many veins it took; Sum is what runs it,
        // once per zone. Enumerating this query again would blast again.
        var veins = HarvestZoneController.All.Where(IsOpenMine).Sum(zone => zone.BlastAround(player.Node.Position, BlastRadius));
        if (veins < 1)
        {
            Toast(Loc.GetOr("talent_blast_none", "Рядом нет целых жил или площадка завалена паками"));
            return;
        }
        // The cooldown starts only after at least one vein was taken, so a blast that finds
        // nothing costs nothing.
        talents.MarkBlastUsed();
        GameSfx.Play3D("rock_break", player.Node.Position, 1, 6, 60);
        Toast(Loc.GetOr("talent_blast_done", "Взрыв: добыто жил — {0}", veins));
        AnalyticsManager.Track("talent_blast", AnalyticsParam.Of("nodes", veins));
        RefreshOffers();
    }

    private void LoadAll()
    {
        if (LocalPlayerRig.GetLastCarCargo() is not { } cargo)
            return;
        var packs = FindLoosePacks(cargo);
        // Count drives the loading, and TakeWhile stops at the first pack that doesn't fit. With 5
        // packs and 3 free slots, 3 are loaded and the message reports 2 left.
        var loaded = packs.TakeWhile(pack => TryLoad(pack, cargo)).Count();
        if (loaded > 0)
        {
            Toast(
                loaded < packs.Count
                    ? Loc.GetOr("talent_loadall_full", "Кузов полон — погружено {0}, осталось {1}", loaded, packs.Count - loaded)
                    : Loc.GetOr("talent_loadall_done", "Погружено паков: {0}", loaded)
            );
            AnalyticsManager.Track("talent_load_all", AnalyticsParam.Of("packs", loaded));
            SaveManager.Instance?.RequestDeferredSave(TalentManager.AbilitySaveDelaySeconds);
        }
        RefreshOffers();
    }

    private static bool TryLoad(CargoPack pack, VehicleCargo cargo)
    {
        // The pack must be in the vehicle before the one on the ground is removed; in the other
        // order a full vehicle would lose it.
        if (!cargo.TrySpawnPack(pack.CargoType))
            return false;
        // Claimed before the pack is destroyed. When the claim fails the pack is still loaded,
        // just without experience.
        var earnsExp = pack.TryClaimHaulExp(HaulExpStage.Load);
        pack.Get<HarvestPackInteractable>()!.ReleaseFromGround();
        pack.Node.IsActive = false;
        pack.Node.Destroy();
        if (earnsExp)
            PlayerLevelSystem.Instance?.AddExp(LoadAllExpPerPack, pack.CargoType);
        return true;
    }
}
