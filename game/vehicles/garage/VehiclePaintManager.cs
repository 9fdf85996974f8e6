namespace Quarnby;

/// <summary>Which colour of <see cref="VehiclePaint"/> each vehicle of the player has. Whoever is not listed has the factory's.</summary>
public sealed class VehiclePaintManager : Manager<VehiclePaintManager>, ISaved<List<VehiclePaintSaveData>>
{
    private readonly Dictionary<string, int> _paints = [];

    protected override void Started()
    {
        Listen(GarageManager.Instance?.OnVehicleAdded, VehicleAdded);
        Listen(GarageManager.Instance?.OnVehicleSold, VehicleSold);
    }

    public int GetPaintIndex(string? vehicleId) =>
        string.IsNullOrEmpty(vehicleId) ? VehiclePaint.FactoryIndex : _paints.GetValueOrDefault(vehicleId);

    public void GetShaderPaint(string? vehicleId, out Color color, out float blend) =>
        VehiclePaint.GetShaderPaint(GetPaintIndex(vehicleId), out color, out blend);

    /// <param name="save">Unless the caller saves anyway.</param>
    public void SetPaint(string? vehicleId, int paintIndex, bool save)
    {
        if (string.IsNullOrEmpty(vehicleId))
            return;
        if (!VehiclePaint.IsValidIndex(paintIndex))
        {
            Log.Warning($"[VehiclePaintManager] Невалидный индекс краски {paintIndex} для '{vehicleId}'");
            return;
        }
        if (paintIndex == VehiclePaint.FactoryIndex)
            _paints.Remove(vehicleId);
        else
            _paints[vehicleId] = paintIndex;
        RefreshVisual(vehicleId);
        if (save)
            SaveManager.Instance?.QuickSave();
    }

    public void ClearPaint(string? vehicleId)
    {
        if (!string.IsNullOrEmpty(vehicleId))
            _paints.Remove(vehicleId);
    }

    /// <summary>A vehicle that waited for a spot comes in the colour it had.</summary>
    private void VehicleAdded(Node vehicle, int spot)
    {
        if (VehicleIdentity.IdOf(vehicle) is { } id && _paints.ContainsKey(id))
            RefreshVisual(id);
    }

    private void VehicleSold(string vehicleId, int refund)
    {
        // Old saves may hold the same id twice.
        if (GarageManager.Instance?.GetVehicleById(vehicleId) is null)
            ClearPaint(vehicleId);
    }

    private void RefreshVisual(string vehicleId)
    {
        if (VehicleDamageManager.Instance is { } damage)
            damage.RefreshVisual(vehicleId);
        else
            VehiclePaint.ApplyToRenderers(GarageManager.Instance?.GetVehicleById(vehicleId), GetPaintIndex(vehicleId));
    }

    public void LoadFromSave(List<VehiclePaintSaveData>? list)
    {
        _paints.Clear();
        foreach (var saved in list ?? [])
            if (saved is { vehicleId.Length: > 0, paintIndex: > VehiclePaint.FactoryIndex } && VehiclePaint.IsValidIndex(saved.paintIndex))
                _paints[saved.vehicleId] = saved.paintIndex;
        foreach (var id in _paints.Keys)
            RefreshVisual(id);
    }

    public List<VehiclePaintSaveData> GetSaveData() =>
        [.. _paints.Select(static p => new VehiclePaintSaveData { vehicleId = p.Key, paintIndex = p.Value })];
}
