/*
 * Lists the company's problems with a button for each, and refreshes them on a timer or on demand.
 * Refresh collects the items, and if their signature, the remedies or the hold on places has
 * changed, KeepPlaces merges them into _places and ShowItems binds the rows. A row's button runs a
 * remedy on the spot where there is one, and otherwise leads to where the problem is solved,
 * through the callbacks given to Bind. While places are held, solved problems stay as done rows
 * and new ones join at the end.
 */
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
        warningColor = new(0.95f, 0.65f, 0.2f),
        doneColor = new(0.42f, 0.6f, 0.31f);

    /// <summary>Seconds after a press in which the rows keep their places, as they do while the mouse is over them.</summary>
    private const float KeepsPlacesFor = 2;

    private readonly List<Item> _items = new(16);

    /// <summary>As the rows show them.</summary>
    private readonly List<(Item Item, bool IsDone)> _places = new(16);
    private Action<Tab>? _switchTab;
    private Action<StaffData>? _assignVehicle;
    private Action? _hireLandman,
        _openGasStation;
    private Shown<(int, RigRemedies, bool)> _shownSignature;
    /// <summary>
    /// Minus infinity means no press yet: the time since then is infinite and never below
    /// KeepsPlacesFor.
    /// </summary>
    private double _pressedAt = double.NegativeInfinity;
    private RefreshTimer _refreshTimer;

    protected override void Activated()
    {
        // Done rows and the hold from an earlier opening are not carried over.
        _places.Clear();
        _pressedAt = double.NegativeInfinity;
    }

    protected override void Frame()
    {
        if (_refreshTimer.IsDue(RefreshInterval))
            Refresh(force: false);
    }

    /// <summary>
    /// Any of these may be null; the button that depends on it then gets no action, or for a driver
    /// without a vehicle leads to the vehicles tab.
    /// </summary>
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
            // Forgetting what was shown makes every comparison below report a change, so all is
            // written again.
            _shownSignature = default;
            Array.Clear(_shownFigures);
        }
        RefreshAttention();
        RefreshTiles();
    }

    private void RefreshAttention()
    {
        Collect(_items);
        var (remedies, keepsPlaces) = (RigRemedies.Now, KeepsPlaces);
        // The hold is part of what is compared, so its end alone rebuilds the rows: done ones go
        // and the rest return to the order of gravity.
        if (!_shownSignature.Changes((Signature(_items), remedies, keepsPlaces)))
            return;
        if (!keepsPlaces)
            _places.Clear();
        KeepPlaces();
        ShowItems(remedies);
    }

    /// <summary>Else the second click would meet the button of the row that has moved up.</summary>
    private bool KeepsPlaces =>
        Time.RealNow - _pressedAt < KeepsPlacesFor
        || (Input.Device == InputDevice.KeyboardAndMouse && rows.Template.Node.Parent!.Rect.ScreenArea.Contains(Input.MousePosition));

    private void KeepPlaces()
    {
        // Each place is looked up in the new list. One that is not found keeps its old item, so
        // that its title can still be shown as done. With places A, B and new items B, C the
        // result is A done, B, C.
        for (var i = 0; i < _places.Count; i++)
        {
            var now = _items.FindIndex(item => IsSameProblem(item, _places[i].Item));
            _places[i] = now < 0 ? (_places[i].Item, true) : (_items[now], false);
        }
        foreach (var item in _items)
            if (!_places.Exists(place => IsSameProblem(item, place.Item)))
                _places.Add((item, false));
    }

    private void ShowItems(RigRemedies remedies)
    {
        attentionHeaderText.Text =
            _items.Count == 0
                ? Loc.GetOr("mgmt_ov_attention", "Требует внимания")
                : Loc.GetOr("mgmt_ov_attention_count", "Требует внимания · {0}", _items.Count);
        // This goes by places and the header by items: when the last problem is solved under the
        // mouse, the count goes but the done row still keeps the empty message away.
        emptyRoot.IsActive = _places.Count == 0;
        rows.Show(_places, (row, place) => BindRow(row, place.Item, place.IsDone, remedies));
    }

    private void BindRow(ManagementAttentionRowUI row, Item item, bool isDone, RigRemedies remedies)
    {
        Describe(item, out var title, out var detail);
        if (isDone)
        {
            row.Setup(doneColor, title, Loc.Get("mgmt_att_done"), "", null);
            return;
        }
        // The three run in this order. The press is noted first, so that the refresh at the end
        // finds the places held and leaves the solved row where it was.
        var (label, action) = remedies.Of(item) is var (act, run) ? (act, NotePress + run + RefreshAll) : WayTo(item);
        row.Setup(item.IsCritical ? criticalColor : warningColor, title, detail, label, action);
    }

    /// <summary>
    /// The way for problems without a remedy on the spot. A full warehouse has no case here and
    /// gets neither label nor action.
    /// </summary>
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

    private void NotePress() => _pressedAt = Time.RealNow;

    private void RefreshAll() => Refresh(force: true);

    private Action? GoTo(Tab tab) => _switchTab is { } switchTab ? () => switchTab(tab) : null;
}
