namespace Quarnby;

/// <summary>What the rest of the game asks of vehicles.</summary>
public static class Veltra
{
    /// <summary>A living vehicle from a template.</summary>
    public static Veltra_CarController? SpawnVeltra(
        Node template,
        Vector3 position,
        Quaternion rotation,
        bool registerAsPlayerVehicle,
        bool isControllable,
        bool isEngineRunning
    )
    {
        var node = template.Copy(position: position, rotation: rotation);
        node.IsActive = true;
        if (node.Get<Veltra_CarController>() is not { } vehicle)
            return null;
        vehicle.canControl = isControllable;
        if (registerAsPlayerVehicle)
            RegisterPlayerVehicle(vehicle);
        vehicle.SetEngine(isEngineRunning);
        return vehicle;
    }

    public static void RegisterPlayerVehicle(Veltra_CarController vehicle) => Veltra_SceneManager.Instance.RegisterPlayer(vehicle);

    public static void RegisterPlayerVehicle(Veltra_CarController vehicle, bool isControllable) =>
        Veltra_SceneManager.Instance.RegisterPlayer(vehicle, isControllable);

    public static void RegisterPlayerVehicle(Veltra_CarController vehicle, bool isControllable, bool engineState) =>
        Veltra_SceneManager.Instance.RegisterPlayer(vehicle, isControllable, engineState);

    public static void DeRegisterPlayerVehicle() => Veltra_SceneManager.Instance.DeRegisterPlayer();

    public static void SetControl(Veltra_CarController vehicle, bool isControllable) => vehicle.canControl = isControllable;

    public static void SetExternalControl(Veltra_CarController? vehicle, bool isExternal)
    {
        if (vehicle.Live is { } known)
            known.externalControl = isExternal;
    }

    public static void SetEngine(Veltra_CarController vehicle, bool engineState) => vehicle.SetEngine(engineState);

    public static void SetMobileController(MobileController type)
    {
        Veltra_SceneManager.Instance.SetMobileController(type);
        Log.Info($"Mobile Controller has been changed to {type}");
    }

    public static void SetBehavior(int index)
    {
        Veltra_SceneManager.Instance.SetBehavior(index);
        Log.Info($"Behavior has been changed to {index}");
    }

    public static void SetAutomaticGear(Veltra_CarController vehicle, bool state) =>
        SetAutomaticGear(vehicle, state ? TransmissionType.Automatic : TransmissionType.Manual);

    public static void SetAutomaticGear(Veltra_CarController vehicle, TransmissionType transmissionType)
    {
        if (vehicle.Gearbox is { } gearbox)
            gearbox.transmissionType = transmissionType;
    }

    public static void StartStopRecord(Veltra_CarController vehicle) => vehicle.OtherAddonsManager?.Recorder?.Record();

    public static void StartStopReplay(Veltra_CarController vehicle) => vehicle.OtherAddonsManager?.Recorder?.Play();

    public static void StartStopReplay(Veltra_CarController vehicle, IReadOnlyList<Veltra_Recorder.Moment> clip) =>
        vehicle.OtherAddonsManager?.Recorder?.Play(clip);

    public static void StopRecordReplay(Veltra_CarController vehicle) => vehicle.OtherAddonsManager?.Recorder?.Stop();

    public static void ChangeCamera() => Veltra_SceneManager.Instance.ChangeCamera();

    public static void Transport(Vector3 position, Quaternion rotation) => Veltra_SceneManager.Instance.Transport(position, rotation);

    public static void Transport(Veltra_CarController? vehicle, Vector3 position, Quaternion rotation, bool resetVelocity = true) =>
        Veltra_SceneManager.Instance.Transport(vehicle, position, rotation, resetVelocity);

    public static void CleanSkidmarks() => Veltra_SkidmarksManager.Instance.CleanSkidmarks();

    public static void CleanSkidmarks(int index) => Veltra_SkidmarksManager.Instance.CleanSkidmarks(index);

    public static void Repair(Veltra_CarController vehicle)
    {
        if (vehicle.Damage is { } damage)
            damage.repairNow = true;
    }

    public static void Repair()
    {
        if (Veltra_SceneManager.Instance.activePlayerVehicle is { } player)
            Repair(player);
    }
}
