namespace Quarnby;

public sealed class VehiclePickerRowUI : Widget
{
    public Image iconImage = null!;
    public Label nameText = null!,
        infoText = null!,
        warningText = null!;
    public Button selectButton = null!;

    private Action? _onSelected;

    protected override void Prepare() => Listen(selectButton.Clicked, () => _onSelected?.Invoke());

    public void Setup(Node vehicle, string vehicleId, Action<string> onSelected)
    {
        var data = GarageManager.Instance?.GetVehicleData(vehicleId);
        var conditions = VehicleConditionManager.Instance;
        _onSelected = () => onSelected(vehicleId);
        nameText.Text = GarageVehicleInfo.GetName(vehicle, data);
        iconImage.ShowOrHide(GarageVehicleInfo.GetPicture(vehicleId, data));
        infoText.Text = Loc.GetOr(
            "mgmt_vehicle_row_info",
            "Груз: {0} · Состояние {1}%",
            StaffManager.Instance?.GetVehicleCapacity(vehicleId) ?? 0,
            Maths.Round(100 * (conditions?.GetCondition(vehicleId) ?? 1))
        );
        var isWorn = conditions?.CanDeliver(vehicleId) == false;
        warningText.ShowOrHide(isWorn ? Loc.GetOr("mgmt_vehicle_row_repair", "Нужен ремонт — в рейс не поедет") : null);
    }
}
