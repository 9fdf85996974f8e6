namespace Quarnby.Tests;

/// <summary>Takes what the game's loudspeakers would play, with all but the voices turned down.</summary>
internal sealed class Ear : Component
{
    private const int Rate = 48000;

    private readonly List<float> _stereo = [];

    public static Ear Open()
    {
        SoundOutput.OpenForRecording();
        foreach (var bus in (SoundBus[])[SoundBus.Interface, SoundBus.World, SoundBus.Vehicles, SoundBus.Ambience, SoundBus.Music])
            bus.Level = -200;
        return Scenes.Active.Add("Ear").Add<Ear>();
    }

    public float Peak => _stereo.Max(MathF.Abs);

    public void Forget() => _stereo.Clear();

    /// <summary>The amplitude of one pitch in the left and the right ear, so many seconds after <see cref="Forget"/>.</summary>
    public Vector2 Amplitude(double hertz, double from, double seconds = 0.2)
    {
        var (sines, cosines, count) = (Vector2.Zero, Vector2.Zero, (int)(seconds * Rate));
        for (var i = (int)(from * Rate); i < (from * Rate) + count; i++)
        {
            var (sin, cos) = Math.SinCos(Math.Tau * hertz * i / Rate);
            var sample = new Vector2(_stereo[2 * i], _stereo[(2 * i) + 1]);
            (sines, cosines) = (sines + (sample * (float)sin), cosines + (sample * (float)cos));
        }
        return Vector2.SquareRoot((sines * sines) + (cosines * cosines)) * 2 / count;
    }

    protected override void LateFrame()
    {
        var heard = new float[2 * (int)MathF.Round(Time.RealDelta * Rate)];
        SoundOutput.Record(heard);
        _stereo.AddRange(heard);
    }
}
