/*
 * Keeps one map marker on whichever vehicle the garage holds as active. The garage's signals drive
 * Track and Forget, which move or drop the marker; Frame only compares the marked node with the
 * driven car every checkInterval seconds and hides the marker while they are the same.
 */
namespace Quarnby;

/// <summary>Shows the player's active vehicle on the maps while he isn't driving it.</summary>
public sealed class VehicleMapMarker : Component
{
    public MapPOIData? vehiclePoiData;
    public float checkInterval = 0.5f;

    private MapPOI? _poi;
    private float _timer;

    protected override void Started()
    {
        if (GarageManager.Instance is not { } garage)
        {
            Log.Warning("[VehicleMapMarker] GarageManager не найден — маркер машины не работает", this);
            return;
        }
        Listen(garage.OnActiveVehicleChanged, Track);
        Listen(garage.OnVehicleRemoved, Forget);
        Track(garage.ActiveVehicle);
    }

    protected override void Frame()
    {
        if (_poi.Live is not { } poi || (_timer += Time.Delta) < checkInterval)
            return;
        _timer = 0;
        poi.IsVisible = CarEnterExit.CurrentDrivenCar?.Node != poi.Node;
    }

    private void Track(Node? vehicle)
    {
        _poi.Live?.IsVisible = false;
        _poi = null;
        if (vehicle is null)
            return;
        if (vehiclePoiData is null)
        {
            Log.Warning("[VehicleMapMarker] vehiclePoiData не назначен в сцене", this);
            return;
        }
        _poi = vehicle.Get<MapPOI>() ?? vehicle.Add<MapPOI>();
        // Off while the data and the name are filled in, so that it is enabled only when complete.
        _poi.IsEnabled = false;
        _poi.SetData(vehiclePoiData);
        _poi.SetDisplayName(GarageManager.Instance?.GetVehicleData(VehicleIdentity.IdOf(vehicle))?.NameKey ?? "");
        _poi.IsEnabled = true;
        _poi.IsVisible = true;
        // A full timer makes the next Frame check at once, instead of showing the marker over a
        // car being driven for another interval.
        _timer = checkInterval;
    }

    private void Forget(Node vehicle, int spot)
    {
        if (_poi?.Node == vehicle)
            _poi = null;
    }
}
