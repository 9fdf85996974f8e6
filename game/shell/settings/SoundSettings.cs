namespace Quarnby;

/// <summary>How loud this device plays what, 0 to 1. Changes are heard after <see cref="Apply"/> and stay after <see cref="Save"/>.</summary>
public static class SoundSettings
{
    private const string MasterKey = "audio_master_volume",
        VehiclesKey = "audio_vehicles_volume";
    private const string MusicKey = "audio_music_volume",
        MusicEnabledKey = "audio_music_enabled";
    private const float MutedDb = -80,
        Silent = 0.001f;

    private static bool s_isLoaded,
        s_musicEnabled;
    private static float s_master,
        s_vehicles,
        s_music,
        s_ui,
        s_world;

    /// <summary>Raised after every <see cref="Apply"/>, for players of music and voices.</summary>
    public static Signal Changed { get; } = new();

    public static float MasterVolume
    {
        get => Loaded(ref s_master);
        set => Loaded(ref s_master) = Maths.Clamp01(value);
    }
    public static float VehiclesVolume
    {
        get => Loaded(ref s_vehicles);
        set => Loaded(ref s_vehicles) = Maths.Clamp01(value);
    }
    public static float MusicVolume
    {
        get => Loaded(ref s_music);
        set => Loaded(ref s_music) = Maths.Clamp01(value);
    }
    public static bool MusicEnabled
    {
        get => Loaded(ref s_musicEnabled);
        set => Loaded(ref s_musicEnabled) = value;
    }
    public static float UiVolume
    {
        get => Loaded(ref s_ui);
        set => Loaded(ref s_ui) = Maths.Clamp01(value);
    }
    public static float WorldVolume
    {
        get => Loaded(ref s_world);
        set => Loaded(ref s_world) = Maths.Clamp01(value);
    }

    /// <summary>Without the master volume, which the listener carries.</summary>
    public static float EffectiveMusicVolume => MusicEnabled ? MusicVolume : 0;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_isLoaded = false;

    [AtStart(StartStage.AfterFirstScene)]
    private static void Bootstrap() => Apply();

    public static void Load()
    {
        s_isLoaded = true;
        s_master = Maths.Clamp01(Prefs.GetFloat(MasterKey, 1));
        s_vehicles = Maths.Clamp01(Prefs.GetFloat(VehiclesKey, 1));
        s_music = Maths.Clamp01(Prefs.GetFloat(MusicKey, 1));
        s_musicEnabled = Prefs.GetInt(MusicEnabledKey, 1) != 0;
        s_ui = Maths.Clamp01(Prefs.GetFloat(GameSfx.UiVolumePrefsKey, 1));
        s_world = Maths.Clamp01(Prefs.GetFloat(GameSfx.SfxVolumePrefsKey, 1));
    }

    public static void Save()
    {
        Prefs.SetFloat(MasterKey, MasterVolume);
        Prefs.SetFloat(VehiclesKey, VehiclesVolume);
        Prefs.SetFloat(MusicKey, MusicVolume);
        Prefs.SetInt(MusicEnabledKey, MusicEnabled ? 1 : 0);
        Prefs.SetFloat(GameSfx.UiVolumePrefsKey, UiVolume);
        Prefs.SetFloat(GameSfx.SfxVolumePrefsKey, WorldVolume);
    }

    public static void ResetToDefaults()
    {
        MasterVolume = 1;
        VehiclesVolume = 1;
        MusicVolume = 1;
        MusicEnabled = true;
        (UiVolume, WorldVolume) = (1, 1);
    }

    public static void Apply()
    {
        SoundListener.Volume = MasterVolume;
        var vehicles = SoundBus.Vehicles;
        vehicles.ClearLevel();
        vehicles.Level = VehiclesVolume <= Silent ? MutedDb : vehicles.Level + (20 * MathF.Log10(VehiclesVolume));
        GameSfx.SetChannelVolumes(WorldVolume, UiVolume);
        Changed.Raise();
    }

    private static ref T Loaded<T>(ref T value)
    {
        if (!s_isLoaded)
            Load();
        return ref value;
    }
}
