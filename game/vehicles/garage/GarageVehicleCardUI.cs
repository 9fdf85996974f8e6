namespace Quarnby;

/// <summary>A parked vehicle in the list of the garage's window. A tap selects it.</summary>
public sealed class GarageVehicleCardUI : Widget
{
    public Button? button;
    public Image? iconImage;
    public Label? nameText;
    public Image? conditionFill;
    public Label? conditionText,
        driverText;
    public Node? selectedHighlight;

    private Node? _vehicle;
    private Action<Node>? _onClicked;

    public Node? Vehicle => _vehicle.Live;
    public bool HasRequiredRefs => button is not null && nameText is not null;

    protected override void Prepare() => button?.Clicked += OnClicked;

    public void Bind(Node vehicle, Action<Node> onClicked)
    {
        (_vehicle, _onClicked) = (vehicle, onClicked);
        Refresh();
    }

    public void SetSelected(bool selected) => selectedHighlight.Live?.IsActive = selected;

    /// <summary>By itself, for a model or colour that was never shown has to be drawn first.</summary>
    public void ShowPicture() =>
        iconImage.Live?.ShowOrHide(GarageVehicleInfo.GetPicture(VehicleIdentity.IdOf(Vehicle), GarageVehicleInfo.GetData(Vehicle)));

    public void Refresh()
    {
        if (Vehicle is not { } vehicle)
            return;
        var (id, data) = (VehicleIdentity.IdOf(vehicle), GarageVehicleInfo.GetData(vehicle));
        nameText.Live?.Text = GarageVehicleInfo.GetName(vehicle, data);
        var condition = GarageVehicleInfo.GetCondition(id);
        conditionFill.Live?.ShowCondition(condition);
        conditionText.Live?.Text = Loc.GetOr("garage_condition_label", "Состояние: {0}%", GarageVehicleInfo.GetPercent(condition));
        driverText.Live?.Text = GarageVehicleInfo.GetDriverLabel(vehicle, data, GarageVehicleInfo.GetDriver(id));
    }

    private void OnClicked()
    {
        if (Vehicle is { } vehicle)
            _onClicked?.Invoke(vehicle);
    }
}
