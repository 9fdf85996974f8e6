namespace Quarnby.Engine;

/// <summary>
/// One of the recordings that make up the sound of a running engine, with the speeds between which it is heard. Its clips
/// are named <see cref="Clip"/> with "_on" behind for an open throttle and "_off" for a closed one.
/// </summary>
public sealed record EngineLayer(string Clip, float MinRpm, float MaxRpm, float MinPitch, float MaxPitch, float MaxVolume)
{
    /// <summary>Volumes of the two clips and their common pitch, at a speed and a throttle from 0 to 1.</summary>
    public (float On, float Off, float Pitch) At(float rpm, float throttle)
    {
        var share = MaxRpm > MinRpm ? (rpm - MinRpm) / (MaxRpm - MinRpm) : 0;
        // A parabola that is nothing at both ends, so that no layer comes or goes with a jump.
        var volume = share is > 0 and < 1 ? (1 - (((2 * share) - 1) * ((2 * share) - 1))) * MaxVolume : 0;
        return (volume * throttle, volume * (1 - throttle), Maths.Lerp(MinPitch, MaxPitch, share));
    }
}
