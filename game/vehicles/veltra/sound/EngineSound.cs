namespace Quarnby;

/// <summary>
/// One recording of an engine, with the engine speeds between which it is heard: one clip with the throttle open, one with
/// it closed.
/// </summary>
[Authored]
public sealed class EngineSound : VehicleSound
{
    private const float FadeRPM = 500;

    public SoundClip? audioClipOn,
        audioClipOff;
    public float minRPM = 600,
        maxRPM = 8000;

    private SoundSource? _audioSourceOn,
        _audioSourceOff;

    public EngineSound()
    {
        localPosition = new(0, 0, 1.5f);
        maxDistance = 200;
        minPitch = 0.1f;
    }

    internal void Play(Node vehicle, SoundBus? mixer, float rpm, float throttle)
    {
        var (volume, pitch) = At(rpm);
        Play(ref _audioSourceOn, audioClipOn, volume * throttle);
        Play(ref _audioSourceOff, audioClipOff, volume * (1 - throttle));

        void Play(ref SoundSource? source, SoundClip? clip, float wanted)
        {
            if (clip is null)
                return;
            source = source.Live ?? Make(vehicle, mixer, clip, 0, loops: true, passes: false);
            Veltra_Audio.Move(source, wanted, pitch);
        }
    }

    /// <summary>Loudest in the middle of its band, so that no layer comes or goes with a jump.</summary>
    internal (float Volume, float Pitch) At(float rpm)
    {
        if (rpm < minRPM)
            return (0, minPitch);
        if (rpm > maxRPM)
            return (Maths.Clamp01(1 - ((rpm - maxRPM) / FadeRPM)) * maxVolume, maxPitch);
        var share = Maths.InverseLerp(minRPM, maxRPM, rpm);
        var side = (2 * share) - 1;
        return ((1 - (side * side)) * maxVolume, maxRPM > minRPM ? Maths.Lerp(minPitch, maxPitch, share) : 0);
    }
}
