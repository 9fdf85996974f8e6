namespace Quarnby;

/// <summary>A sound that a vehicle makes, with the place on it where it comes from.</summary>
[Authored]
public class VehicleSound
{
    public SoundClip[] audioClips = [];
    public Vector3 localPosition;
    public float minDistance = 10,
        maxDistance = 100,
        maxVolume = 1;

    /// <summary>Speeds of playing at rest and at full.</summary>
    public float minPitch = 0.8f,
        maxPitch = 1;

    public SoundSource? audioSource;

    public bool HasClip => audioClips.Length > 0;

    /// <summary>The source that stays, made when it is first needed.</summary>
    internal SoundSource Source(Node vehicle, SoundBus? mixer, bool loops) =>
        audioSource.Live ?? (audioSource = Make(vehicle, mixer, audioClips[0], 0, loops, passes: false));

    /// <summary>Sounds once, and its source goes.</summary>
    internal SoundSource PlayOnce(Node vehicle, SoundBus? mixer, float volume) =>
        Make(vehicle, mixer, Chance.Pick(audioClips), volume, loops: false, passes: true);

    private protected SoundSource Make(Node vehicle, SoundBus? mixer, SoundClip clip, float volume, bool loops, bool passes)
    {
        var source = Veltra_AudioSource.NewAudioSource(
            mixer,
            vehicle,
            clip.Name,
            minDistance,
            maxDistance,
            volume,
            clip,
            loops,
            loops || passes,
            passes
        );
        source.Node.LocalPosition = localPosition;
        return source;
    }
}
