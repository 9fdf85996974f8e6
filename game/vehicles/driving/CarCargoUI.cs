using System.Globalization;

namespace Quarnby;

/// <summary>How much the driven vehicle has loaded, and how much it can take: units in a tank, else packs.</summary>
public sealed class CarCargoUI : Component
{
    /// <summary>Away in a vehicle that takes no cargo.</summary>
    public Node Gauge = null!;
    public Node FullMark = null!;
    public Label Count = null!;
    public Image Icon = null!,
        Bar = null!;
    public Color FullColor;

    private CarEnterExit? _vehicle;
    private VehicleOilTank? _tank;
    private VehicleCargo? _bed;
    private (int Loaded, int Capacity) _shown = (-1, -1);

    protected override void Frame()
    {
        if (_vehicle != CarEnterExit.CurrentDrivenCar)
            Follow(CarEnterExit.CurrentDrivenCar);
        if (_tank.Live is { } tank)
            Show(tank.CurrentUnits, tank.Capacity);
        else
            Show(_bed.Live?.CurrentCount ?? 0, _bed.Live?.Capacity ?? 0);
    }

    private void Follow(CarEnterExit? vehicle)
    {
        _vehicle = vehicle;
        _tank = vehicle.Live?.Node.GetInChildren<VehicleOilTank>(evenInactive: true);
        _bed = vehicle.Live?.Node.GetInChildren<VehicleCargo>(evenInactive: true);
    }

    private void Show(int loaded, int capacity)
    {
        if (_shown == (loaded, capacity))
            return;
        _shown = (loaded, capacity);
        Gauge.IsActive = capacity > 0;
        FullMark.IsActive = loaded >= capacity;
        Count.Text = string.Create(CultureInfo.InvariantCulture, $"{loaded} / {capacity}");
        Bar.FillAmount = (float)loaded / Math.Max(1, capacity);
        Count.Color = Icon.Color = Bar.Color = FullMark.IsActive ? FullColor : Color.White;
    }
}
