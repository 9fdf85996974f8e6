/*
 * Runs the milestones that need time to pass, from three timers in Frame. Offers and crews count
 * real time, while the fountain, the golden vein and the dispatcher's message share a slower tick
 * on game time. A fountain or vein is triggered when its interval is over and a target exists; the
 * current rig, its marks and the current vein are remembered so they can be cleaned up. Crew work
 * itself is done by TalentManager, and this class only announces the result.
 */
namespace Quarnby;

/// <summary>The milestones that act by themselves: the fountain, the golden vein and the crews, and two action buttons.</summary>
public sealed partial class TalentMilestoneRuntime : Manager<TalentMilestoneRuntime>
{
    /// <summary>The template of what stands on a gushing rig: the jet, and its point on the map.</summary>
    public const string FountainResource = "Talents/Fountain";

    /// <summary>The template of the words above a thing.</summary>
    public const string LabelResource = "Talents/Label";
    private const float OfferTick = 0.5f;
    private const float SlowTick = 1;
    private const float CrewTick = 5;
    private const float DispatcherToastGap = 20;
    private const float FountainLabelHeight = 9;

    /// <summary>
    /// One flag per profession, so that a crew without orders is reported once and not on every
    /// crew tick.
    /// </summary>
    private readonly bool[] _noOrdersToasted = new bool[TalentManager.ProfessionCount];
    private float _offerTimer;
    private float _slowTimer;
    private float _crewTimer;
    private float _fountainTimer;
    private float _goldVeinTimer;
    private OilRigController? _fountainRig;
    private Node? _fountainLabel;
    private Node? _fountainJet;
    private HarvestableNode? _goldenNode;
    /// <summary>
    /// Money spent since the last message; added to by ReportDispatcherSpend and emptied by
    /// FlushDispatcherToast.
    /// </summary>
    private int _dispatcherSpent;
    private double _dispatcherToastAt;

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Frame()
    {
        // RefreshOffers sets this timer back to zero itself.
        if ((_offerTimer += Time.RealDelta) >= OfferTick)
            RefreshOffers();
        // The ticks get the time really gathered, not the constant, so a long frame isn't lost to
        // the intervals. The timer may therefore be cleared only after them.
        if ((_slowTimer += Time.Delta) >= SlowTick)
        {
            TickFountain(_slowTimer);
            TickGoldVein(_slowTimer);
            FlushDispatcherToast();
            _slowTimer = 0;
        }
        if ((_crewTimer += Time.RealDelta) >= CrewTick)
        {
            _crewTimer = 0;
            TickCrew(ProfessionType.Mine);
            TickCrew(ProfessionType.Wood);
        }
    }

    /// <summary>What a rig's dispatcher paid for fuel or a repair.</summary>
    public static void ReportDispatcherSpend(int money) => Instance?._dispatcherSpent += Math.Max(0, money);

    public static void Toast(string? message) => HudHintToastUI.Instance?.Show(message);

    /// <summary>"9:05"; the minutes go on beyond an hour.</summary>
    public static string FormatTime(long seconds) => $"{Math.Max(0, seconds) / 60}:{Math.Max(0, seconds) % 60:00}";

    /// <summary>Words above a thing, of the same size however that is scaled.</summary>
    public static Node? CreateWorldLabel(Node? parent, float height, string text, Color color)
    {
        const float metresPerUnit = 0.01f;
        // Gives null when the parent is gone or the template can't be loaded, so callers must
        // accept having no label.
        if (parent.Live is not { } owner || Resources.Load<Node>(LabelResource)?.Copy(owner) is not { } board)
            return null;
        // Cancels the parent's scale for both size and height. For a parent scaled by 2 and a
        // height of 9, the local height is 4.5 and the local scale 0.005, which the parent doubles
        // back to 9 and 0.01.
        var undo = new Vector3(Inverse(owner.Scale.X), Inverse(owner.Scale.Y), Inverse(owner.Scale.Z));
        (board.LocalScale, board.LocalPosition) = (undo * metresPerUnit, new(0, height * undo.Y, 0));
        // The template must contain a Label, or the next line fails.
        var label = board.GetInChildren<Label>()!;
        (label.Text, label.Color) = (text, color);
        return board;

        // A scale near zero counts as 1, to avoid a division by zero or an enormous label.
        static float Inverse(float scale) => MathF.Abs(scale) > 0.001f ? 1 / scale : 1;
    }

    /// <summary>False when no rig runs that isn't gushing already.</summary>
    public bool TriggerFountain()
    {
        var rigs = OilRigController.All.Where(static rig => rig.IsRunning && !rig.IsFountainActive).ToList();
        if (rigs.Count == 0)
            return false;
        // Done only once a new rig is certain. It removes the old label and jet and forgets the
        // rig, but doesn't stop a fountain there.
        EndFountain();
        // Rounded for the texts only; the rig gets the exact values.
        var (factor, seconds) = (Maths.Round(Balance.talentFountainMult), Maths.Round(Balance.talentFountainDurationSec));
        _fountainRig = Chance.Pick(rigs);
        _fountainRig.StartFountain(Balance.talentFountainDurationSec, Balance.talentFountainMult);
        var words = Loc.GetOr("talent_fountain_label", "ФОНТАН ×{0}", factor);
        _fountainLabel = CreateWorldLabel(_fountainRig.Node, FountainLabelHeight, words, PartyUiBuild.Gold);
        _fountainJet = Resources.Load<Node>(FountainResource)?.Copy(_fountainRig.Node);
        GameSfx.Play3D("rig_barrel_spawn", _fountainRig.Node.Position, 1, 6, 60);
        Announce(Loc.GetOr("talent_fountain_toast", "Фонтан на вышке: добыча ×{0} на {1} с", factor, seconds));
        return true;
    }

    /// <summary>False when no vein is whole where the player may mine.</summary>
    public bool TriggerGoldVein()
    {
        var zones = HarvestZoneController.All.Where(IsOpenMine).ToList();
        // One index is drawn over the ready veins of all open mines together, so a zone's chance
        // follows its number of veins.
        var index = Chance.Range(0, zones.Sum(static zone => zone.CountReadyNodes()));
        foreach (var zone in zones)
        {
            // The index is passed by reference from zone to zone, until one of them returns a
            // vein.
            if (zone.GetReadyNode(ref index) is not { } vein)
                continue;
            // The former vein loses its glow before the new one is stored, as only the stored one
            // can be reset later.
            _goldenNode.Live?.SetGolden(false);
            _goldenNode = vein;
            vein.SetGolden(true);
            Announce(
                Loc.GetOr(
                    "talent_goldvein_toast",
                    "Золотая жила засветилась: {0} пака и двойной шанс самородка",
                    Balance.talentGoldVeinPacks
                )
            );
            return true;
        }
        return false;
    }

    private static bool IsOpenMine(HarvestZoneController zone) => zone.toolKind == HarvestToolKind.Pickaxe && zone.HasPermit;

    private void TickFountain(float seconds)
    {
        // The label and jet go when the rig is gone, has stopped or its fountain is over. This
        // runs before a new trigger, which would set new marks.
        if (_fountainRig.Live is not { IsFountainActive: true, IsRunning: true })
            EndFountain();
        // Without the milestone the wait falls back to zero, so it starts from the beginning when
        // the milestone returns.
        _fountainTimer = TalentManager.OilFountainActive ? _fountainTimer + seconds : 0;
        // The timer is reset only on success. With no suitable rig it stays over the interval, and
        // the next tick tries again.
        if (_fountainTimer >= Balance.talentFountainIntervalSec && TriggerFountain())
            _fountainTimer = 0;
    }

    private void EndFountain()
    {
        _fountainLabel.Live?.Destroy();
        _fountainJet.Live?.Destroy();
        (_fountainRig, _fountainLabel, _fountainJet) = (null, null, null);
    }

    private void TickGoldVein(float seconds)
    {
        // Losing the milestone, by a respec for example, also takes the glow from the current
        // vein.
        if (!TalentManager.MineGoldVeinActive)
        {
            _goldenNode.Live?.SetGolden(false);
            (_goldenNode, _goldVeinTimer) = (null, 0);
            return;
        }
        _goldVeinTimer += seconds;
        // Time goes on while a vein is still golden, but no second one is lit. With an interval of
        // 300 s and the vein mined after 400 s, the next tick lights another.
        if (_goldVeinTimer >= Balance.talentGoldVeinIntervalSec && _goldenNode.Live is not { IsGolden: true } && TriggerGoldVein())
            _goldVeinTimer = 0;
    }

    private void FlushDispatcherToast()
    {
        // Spending within 20 s of the last message is gathered: 50 and then 70 appear later as one
        // message of 120.
        if (_dispatcherSpent < 1 || Time.RealNow < _dispatcherToastAt)
            return;
        Announce(Loc.GetOr("talent_dispatcher_toast", "Диспетчер: топливо и ремонт вышек −${0:N0}", _dispatcherSpent));
        (_dispatcherSpent, _dispatcherToastAt) = (0, Time.RealNow + DispatcherToastGap);
    }

    private void TickCrew(ProfessionType profession)
    {
        if (TalentManager.Instance is not { } talents)
            return;
        var packs = talents.TickCrew(profession, out var resource, out var orders, out var noOrders);
        // A reference into the array, so the assignments below change the stored flag and not a
        // copy.
        ref var wasTold = ref _noOrdersToasted[(int)profession];
        if (packs > 0)
        {
            // A delivery rearms the notice, so running out of orders again is reported again.
            wasTold = false;
            var name = ResourceWarehouse.NameOf(resource);
            Announce(
                profession == ProfessionType.Mine
                    ? Loc.GetOr("talent_crew_mine_toast", "Артель добыла: {0} ×{1} на склад (ордеров −{2})", name, packs, orders)
                    : Loc.GetOr("talent_crew_wood_toast", "Бригада заготовила: {0} ×{1} на склад (ордеров −{2})", name, packs, orders)
            );
        }
        else if (noOrders && !wasTold)
        {
            wasTold = true;
            Announce(
                Loc.GetOr(
                    "talent_crew_no_orders",
                    "{0}: нет ордеров — наёмные добытчики простаивают",
                    ProfessionUtil.LocalizedName(profession)
                )
            );
        }
    }

    private static void Announce(string message) => HudHintToastUI.Instance?.ShowNext(message);
}
