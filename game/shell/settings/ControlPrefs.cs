namespace Quarnby;

/// <summary>How the player steers on a touch screen.</summary>
public static class ControlPrefs
{
    public const float MinTiltSensitivity = 0.5f,
        MaxTiltSensitivity = 2,
        DefaultTiltSensitivity = 1;
    public const SteeringControl DefaultSteering = SteeringControl.Arrows;

    private const string SteeringKey = "controls_steering_mode",
        TiltKey = "controls_tilt_sensitivity",
        JoystickKey = "controls_joystick";

    private static bool s_isLoaded,
        s_usesJoystick;
    private static SteeringControl s_steering;
    private static float s_tilt;

    public static SteeringControl Steering
    {
        get => Loaded(ref s_steering);
        set
        {
            Loaded(ref s_steering) = (SteeringControl)Normalize((int)value);
            s_usesJoystick = false;
        }
    }

    /// <summary>The <see cref="Steering"/> as vehicles know it, or the joystick, which only the driving options offer.</summary>
    public static MobileController Controller
    {
        get => Loaded(ref s_usesJoystick) ? MobileController.Joystick : ToVeltra(Steering);
        set => (Steering, s_usesJoystick) = ((SteeringControl)value, value == MobileController.Joystick);
    }

    /// <summary>The device feels how it is held, or did when tilting was chosen.</summary>
    public static bool OffersTilt => Input.Acceleration is not null || Steering == SteeringControl.Tilt;

    public static float TiltSensitivity
    {
        get => Loaded(ref s_tilt);
        set => Loaded(ref s_tilt) = Math.Clamp(value, MinTiltSensitivity, MaxTiltSensitivity);
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_isLoaded = false;

    public static void Load()
    {
        s_isLoaded = true;
        Steering = (SteeringControl)Prefs.GetInt(SteeringKey, (int)DefaultSteering);
        s_usesJoystick = Prefs.GetInt(JoystickKey) != 0;
        TiltSensitivity = Prefs.GetFloat(TiltKey, DefaultTiltSensitivity);
    }

    public static void Save()
    {
        Prefs.SetInt(SteeringKey, (int)Steering);
        Prefs.SetInt(JoystickKey, s_usesJoystick ? 1 : 0);
        Prefs.SetFloat(TiltKey, TiltSensitivity);
    }

    public static void ResetToDefaults() => (Steering, TiltSensitivity) = (DefaultSteering, DefaultTiltSensitivity);

    /// <summary>Tells the vehicles. Holding the device anew then counts as straight ahead.</summary>
    public static void Apply()
    {
        if (Veltra_RuntimeSettings.VeltraSettingsInstance is not { } settings)
        {
            Log.Warning("[ControlPrefs] Veltra_Settings не найден в Resources — режим руления не применён.");
            return;
        }
        settings.mobileController = Controller;
        if (Steering == SteeringControl.Tilt)
            MobileTiltSteering.Recalibrate();
    }

    /// <summary>Anything unknown steers by arrows.</summary>
    public static int Normalize(int steering) => steering is 1 or 2 ? steering : 0;

    public static MobileController ToVeltra(SteeringControl steering) => (MobileController)Normalize((int)steering);

    private static ref T Loaded<T>(ref T value)
    {
        if (!s_isLoaded)
            Load();
        return ref value;
    }
}
