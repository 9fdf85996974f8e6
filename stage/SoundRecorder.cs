using System.Runtime.InteropServices;

namespace Quarnby.Staging;

/// <summary>Takes what the game's loudspeakers would play, frame by frame.</summary>
public sealed class SoundRecorder : Component
{
    public const int Rate = 48000;

    /// <summary>Left and right in turn.</summary>
    public List<float> Stereo { get; } = [];

    public static SoundRecorder Begin()
    {
        SoundOutput.OpenForRecording();
        return Scenes.Kept.Add("Sound recorder").Add<SoundRecorder>();
    }

    protected override void LateFrame()
    {
        var from = Stereo.Count;
        CollectionsMarshal.SetCount(Stereo, from + (2 * (int)MathF.Round(Time.RealDelta * Rate)));
        SoundOutput.Record(CollectionsMarshal.AsSpan(Stereo)[from..]);
    }

    protected override void Destroyed() => SoundOutput.Close();
}
