using System.Runtime.InteropServices;
using Quarnby.Staging;

namespace Quarnby.Bench;

internal static class WaveFile
{
    private const int Header = 44,
        Frame = 2 * sizeof(short);

    /// <summary>Samples of both ears in turn.</summary>
    public static void Write(string path, ReadOnlySpan<float> stereo)
    {
        var samples = new short[stereo.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(Math.Clamp(stereo[i], -1, 1) * short.MaxValue);
        var data = MemoryMarshal.AsBytes(samples.AsSpan());
        using var file = new BinaryWriter(File.Create(path));
        file.Write("RIFF"u8);
        file.Write(Header - 8 + data.Length);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)2);
        file.Write(SoundRecorder.Rate);
        file.Write(SoundRecorder.Rate * Frame);
        file.Write((short)Frame);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(data.Length);
        file.Write(data);
    }
}
