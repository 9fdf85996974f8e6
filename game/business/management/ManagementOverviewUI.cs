using static Quarnby.ManagementAttention;
using Tab = Quarnby.ManagementPanelUI.Tab;

namespace Quarnby;

/// <summary>What needs the player's attention, each with its remedy, and six figures of the company.</summary>
public sealed partial class ManagementOverviewUI : Widget
{
    private const float RefreshInterval = 1;

    public Label attentionHeaderText = null!;
    public RowList<ManagementAttentionRowUI> rows = null!;
    public Node emptyRoot = null!;
    public Color criticalColor = new(0.76f, 0.2f, 0.18f),
        warningColor = new(0.95f, 0.65f, 0.2f);

    private readonly List<Item> _items = new(16);
    private Action<Tab>? _switchTab;
    private Action<StaffData>? _assignVehicle;
    private Action? _hireLandman,
        _openGasStation;
    private Shown<(int, RigRemedies)> _shownSignature;
    private RefreshTimer _refreshTimer;

    protected override void Frame()
    {
        if (_refreshTimer.IsDue(RefreshInterval))
            Refresh(force: false);
    }

    public void Bind(Action<Tab>? switchTab, Action? hireLandman, Action<StaffData>? assignVehicle, Action? openGasStation)
    {
        _switchTab = switchTab;
        _hireLandman = hireLandman;
        _assignVehicle = assignVehicle;
        _openGasStation = openGasStation;
    }

    public void Refresh(bool force)
    {
        _refreshTimer = default;
        if (force)
        {
            _shownSignature = default;
            Array.Clear(_shownFigures);
        }
        RefreshAttention();
        RefreshTiles();
    }

    private void RefreshAttention()
    {
        Collect(_items);
        var remedies = RigRemedies.Now;
        if (_shownSignature.Changes((Signature(_items), remedies)))
            ShowItems(remedies);
    }

    private void ShowItems(RigRemedies remedies)
    {
        attentionHeaderText.Text =
            _items.Count == 0
                ? Loc.GetOr("mgmt_ov_attention", "Требует внимания")
                : Loc.GetOr("mgmt_ov_attention_count", "Требует внимания · {0}", _items.Count);
        emptyRoot.IsActive = _items.Count == 0;
        rows.Show(_items, (row, item) => BindRow(row, item, remedies));
    }

    private void BindRow(ManagementAttentionRowUI row, Item item, RigRemedies remedies)
    {
        Describe(item, out var title, out var detail);
        var (label, action) = remedies.Of(item) is var (act, run) ? (act, run + RefreshAll) : WayTo(item);
        row.Setup(item.IsCritical ? criticalColor : warningColor, title, detail, label, action);
    }

    private (string Label, Action? Action) WayTo(Item item) =>
        item.Kind switch
        {
            Kind.NoLandman => (Loc.GetOr("mgmt_hire_landman", "Нанять лендмена"), _hireLandman),
            Kind.RigBroken or Kind.RigNoFuel or Kind.RigPadFull or Kind.RigStopped => (
                Loc.GetOr("mgmt_att_act_rigs", "К вышкам"),
                GoTo(Tab.Rigs)
            ),
            Kind.SalaryDebt => (Loc.GetOr("mgmt_att_act_staff", "К сотрудникам"), GoTo(Tab.Staff)),
            Kind.DriverNoVehicle => (
                Loc.GetOr("mgmt_assign_vehicle", "Назначить машину"),
                _assignVehicle is { } assign && item.Staff is { } driver ? () => assign(driver) : GoTo(Tab.Vehicles)
            ),
            Kind.VehicleBroken => (Loc.GetOr("mgmt_att_act_vehicles", "К транспорту"), GoTo(Tab.Vehicles)),
            Kind.GasNoOperator or Kind.GasNoFuel => (Loc.GetOr("mgmt_att_act_gas", "Открыть АЗС"), _openGasStation),
            Kind.WorksFull when item.Works is { } works => (
                Loc.GetOr("mgmt_show_on_map", "Показать на карте"),
                () => ManagementFeedback.LeadTo(works.Node)
            ),
            _ => ("", null),
        };

    private void RefreshAll() => Refresh(force: true);

    private Action? GoTo(Tab tab) => _switchTab is { } switchTab ? () => switchTab(tab) : null;
}
