/*
 * Keeps the bulk buttons' prices, counts and availability up to date and passes presses to the
 * actions. Setup hands over rigs, landman and fuel price; from then on Frame recounts at an
 * interval, and ForceRefresh does so at once. RefreshButtons computes the figures and gives them
 * to the Show methods, which redraw a button only when its figures differ from those in _shown.
 * The recount gathers into _countBuffer, which each Gather clears, so its steps depend on their
 * order.
 */
namespace Quarnby;

/// <summary>Refuels, repairs, starts or empties all rigs at one press, as far as money, orders, drivers and the warehouse allow.</summary>
public sealed partial class ManagementRigBulkActionsUI : Widget
{
    /// <summary>
    /// A tank short of no more than LeastLiters counts as full, so tiny remainders don't ask for
    /// fuel.
    /// </summary>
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

    private OilRigController[] _rigs = [];
    private bool _hasLandman;
    /// <summary>
    /// Used as a divisor in TryFillPartly, hence never below 1, here or in Setup.
    /// </summary>
    private int _pricePerLiter = 1;
    private RefreshTimer _refreshTimer;
    /// <summary>
    /// The figures last drawn on each button. Whether there is a landman isn't among them, so a
    /// change of that shows only after ForceRefresh.
    /// </summary>
    private (Shown<int> Refuel, Shown<(int, int, bool)> Repair, Shown<int> Start, Shown<(int, int)> Send) _shown;

    protected override void Prepare()
    {
        Listen(refuelAllButton.Clicked, () => Act(OnRefuelAllClicked));
        Listen(repairAllButton.Clicked, () => Act(OnRepairAllClicked));
        Listen(startAllButton.Clicked, () => Act(OnStartAllClicked));
        Listen(sendAllButton.Clicked, () => Act(OnSendAllClicked));
        // Bound without Act, as the reward handler saves and redraws by itself.
        serviceAllButton.Bind(OnServiceAllReward, onNotRewarded: null);
    }

    protected override void Frame()
    {
        if (_refreshTimer.IsDue(RefreshInterval))
            RefreshButtons();
    }

    /// <summary>
    /// Keeps the caller's array itself. Its rigs may be destroyed later, which is why the loops
    /// check IsDestroyed.
    /// </summary>
    public void Setup(OilRigController[] rigs, bool hasLandman, int pricePerLiter)
    {
        (_rigs, _hasLandman, _pricePerLiter) = (rigs, hasLandman, Math.Max(1, pricePerLiter));
        ForceRefresh();
    }

    /// <summary>
    /// Forgetting the shown figures makes the next comparison count as a change, so texts and
    /// availability are set again even where the numbers are equal.
    /// </summary>
    public void ForceRefresh()
    {
        (_shown, _shownPlan, _refreshTimer) = (default, default, default);
        RefreshButtons();
    }

    private static float LitersMissing(OilRigController rig) => rig.MaxFuel - rig.CurrentFuel;

    private static bool NeedsFuel(OilRigController rig) => LitersMissing(rig) > LeastLiters;

    private static bool CanStart(OilRigController rig) => AwaitsStart(rig) && rig.HasFuelForCycle;

    /// <summary>
    /// A rig at zero condition is left out: it needs repair before it can be started.
    /// </summary>
    private static bool AwaitsStart(OilRigController rig) => rig is { IsRunning: false, ConditionNormalized: > 0 };

    /// <summary>
    /// A rig whose barrels a driver is already fetching isn't offered again.
    /// </summary>
    private static bool AwaitsRun(OilRigController rig) =>
        rig.BarrelsAround > 0 && StaffManager.Instance?.GetDriverDeliveringFromRig(RigRemoteActions.RigId(rig)) is null;

    /// <summary>
    /// Rounded up for each rig: 10.1 liters at 3 come to 30.3 and cost 31. Two such rigs add up to
    /// 62, not to the 61 that rounding their sum would give.
    /// </summary>
    private int RefuelCost(OilRigController rig) => (int)MathF.Ceiling(LitersMissing(rig) * _pricePerLiter);

    private void RefreshButtons()
    {
        var fuelCost = 0;
        foreach (var rig in _rigs)
            fuelCost += !rig.IsDestroyed && NeedsFuel(rig) ? RefuelCost(rig) : 0;
        ShowRefuel(fuelCost);
        var repairCost = 0;
        foreach (var rig in GatherToRepair(_countBuffer))
            repairCost += rig.GetRepairCostPreview();
        // Reads _countBuffer as GatherToRepair left it, so it has to stay ahead of the Gather in
        // the next step, which clears the list.
        ShowRepair(_countBuffer.Count, repairCost, _countBuffer.Exists(static rig => rig.IsWorthRepair));
        ShowStart(Gather(_countBuffer, CanStart).Count);
        ShowSend(StaffManager.Instance?.GetDeliveryOrdersCost() ?? 0);
        RefreshServiceAll();
    }

    private void ShowRefuel(int total)
    {
        if (!_shown.Refuel.Changes(total))
            return;
        // A rig that needs fuel costs at least 1 after rounding up, so a total of 0 means that no
        // tank needs filling.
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
        // Readiness and availability differ: when rigs are worn but none is worth repair yet, the
        // button can be pressed without being marked ready.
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
        var count = CountAvailableDeliveries(ordersCost);
        if (!_shown.Send.Changes((count, ordersCost)))
            return;
        sendAllButton.IsInteractable = _hasLandman && count > 0;
        // The total in orders appears only if there is a run to send and it costs something: 3
        // runs at 2 orders each show 6.
        sendAllText.Text =
            count < 1 || ordersCost < 1
                ? Loc.GetOr("mgmt_bulk_send", "Отправить все ({0})", count)
                : Loc.GetOr("mgmt_bulk_send_orders", "Отправить все ({0}) — {1} орд.", count, count * ordersCost);
    }

    private int CountAvailableDeliveries(int ordersCost)
    {
        var runs = StaffManager.Instance?.CountRunsThatFit(Gather(_countBuffer, AwaitsRun, BarrelsDescComparison)) ?? 0;
        // Whole division gives the runs the orders can pay for: 7 orders at 2 each allow 3, even
        // if 5 would fit. A cost below 1 skips the division, and with it the limit by orders.
        return ordersCost < 1 ? runs : Math.Min(runs, (ContractManager.Instance?.Orders ?? 0) / ordersCost);
    }
}
