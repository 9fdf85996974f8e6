using static Quarnby.FtueAim;
using Id = Quarnby.FtueHighlightId;
using Stage = Quarnby.FtueMissionGuide.Stage;
using Tab = Quarnby.ManagementPanelUI.Tab;

namespace Quarnby;

/// <summary>Points at the control of the management window that the guide wants pressed: first the tab, then the button on it.</summary>
public sealed class ManagementFtueHint : Component
{
    private enum Want
    {
        None = 0,
        HireDriver = 1,
        AssignDriver = 2,
        SendDelivery = 3,
        RepairRig = 4,
        HireLandman = 5,
        BuyDriverVehicle = 6,
    }

    private const float RecheckInterval = 0.5f;

    private readonly FtueAimDisplay _display = new();
    private ManagementPanelUI? _panel;
    private float _recheckTimer;

    private static Want CurrentWant =>
        FtueMissionGuide.Instance?.CurrentStage switch
        {
            Stage.HireDriver => Want.HireDriver,
            Stage.AssignDriver => Want.AssignDriver,
            Stage.SendDelivery => Want.SendDelivery,
            Stage.HireLandman => Want.HireLandman,
            Stage.BuyDriverVehicle => Want.BuyDriverVehicle,
            _ => FtueNeedHints.Instance?.ActivePulseHint == FtueNeedHints.HintRigBreakdown ? Want.RepairRig : Want.None,
        };

    protected override void Activated()
    {
        _panel = Get<ManagementPanelUI>();
        WhileActive.Listen(_panel?.OnPanelOpened, Refresh);
        WhileActive.Listen(_panel?.OnPanelClosed, Clear);
        WhileActive.Listen(_panel?.OnUiRefreshed, Refresh);
        WhileActive.Listen(FtueMissionGuide.OnStageChanged, Refresh);
        WhileActive.Listen(FtueNeedHints.OnActiveHintChanged, Refresh);
    }

    protected override void Frame()
    {
        if (_panel is not { IsOpen: true } || CurrentWant == Want.None || (_recheckTimer += Time.RealDelta) < RecheckInterval)
            return;
        _recheckTimer = 0;
        Refresh();
    }

    protected override void Deactivated() => Clear();

    /// <summary>The tab that the window should open on; false when the guide wants nothing there.</summary>
    public static bool TryGetGuideTab(out Tab tab)
    {
        var want = CurrentWant;
        tab = want switch
        {
            Want.SendDelivery or Want.RepairRig => Tab.Rigs,
            Want.AssignDriver or Want.BuyDriverVehicle => Tab.Vehicles,
            _ => Tab.Staff,
        };
        return want != Want.None;
    }

    public void Refresh()
    {
        if (_panel is { IsOpen: true } panel && TryGetGuideTab(out var tab))
            _display.Show(panel.CurrentTab == tab ? OnTab(panel) : AtTab(panel, tab));
        else
            Clear();
    }

    public void Clear() => _display.Clear();

    private static FtueAim AtTab(ManagementPanelUI panel, Tab tab) =>
        tab switch
        {
            Tab.Rigs => At(Id.MgmtTabRigs, panel.TabRigsButtonRef),
            Tab.Vehicles => At(Id.MgmtTabVehicles, panel.TabVehiclesButtonRef),
            _ => At(Id.MgmtTabStaff, panel.TabStaffButtonRef),
        };

    private static FtueAim OnTab(ManagementPanelUI panel) =>
        CurrentWant switch
        {
            Want.HireDriver => AtHireSlot(Id.MgmtHireDriver, StaffType.Driver, panel.driverCards),
            Want.HireLandman => AtHireSlot(Id.MgmtHireLandman, StaffType.Landman, [panel.landmanCard]),
            Want.AssignDriver => AtFirst(
                Id.MgmtAssignDriver,
                panel.vehicleRows,
                static row => row.IsPlayerVehicleRow ? null : row.assignDriverButton
            ),
            Want.BuyDriverVehicle => At(Id.MgmtMarkDealer, panel.markDealerButton),
            Want.SendDelivery => AtFirst(Id.MgmtSendDelivery, panel.rigRows, static row => row.sendToWarehouseButton),
            _ => AtFirst(
                Id.MgmtRepairRig,
                panel.rigRows,
                static row => row.Rig.Live is { ConditionNormalized: <= 0 } ? row.repairButton : null
            ),
        };

    private static FtueAim AtFirst<T>(Id id, IEnumerable<T> rows, Func<T, Button?> buttonOf) =>
        At(id, rows.Select(buttonOf).FirstOrDefault(static button => Clickable(button) is not null));

    private static FtueAim AtHireSlot(Id id, StaffType role, IEnumerable<ManagementStaffCardUI> cards)
    {
        var slot = cards.FirstOrDefault(card => card.IsHireSlot && card.HireSlotType == role && Clickable(card.emptyButton) is not null);
        return At(id, slot?.emptyButton).Framing(Id.MgmtStaffCard, slot?.HighlightRoot);
    }
}
