/*
 * Turns the local player's last car into room properties, with the _sent fields remembering what
 * went out. PlayerNetProxy.Frame calls the four Publish steps in a fixed order: vehicle, parking,
 * cargo, trailer. The earlier steps update the _sent fields that the later ones compare with, so
 * one change isn't sent twice in a frame.
 */
namespace Quarnby;

// The owner's vehicle, parked car, cargo and trailer. Only changes are sent.
public sealed partial class PlayerNetProxy
{
    /// <summary>A car that was left may roll on a little.</summary>
    private const float ParkSettleSeconds = 1.5f;
    private const float CargoCheckPeriod = 1;

    private readonly Dictionary<ResourceType, int> _counts = [];
    private readonly List<int> _pairs = new(16);

    /// <summary>
    /// Null differs from the empty model of a player on foot, so the first call publishes in either
    /// case.
    /// </summary>
    private string? _sentVehicleId;
    private int _sentPaintIndex = -1;
    private string? _sentTrailerId;
    private bool _sentParked;
    private int _sentCargo = -1;
    private int[]? _sentCargoPairs;

    // As if just getting out, so that a new room learns of a car that was left before.
    private bool _wasInVehicle = true;
    /// <summary>
    /// Infinity means that no second push is waiting.
    /// </summary>
    private double _parkPushAt = double.PositiveInfinity;
    private double _nextCargoCheck;

    private void PublishVehicle(in LocalPlayerRig.State state)
    {
        // On foot the paint stays the last one sent, or 0 if there was none: getting out of a car
        // with paint 7 sends an empty model and 7.
        var (model, paint) = state.inVehicle ? (state.vehicleModelId ?? "", state.vehiclePaint) : ("", Math.Max(0, _sentPaintIndex));
        if (model == _sentVehicleId && paint == _sentPaintIndex)
            return;
        (_sentVehicleId, _sentPaintIndex, _sentTrailerId) = (model, paint, LocalPlayerRig.GetTrailerModelId());
        Rooms.SetLocalProperties(
            new()
            {
                [MultiplayerProps.Vehicle] = model,
                [MultiplayerProps.Paint] = paint,
                [MultiplayerProps.Trailer] = _sentTrailerId,
            }
        );
    }

    /// <summary>
    /// Getting out pushes the car at once and again after it settles: out at 10.0 s, the second
    /// push comes in the first frame from 11.5 s on. Getting in removes the key and cancels a
    /// waiting push.
    /// </summary>
    private void PublishParking(bool inVehicle)
    {
        if (inVehicle && !_wasInVehicle)
        {
            if (_sentParked)
                Rooms.SetLocalProperty(MultiplayerProps.Parked, null);
            (_sentParked, _parkPushAt) = (false, double.PositiveInfinity);
        }
        else if (!inVehicle && (_wasInVehicle || Time.Now >= _parkPushAt))
        {
            PublishParkedCar();
            _parkPushAt = _wasInVehicle ? Time.Now + ParkSettleSeconds : double.PositiveInfinity;
        }
        // Set last, because the branches above need the value of the frame before to tell the
        // first push from the second.
        _wasInVehicle = inVehicle;
    }

    private void PublishParkedCar()
    {
        if (!LocalPlayerRig.TryGetLastCarSnapshot(out var at, out var yaw, out var model, out var oil))
            return;
        (_sentParked, _sentCargo) = (true, oil);
        var table = new PropertyTable
        {
            [MultiplayerProps.Parked] = new object[] { model, at.X, at.Y, at.Z, yaw },
            [MultiplayerProps.Cargo] = oil,
        };
        if (TryBuildCargoPairs())
            table[MultiplayerProps.CargoTypes] = _sentCargoPairs = [.. _pairs];
        Rooms.SetLocalProperties(table);
    }

    private void PublishCargoWhenDue()
    {
        if (Time.Now < _nextCargoCheck)
            return;
        _nextCargoCheck = Time.Now + CargoCheckPeriod;
        if (LocalPlayerRig.TryGetLastCarSnapshot(out _, out _, out _, out var oil))
            PublishCargo(oil);
        else if (_sentParked)
        {
            (_sentParked, _sentCargoPairs) = (false, null);
            Rooms.SetLocalProperties(new() { [MultiplayerProps.Parked] = null, [MultiplayerProps.CargoTypes] = null });
        }
    }

    private void PublishCargo(int oil)
    {
        // With nothing sent yet, the comparison gives null, which also counts as changed. Without
        // cargo the old pairs stand.
        var havePairsChanged = TryBuildCargoPairs() && _sentCargoPairs?.SequenceEqual(_pairs) != true;
        if (!havePairsChanged && oil == _sentCargo)
            return;
        var table = new PropertyTable { [MultiplayerProps.Cargo] = _sentCargo = oil };
        if (havePairsChanged)
            table[MultiplayerProps.CargoTypes] = _sentCargoPairs = [.. _pairs];
        Rooms.SetLocalProperties(table);
    }

    private void PublishTrailer()
    {
        var trailer = LocalPlayerRig.GetTrailerModelId();
        if (trailer != _sentTrailerId)
            Rooms.SetLocalProperty(MultiplayerProps.Trailer, _sentTrailerId = trailer);
    }

    /// <summary>
    /// Fills _pairs for the callers, who copy it because the list is reused. Walking AllTypes gives
    /// equal cargo the same order, which SequenceEqual relies on: 5 packs of type 2 and 1 of type 7
    /// give 2, 5, 7, 1. On false, _pairs still holds the former cargo.
    /// </summary>
    private bool TryBuildCargoPairs()
    {
        if (LocalPlayerRig.GetLastCarCargo() is not { } cargo)
            return false;
        cargo.GetPackCounts(_counts);
        _pairs.Clear();
        var types = ResourceCategoryUtil.AllTypes;
        for (var i = 0; i < types.Count; i++)
            if (_counts.TryGetValue(types[i], out var count))
                _pairs.AddRange((int)types[i], count);
        return true;
    }
}
