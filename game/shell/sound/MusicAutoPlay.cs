namespace Quarnby;

/// <summary>Keeps the one track of the source beside it playing, as loud as the settings say: music, or an ambient bed.</summary>
public sealed class MusicAutoPlay : Component
{
    public enum Channel
    {
        /// <summary>Ambient if the clip's name has "amb" in it.</summary>
        Auto = 0,
        Music = 1,
        Ambient = 2,
    }

    public bool forceLoop = true;

    /// <summary>Real seconds for which, and between which, a start that failed is tried again.</summary>
    public float retryWindow = 5,
        retryInterval = 0.5f;

    /// <summary>For a source without a clip.</summary>
    public string fallbackLibraryClip = "";
    public Channel volumeChannel;

    private SoundSource? _source;
    private float _baseVolume = 1;
    private bool _pausedByToggle;

    private bool IsAmbient =>
        volumeChannel == Channel.Auto
            ? (_source?.Clip?.Name ?? fallbackLibraryClip).Contains("amb", StringComparison.OrdinalIgnoreCase)
            : volumeChannel == Channel.Ambient;

    private string TrackName => _source?.Clip?.Name ?? Node.Name;

    protected override void Created()
    {
        _source = Get<SoundSource>();
        if (_source is null)
            return;
        _source.Loops |= forceLoop;
        _source.Clip ??= GameSfx.GetClip(fallbackLibraryClip);
        _baseVolume = _source.Volume;
    }

    protected override void Activated()
    {
        WhileActive.Listen(SoundSettings.Changed, ApplySettings);
        ApplySettings();
    }

    protected override void Started() => Run(KeepTrying());

    protected override void AppFocused(bool focused)
    {
        if (focused)
            TryPlay();
    }

    protected override void AppPaused(bool paused) => AppFocused(!paused);

    private IEnumerator<Wait> KeepTrying()
    {
        for (var spent = 0f; spent < retryWindow; spent += MathF.Max(retryInterval, 0.01f))
        {
            TryPlay();
            yield return Wait.RealSeconds(retryInterval);
        }
    }

    private void TryPlay()
    {
        if (_source.Live is not { Clip: not null, IsPlaying: false } source || !IsActiveAndEnabled || _pausedByToggle)
            return;
        if (!IsAmbient && !SoundSettings.MusicEnabled)
            return;
        ApplyVolume(source);
        source.Play();
        Log.Info("[MusicAutoPlay] Запуск: " + TrackName);
    }

    private void ApplyVolume(SoundSource source) =>
        source.Volume = _baseVolume * (IsAmbient ? SoundSettings.WorldVolume : SoundSettings.EffectiveMusicVolume);

    private void ApplySettings()
    {
        if (_source.Live is not { } source)
            return;
        ApplyVolume(source);
        if (IsAmbient)
            return;
        if (!SoundSettings.MusicEnabled)
            Pause(source);
        else if (_pausedByToggle)
            Resume(source);
        else
            TryPlay();
    }

    private void Pause(SoundSource source)
    {
        if (!source.IsPlaying)
            return;
        source.Pause();
        _pausedByToggle = true;
        Log.Info("[MusicAutoPlay] Музыка выключена — пауза: " + TrackName);
    }

    private void Resume(SoundSource source)
    {
        _pausedByToggle = false;
        source.Resume();
        Log.Info("[MusicAutoPlay] Музыка включена — продолжаем: " + TrackName);
        // A source that was switched off meanwhile has nothing to go on with.
        TryPlay();
    }
}
