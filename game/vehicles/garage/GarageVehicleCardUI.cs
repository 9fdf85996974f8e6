/*
 * Shows one parked vehicle as a card and reports taps on it. Bind sets the vehicle and the handler
 * and fills in the texts through GarageVehicleInfo; Refresh can then be repeated when the
 * condition or the driver changes. The picture is set by ShowPicture alone, which neither of them
 * calls.
 */
namespace Quarnby;

/// <summary>A parked vehicle in the list of the garage's window. A tap selects it.</summary>
public sealed class GarageVehicleCardUI : Widget
{
    public Button button = null!;
    public Image iconImage = null!;
    public Label nameText = null!;
    public Image conditionFill = null!;
    public Label conditionText = null!;
    public Label driverText = null!;
    public Node selectedHighlight = null!;

    private Node? _vehicle;
    private Action<Node>? _onClicked;

    public Node? Vehicle => _vehicle.Live;
    public bool HasRequiredRefs => !Wiring.MissingIn(this).Any();

    /// <summary>
    /// The button is tied to OnClicked, which looks up the vehicle and the handler at the tap, so
    /// Bind can be repeated without listening again.
    /// </summary>
    protected override void Prepare() => Listen(button.Clicked, OnClicked);

    public void Bind(Node vehicle, Action<Node> onClicked)
    {
        (_vehicle, _onClicked) = (vehicle, onClicked);
        Refresh();
    }

    public void SetSelected(bool selected) => selectedHighlight.IsActive = selected;

    public void ShowPicture() =>
        iconImage.ShowOrHide(GarageVehicleInfo.GetPicture(VehicleIdentity.IdOf(Vehicle), GarageVehicleInfo.GetData(Vehicle)));

    public void Refresh()
    {
        // The vehicle may be gone since Bind; the texts then keep their last values.
        if (Vehicle is not { } vehicle)
            return;
        var (id, data) = (VehicleIdentity.IdOf(vehicle), GarageVehicleInfo.GetData(vehicle));
        nameText.Text = GarageVehicleInfo.GetName(vehicle, data);
        var condition = GarageVehicleInfo.GetCondition(id);
        conditionFill.ShowCondition(condition);
        conditionText.Text = Loc.GetOr("garage_condition_label", "Состояние: {0}%", GarageVehicleInfo.GetPercent(condition));
        driverText.Text = GarageVehicleInfo.GetDriverLabel(vehicle, data, GarageVehicleInfo.GetDriver(id));
    }

    private void OnClicked()
    {
        if (Vehicle is { } vehicle)
            _onClicked?.Invoke(vehicle);
    }
}
