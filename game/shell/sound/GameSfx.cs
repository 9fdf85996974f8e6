namespace Quarnby;

/// <summary>
/// Plays sounds by name: <c>GameSfx.Play3D("rig_start", position)</c>. An unknown name is silent. It lives through the whole
/// run, the way back to the menu included.
/// </summary>
public sealed class GameSfx : Manager<GameSfx>, ISparedByHardReset
{
    public const string SfxVolumePrefsKey = "audio_sfx_volume";
    public const string UiVolumePrefsKey = "audio_ui_volume";

    private const float UiClickVolumeScale = 0.8f;
    private const int Pool3DSize = 10;

    private readonly Dictionary<string, double> _lastPlayTime = new(32, StringComparer.Ordinal);
    private readonly List<(SoundSource Source, float BaseVolume)> _liveLoops = new(16);
    private readonly SoundSource[] _pool3D = new SoundSource[Pool3DSize];
    private SoundLibrary? _library;
    private SoundSource _source2D = null!;
    private SoundSource _uiLoopSource = null!;
    private float _uiLoopBaseVolume = 1;
    private float _sfxVolume = 1;
    private float _uiVolume = 1;
    private int _poolIndex;

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        if (Instance is null)
            Scenes.Kept.Add("[GameSfx]").Add<GameSfx>();
    }

    /// <summary>The loudness of the world, 0 to 1.</summary>
    public static float SfxVolume
    {
        get => Instance?._sfxVolume ?? 1;
        set => SetChannelVolumes(value, UiVolume);
    }

    /// <summary>The loudness of the interface, 0 to 1.</summary>
    public static float UiVolume
    {
        get => Instance?._uiVolume ?? 1;
        set => SetChannelVolumes(SfxVolume, value);
    }

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        _library = Resources.Load<SoundLibrary>("Sounds");
        if (_library is null)
            Log.Warning("[GameSfx] The resource \"Sounds\" is missing; the game stays silent.");
        _sfxVolume = Maths.Clamp01(Prefs.GetFloat(SfxVolumePrefsKey, 1));
        _uiVolume = Maths.Clamp01(Prefs.GetFloat(UiVolumePrefsKey, 1));
        _source2D = Add<SoundSource>();
        _uiLoopSource = Add<SoundSource>(static s => s.Loops = true);
        for (var i = 0; i < Pool3DSize; i++)
            _pool3D[i] = new Node($"Sfx3D_{i}", Node).Add<SoundSource>(MakeSpatial);
    }

    public static SoundClip? GetClip(string id) => string.IsNullOrEmpty(id) ? null : Instance?._library?.Find(id);

    /// <summary>For a sound that a place may name, in place of the usual one.</summary>
    public static string KnownOr(string id, string fallbackId) => GetClip(id) is null ? fallbackId : id;

    /// <summary>Fills an empty field; a clip that was set on the component stays.</summary>
    public static void Resolve(ref SoundClip? clipField, string id) => clipField ??= GetClip(id);

    /// <summary>Without a place. Within the interval the same name is not played again.</summary>
    public static void Play2D(string id, float volume = 1, float minInterval = 0)
    {
        if (GetClip(id) is not { } clip || !Instance!.CheckInterval(id, minInterval))
            return;
        Play2DClip(clip, id == "ui_click" ? volume * UiClickVolumeScale : volume);
    }

    public static void Play2DClip(SoundClip? clip, float volume = 1) => Instance?._source2D.PlayOnce(clip, volume * UiVolume);

    public static void Play3D(
        string id,
        Vector3 position,
        float volume = 1,
        float minDistance = 2,
        float maxDistance = 25,
        float minInterval = 0
    )
    {
        if (GetClip(id) is { } clip && Instance!.CheckInterval(id, minInterval))
            Play3DClip(clip, position, volume, minDistance, maxDistance);
    }

    /// <summary>Of more than ten at once the oldest ends.</summary>
    public static void Play3DClip(SoundClip? clip, Vector3 position, float volume = 1, float minDistance = 2, float maxDistance = 25)
    {
        if (clip is null || Instance is not { } sfx)
            return;
        var source = sfx._pool3D[sfx._poolIndex];
        sfx._poolIndex = (sfx._poolIndex + 1) % Pool3DSize;
        source.Node.Position = position;
        source.Clip = clip;
        source.Volume = volume * SfxVolume;
        source.MinDistance = minDistance;
        source.MaxDistance = maxDistance;
        source.Play();
    }

    /// <summary>The one running sound of the interface, such as that of a counting number.</summary>
    public static void StartUiLoop(string id, float volume = 1)
    {
        if (GetClip(id) is not { } clip || Instance is not { } sfx)
            return;
        var source = sfx._uiLoopSource;
        if (source.IsPlaying && source.Clip == clip)
            return;
        sfx._uiLoopBaseVolume = volume;
        (source.Clip, source.Volume) = (clip, volume * UiVolume);
        source.Play();
    }

    public static void StopUiLoop() => Instance?._uiLoopSource.Stop();

    /// <summary>A running sound at a place. Whoever asks for it starts, stops and destroys it.</summary>
    public static SoundSource? CreateLoop3D(
        string id,
        Node? parent,
        float volume = 1,
        float minDistance = 2,
        float maxDistance = 25,
        bool playNow = true
    )
    {
        if (parent.Live is not { } place || GetClip(id) is not { } clip)
            return null;
        var loop = new Node("SfxLoop_" + id, place).Add<SoundSource>(source =>
        {
            MakeSpatial(source);
            source.Clip = clip;
            source.Loops = true;
            source.Volume = volume * SfxVolume;
            source.MinDistance = minDistance;
            source.MaxDistance = maxDistance;
        });
        Instance!._liveLoops.Add((loop, volume));
        if (playNow)
            loop.Play();
        return loop;
    }

    /// <summary>Sounds that run on follow at once.</summary>
    public static void SetChannelVolumes(float worldVolume, float uiVolume)
    {
        if (Instance is not { } sfx)
            return;
        (sfx._sfxVolume, sfx._uiVolume) = (Maths.Clamp01(worldVolume), Maths.Clamp01(uiVolume));
        sfx._liveLoops.RemoveAll(static loop => loop.Source.IsDestroyed);
        foreach (var (source, baseVolume) in sfx._liveLoops)
            source.Volume = baseVolume * sfx._sfxVolume;
        sfx._uiLoopSource.Volume = sfx._uiLoopBaseVolume * sfx._uiVolume;
    }

    private bool CheckInterval(string id, float minInterval)
    {
        if (minInterval <= 0)
            return true;
        if (_lastPlayTime.TryGetValue(id, out var last) && Time.RealNow - last < minInterval)
            return false;
        _lastPlayTime[id] = Time.RealNow;
        return true;
    }

    private static void MakeSpatial(SoundSource source) => (source.SpatialBlend, source.RollOff) = (1, RollOff.Linear);
}
