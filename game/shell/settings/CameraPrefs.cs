namespace Quarnby;

/// <summary>How the player likes to look around, on foot and behind a vehicle.</summary>
public static class CameraPrefs
{
    public const float MinSensitivity = 0.3f,
        MaxSensitivity = 2;
    public const float MinFollowSpeed = 0.1f,
        MaxFollowSpeed = 1;
    public const float MinZoom = 0.75f,
        MaxZoom = 2;
    public const float DefaultLook = 1,
        DefaultOrbit = 1,
        DefaultFollow = 0.5f,
        DefaultZoom = 1;

    private const string LookKey = "camera_look_sensitivity",
        OrbitKey = "camera_orbit_sensitivity";
    private const string FollowKey = "camera_follow_speed",
        ZoomKey = "camera_vehicle_zoom";
    private const string CabKey = "camera_vehicle_cab";

    private static bool s_isLoaded;
    private static float s_look,
        s_orbit,
        s_follow,
        s_zoom;
    private static Veltra_Camera? s_camera;
    private static Vector2? s_baseOrbitSpeed;

    public static float LookSensitivity
    {
        get => Loaded(ref s_look);
        set => Loaded(ref s_look) = Math.Clamp(value, MinSensitivity, MaxSensitivity);
    }
    public static float VehicleOrbitSensitivity
    {
        get => Loaded(ref s_orbit);
        set => Loaded(ref s_orbit) = Math.Clamp(value, MinSensitivity, MaxSensitivity);
    }
    public static float VehicleFollowSpeed
    {
        get => Loaded(ref s_follow);
        set => Loaded(ref s_follow) = Math.Clamp(value, MinFollowSpeed, MaxFollowSpeed);
    }
    public static float VehicleZoom
    {
        get => Loaded(ref s_zoom);
        set => Loaded(ref s_zoom) = Math.Clamp(value, MinZoom, MaxZoom);
    }

    /// <summary>The player drives with the view from the cab.</summary>
    public static bool LooksFromCab
    {
        get => Prefs.GetInt(CabKey, 0) != 0;
        set => Prefs.SetInt(CabKey, value ? 1 : 0);
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset() => (s_isLoaded, s_camera, s_baseOrbitSpeed) = (false, null, null);

    public static void Load()
    {
        s_isLoaded = true;
        LookSensitivity = Prefs.GetFloat(LookKey, DefaultLook);
        VehicleOrbitSensitivity = Prefs.GetFloat(OrbitKey, DefaultOrbit);
        VehicleFollowSpeed = Prefs.GetFloat(FollowKey, DefaultFollow);
        VehicleZoom = Prefs.GetFloat(ZoomKey, DefaultZoom);
    }

    public static void Save()
    {
        Prefs.SetFloat(LookKey, LookSensitivity);
        Prefs.SetFloat(OrbitKey, VehicleOrbitSensitivity);
        Prefs.SetFloat(FollowKey, VehicleFollowSpeed);
        Prefs.SetFloat(ZoomKey, VehicleZoom);
    }

    public static void ResetToDefaults()
    {
        LookSensitivity = DefaultLook;
        VehicleOrbitSensitivity = DefaultOrbit;
        VehicleFollowSpeed = DefaultFollow;
        VehicleZoom = DefaultZoom;
    }

    /// <summary>Tells the driving camera of the scene, if there is one.</summary>
    public static void Apply()
    {
        if ((s_camera.Live ?? (s_camera = Scenes.Find<Veltra_Camera>(evenInactive: true))) is not { } camera)
            return;
        var speed = (s_baseOrbitSpeed ??= new(camera.orbitXSpeed, camera.orbitYSpeed)) * VehicleOrbitSensitivity;
        (camera.orbitXSpeed, camera.orbitYSpeed) = (speed.X, speed.Y);
        camera.TPSRotationDamping = VehicleFollowSpeed;
        VehicleCameraZoom.Ensure(camera);
        VehicleCameraProfile.Ensure(camera);
    }

    private static ref float Loaded(ref float value)
    {
        if (!s_isLoaded)
            Load();
        return ref value;
    }
}
