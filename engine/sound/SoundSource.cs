namespace Quarnby.Engine;

/// <summary>
/// Plays sounds from where its node is. It behaves the same with and without a sound card: a sound lasts as long as its clip.
/// </summary>
public sealed class SoundSource : Component
{
    private Voice? _voice;

    public SoundClip? Clip { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>Speed of playing, 0 to 3.</summary>
    public float Pitch { get; set; } = 1;
    public bool Loops { get; set; }
    public bool PlaysOnWake { get; set; }

    /// <summary>0 sounds the same everywhere, 1 comes from the node's place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Up to here the sound is full.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>From here on there is silence.</summary>
    public float MaxDistance { get; set; } = 500;
    public RollOff RollOff { get; set; }

    /// <summary>How much movement bends the pitch; 1 is as in nature.</summary>
    public float Doppler { get; set; }

    /// <summary>Hz above which the sound is cut off; 0 for none.</summary>
    public float LowPass { get; set; }

    /// <summary>Hz below which the sound is cut off; 0 for none.</summary>
    public float HighPass { get; set; }

    /// <summary>Resonance of both filters at their cut-off.</summary>
    public float FilterResonance { get; set; } = 1;

    /// <summary>0 clean to 1 overdriven; before the filters, as in a small loudspeaker.</summary>
    public float Distortion { get; set; }
    public SoundBus? Bus { get; set; }
    public bool IgnoresListenerPause { get; set; }

    /// <summary>Seconds into the clip.</summary>
    public float Position => _voice is { } voice ? (float)voice.Position : 0;

    /// <summary>True while the clip or a one-shot sounds; false while paused.</summary>
    public bool IsPlaying => _voice is { IsPaused: false } || OneShots > 0;

    internal int OneShots { get; set; }

    /// <summary>Starts the clip from its beginning.</summary>
    public void Play()
    {
        if (Clip is null || !IsActiveAndEnabled)
            return;
        if (_voice is { } old)
            Voices.Stop(old);
        _voice = Voices.Play(Clip, this, isOneShot: false, 1);
    }

    /// <summary>Lets a sound run beside all others of the source, at the source's present volume and pitch. Volumes above 1 are louder than the clip.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1)
    {
        if (clip is null || !IsActiveAndEnabled)
            return;
        OneShots++;
        Voices.Play(clip, this, isOneShot: true, volume * Volume);
    }

    /// <summary>From the source if there is one, or else at the place.</summary>
    public static void PlayFrom(SoundSource? source, SoundClip? clip, Vector3 position, float volume = 1)
    {
        if (source.Live is { } known)
            known.PlayOnce(clip, volume);
        else
            PlayAt(clip, position, volume);
    }

    /// <summary>Plays a sound once at a point of the world, as far as the clip reaches by itself.</summary>
    public static void PlayAt(SoundClip? clip, Vector3 position, float volume = 1)
    {
        if (clip is not null)
            Voices.PlayAt(clip, position, volume);
    }

    /// <summary>Ends the clip and the one-shots.</summary>
    public void Stop()
    {
        if (_voice is not null || OneShots > 0)
            Voices.StopAll(this);
    }

    public void Pause()
    {
        if (_voice is { } voice)
            voice.IsPaused = true;
    }

    /// <summary>Goes on after <see cref="Pause"/>.</summary>
    public void Resume()
    {
        if (_voice is { } voice)
            voice.IsPaused = false;
    }

    internal void Ended(Voice voice)
    {
        if (voice.IsOneShot)
            OneShots--;
        else if (_voice == voice)
            _voice = null;
    }

    protected internal override void Activated()
    {
        if (PlaysOnWake)
            Play();
    }

    protected internal override void Deactivated() => Stop();
}
