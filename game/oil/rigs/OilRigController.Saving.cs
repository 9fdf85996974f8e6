/*
 * Writes the rig's state to a save and restores it. Loading has a fixed order: levels and tier
 * come first, then the values that follow from them, and only then fuel, condition and barrels,
 * which are clamped to those limits. Resume sets the running state directly instead of through
 * TryStartProduction, so no signal is raised.
 */
namespace Quarnby;

public sealed partial class OilRigController
{
    public void LoadFromSave(OilRigSaveData? data)
    {
        // Without a save the rig keeps what Created gave it.
        if (data is null)
            return;
        speedLevelIndex = data.speedLevel;
        storageLevelIndex = data.storageLevel;
        fuelLevelIndex = data.fuelTankLevel;
        rigTier = data.rigTier;
        KeepLevelsInRange();
        TankLevel = Math.Clamp(data.tankLevel, 0, 2);
        // TankCapacity depends on TankLevel, so the level has to be set first.
        TankAmount = Math.Clamp(data.tankAmount, 0, TankCapacity);
        ApplyTierVisuals();
        if (TankBuilt)
            SystemUnlockManager.Instance?.NotifyRigTankBuilt();
        ApplyUpgradeValuesFromLevels();
        (FuelIsDiesel, HasTurboPump) = (data.fuelIsDiesel, data.turboPump);
        CurrentFuel = Sound(data.currentFuel, maxFuel);
        currentCondition = Sound(data.currentCondition, maxCondition);
        Resume(data.isRunning && CurrentFuel > 0 && currentCondition > 0);
        // A rig saved as running but with an empty tank counts as run dry, so fuel bought remotely
        // starts it again.
        _ranDry = data.ranDry || (data.isRunning && CurrentFuel <= 0);
        PutBarrelsBack(data.spawnedBarrelsCount);
    }

    /// <summary>All but the id, which its <see cref="OilRigIdentity"/> has.</summary>
    public OilRigSaveData GetSaveData() =>
        new()
        {
            speedLevel = SpeedLevelIndex,
            storageLevel = StorageLevelIndex,
            fuelTankLevel = FuelLevelIndex,
            currentFuel = CurrentFuel,
            currentCondition = currentCondition,
            isRunning = IsRunning,
            spawnedBarrelsCount = _barrelsAround,
            fuelIsDiesel = FuelIsDiesel,
            rigTier = RigTier,
            tankLevel = TankLevel,
            tankAmount = TankAmount,
            turboPump = HasTurboPump,
            ranDry = _ranDry,
        };

    /// <summary>As if it had never stopped: no start is heard or paid.</summary>
    private void Resume(bool runs)
    {
        (IsRunning, _startEarnsExp) = (runs, false);
        if (runs)
            PlayDrillLoop();
        else
            _drillLoopAudio.Live?.Stop();
    }

    private void PutBarrelsBack(int count)
    {
        if (_barrelsAround > 0)
            DestroyAllPhysicalBarrels();
        _barrelsAround = Math.Clamp(count, 0, maxBarrelsAround);
        _nextSpawnIndex = 0;
        // The count stands even when no barrel can be placed as a node.
        if (_barrelsAround == 0 || barrelPrefab is null || barrelSpawnPoints.Count == 0)
            return;
        foreach (var place in barrelSpawnPoints.Take(_barrelsAround))
            if (place.Live is not null)
                PlaceBarrel(place);
        // With 6 barrels and 4 places, 4 nodes are placed, the count stays 6, and the next barrel
        // goes to index 2.
        _nextSpawnIndex = _barrelsAround % barrelSpawnPoints.Count;
    }

    /// <summary>
    /// NaN and infinity become 0, since Clamp would let NaN through.
    /// </summary>
    private static float Sound(float saved, float most) => float.IsFinite(saved) ? Math.Clamp(saved, 0, most) : 0;
}
