/*
 * Finds the holder node below the owner, or creates it, hangs a new node with a configured sound
 * source there, and lets callers set filter values on such a source afterwards.
 */
namespace Quarnby;

/// <summary>Makes the places from which a vehicle sounds.</summary>
public static class Veltra_AudioSource
{
    private const string Holder = "All Audio Sources";

    /// <summary>Below the owner's child "All Audio Sources". Without distances it sounds the same everywhere.</summary>
    public static SoundSource NewAudioSource(
        SoundBus? mixer,
        Node owner,
        string name,
        float minDistance,
        float maxDistance,
        float volume,
        SoundClip? clip,
        bool loop,
        bool playNow,
        bool destroyAfterFinished
    )
    {
        var source = new Node(name, owner.Find(Holder) ?? new Node(Holder, owner)).Add<SoundSource>(s =>
        {
            s.Bus = mixer;
            s.Clip = clip;
            s.Volume = volume;
            s.Loops = loop;
            s.PlaysOnWake = playNow;
            s.MinDistance = minDistance;
            s.MaxDistance = maxDistance;
            // Both distances at 0 give 0, so place has no effect; any other pair, such as 0 and
            // 50, gives 1.
            s.SpatialBlend = minDistance == 0 && maxDistance == 0 ? 0 : 1;
            s.Doppler = 0.5f;
        });
        // The clip's length is the delay, so the node goes with its sound; without a clip the
        // delay is 0.
        if (destroyAfterFinished)
            source.Node.Destroy(clip?.Length ?? 0);
        return source;
    }

    public static void NewHighPassFilter(SoundSource source, float frequency, float resonance) =>
        (source.HighPass, source.FilterResonance) = (frequency, resonance);

    public static void NewLowPassFilter(SoundSource source, float frequency) => source.LowPass = frequency;
}
