using static Quarnby.RigBulkActions;

namespace Quarnby;

/// <summary>Refuels, repairs, starts or empties all rigs at one press, as far as money, orders, drivers and the warehouse allow.</summary>
public sealed partial class ManagementRigBulkActionsUI : Widget
{
    private const float RefreshInterval = 0.5f,
        LeastLiters = 0.01f;

    public Button refuelAllButton = null!,
        repairAllButton = null!,
        startAllButton = null!,
        sendAllButton = null!;
    public Label refuelAllText = null!,
        repairAllText = null!,
        startAllText = null!,
        sendAllText = null!;

    private readonly List<OilRigController> _countBuffer = [];
    private OilRigController[] _rigs = [];
    private bool _hasLandman;
    private int _pricePerLiter = 1;
    private RefreshTimer _refreshTimer;
    private (Shown<int> Refuel, Shown<(int, int, bool)> Repair, Shown<int> Start, Shown<(int, int)> Send) _shown;

    protected override void Prepare()
    {
        Listen(refuelAllButton.Clicked, () => Act(NeedsFuel, rigs => Refuel(rigs, _pricePerLiter)));
        Listen(repairAllButton.Clicked, () => Act(NeedsRepair, Repair));
        Listen(startAllButton.Clicked, () => Act(AwaitsStart, Start));
        Listen(sendAllButton.Clicked, () => Act(AwaitsRun, SendToWarehouse));
        serviceAllButton.Bind(OnServiceAllReward, onNotRewarded: null);
    }

    protected override void Frame()
    {
        if (_refreshTimer.IsDue(RefreshInterval))
            RefreshButtons();
    }

    public void Setup(OilRigController[] rigs, bool hasLandman, int pricePerLiter)
    {
        (_rigs, _hasLandman, _pricePerLiter) = (rigs, hasLandman, Math.Max(1, pricePerLiter));
        ForceRefresh();
    }

    public void ForceRefresh()
    {
        (_shown, _shownPlan, _refreshTimer) = (default, default, default);
        RefreshButtons();
    }

    private static bool NeedsFuel(OilRigController rig) => LitersMissing(rig) > LeastLiters;

    private static bool NeedsRepair(OilRigController rig) => rig.ConditionNormalized < 1;

    private static bool CanStart(OilRigController rig) => AwaitsStart(rig) && rig.HasFuelForCycle;

    private static bool AwaitsStart(OilRigController rig) => rig is { IsRunning: false, ConditionNormalized: > 0 };

    private static bool AwaitsRun(OilRigController rig) =>
        rig.BarrelsAround > 0 && StaffManager.Instance?.GetDriverDeliveringFromRig(RigRemoteActions.RigId(rig)) is null;

    private void Act(Predicate<OilRigController> applies, Action<List<OilRigController>> action)
    {
        if (!_hasLandman)
            return;
        // A list of its own, for the buttons are counted anew in the middle of an action.
        action(Gather([], applies));
        ForceRefresh();
    }

    private List<OilRigController> Gather(List<OilRigController> into, Predicate<OilRigController> applies)
    {
        into.Clear();
        foreach (var rig in _rigs)
            if (!rig.IsDestroyed && applies(rig))
                into.Add(rig);
        return into;
    }

    private void RefreshButtons()
    {
        var (fuelCost, repairCost) = (0, 0);
        foreach (var rig in _rigs)
        {
            fuelCost += !rig.IsDestroyed && NeedsFuel(rig) ? RefuelCost(rig, _pricePerLiter) : 0;
            repairCost += rig.Live?.GetRepairCostPreview() ?? 0;
        }
        ShowRefuel(fuelCost);
        ShowRepair(Gather(_countBuffer, NeedsRepair).Count, repairCost, _countBuffer.Exists(static rig => rig.IsWorthRepair));
        ShowStart(Gather(_countBuffer, CanStart).Count);
        ShowSend(StaffManager.Instance?.GetDeliveryOrdersCost() ?? 0);
        RefreshServiceAll();
    }

    private void ShowRefuel(int total)
    {
        if (!_shown.Refuel.Changes(total))
            return;
        refuelAllButton.IsInteractable = _hasLandman && total > 0;
        refuelAllText.Text =
            total < 1
                ? Loc.GetOr("mgmt_bulk_refuel_full", "Баки полны")
                : Loc.GetOr("mgmt_bulk_refuel", "Заправить все — ${0}", $"{total:N0}");
    }

    private void ShowRepair(int count, int total, bool isWorthIt)
    {
        if (!_shown.Repair.Changes((count, total, isWorthIt)))
            return;
        repairAllButton.IsReady = isWorthIt;
        repairAllButton.IsInteractable = _hasLandman && count > 0;
        repairAllText.Text =
            count < 1
                ? Loc.GetOr("mgmt_bulk_repair_ok", "Вышки целы")
                : Loc.GetOr("mgmt_bulk_repair", "Починить все — ${0}", $"{total:N0}");
    }

    private void ShowStart(int count)
    {
        if (!_shown.Start.Changes(count))
            return;
        startAllButton.IsInteractable = _hasLandman && count > 0;
        startAllText.Text = Loc.GetOr("mgmt_bulk_start", "Запустить все ({0})", count);
    }

    private void ShowSend(int ordersCost)
    {
        var count = CountRuns(Gather(_countBuffer, AwaitsRun));
        if (!_shown.Send.Changes((count, ordersCost)))
            return;
        sendAllButton.IsInteractable = _hasLandman && count > 0;
        sendAllText.Text = SendLabel(count);
    }
}
