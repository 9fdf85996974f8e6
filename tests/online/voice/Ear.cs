using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Hears the game with all but the voices turned down.</summary>
internal sealed class Ear(SoundRecorder heard)
{
    public static Ear Open()
    {
        var heard = SoundRecorder.Begin();
        foreach (var bus in (SoundBus[])[SoundBus.Interface, SoundBus.World, SoundBus.Vehicles, SoundBus.Ambience, SoundBus.Music])
            bus.Level = -200;
        return new(heard);
    }

    public float Peak => heard.Stereo.Max(MathF.Abs);

    public void Forget() => heard.Stereo.Clear();

    /// <summary>The amplitude of one pitch in the left and the right ear, so many seconds after <see cref="Forget"/>.</summary>
    public Vector2 Amplitude(double hertz, double from, double seconds = 0.2)
    {
        var (sines, cosines, count) = (Vector2.Zero, Vector2.Zero, (int)(seconds * SoundRecorder.Rate));
        for (var i = (int)(from * SoundRecorder.Rate); i < (int)(from * SoundRecorder.Rate) + count; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau * hertz * i / SoundRecorder.Rate);
            var sample = new Vector2(heard.Stereo[2 * i], heard.Stereo[(2 * i) + 1]);
            (sines, cosines) = (sines + (sample * (float)sin), cosines + (sample * (float)cos));
        }
        return Vector2.SquareRoot((sines * sines) + (cosines * cosines)) * 2 / count;
    }
}
