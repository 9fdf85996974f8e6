using System.Runtime.CompilerServices;

namespace Quarnby.Engine;

/// <summary>Adds up the voices to one stereo stream. Runs on the output's thread; the game speaks to it under <see cref="Gate"/>.</summary>
internal static class Mixer
{
    public const int Rate = 48000;
    private const int Block = 256;

    /// <summary>Share of the way that levels and speeds go towards their goal in one block: about 15 ms, too slow to click.</summary>
    private const float Approach = 0.3f;

    public static readonly Lock Gate = new();

    private static readonly List<Voice> Sounding = [];
    private static readonly List<SoundStream> Streams = [];
    private static readonly float[] Left = new float[Block],
        Right = new float[Block];
    private static readonly Limiter Limiter = new(Decibels.ToGain(-1));

    /// <summary>Somebody's voice arrives from near by.</summary>
    public static bool IsSpokenTo { get; private set; }

    public static void Add(Voice voice)
    {
        (voice.IsMixed, voice.IsDone) = (true, false);
        voice.StepNow = voice.Step;
        // A sound that joins in later comes up softly instead of with a click.
        (voice.LeftNow, voice.RightNow) = voice.Cursor > 0 ? (0, 0) : (voice.Left, voice.Right);
        voice.LowLeft = voice.LowRight = voice.HighLeft = voice.HighRight = default;
        Sounding.Add(voice);
    }

    /// <summary>It stays until it runs dry.</summary>
    public static void Add(SoundStream stream) => Streams.Add(stream);

    /// <summary>Fills the buffer with the next samples, left and right in turn.</summary>
    public static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Gate)
        {
            for (var start = 0; start < stereo.Length; start += 2 * Block)
            {
                var block = stereo[start..Math.Min(start + (2 * Block), stereo.Length)];
                for (var i = Sounding.Count - 1; i >= 0; i--)
                {
                    if (!Play(Sounding[i], block))
                        continue;
                    Sounding[i].IsDone = true;
                    Sounding[i] = Sounding[^1];
                    Sounding.RemoveAt(Sounding.Count - 1);
                }
            }
            for (var i = Streams.Count - 1; i >= 0; i--)
                if (!Streams[i].AddTo(stereo))
                    Streams.RemoveAt(i);
            IsSpokenTo = Streams.Exists(static stream => stream.IsHeardWell);
            Limiter.Apply(stereo);
        }
    }

    public static void Clear()
    {
        lock (Gate)
        {
            foreach (var voice in Sounding)
                (voice.IsMixed, voice.IsDone) = (false, true);
            Sounding.Clear();
            foreach (var stream in Streams)
                stream.Leave();
            Streams.Clear();
            IsSpokenTo = false;
            Limiter.Reset();
        }
    }

    /// <summary>On a smooth curve through four samples, this share of the way from the second to the third.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Between(float p, float q, float r, float s, float share)
    {
        var curve =
            (((((1.5f * (q - r)) + (0.5f * (s - p))) * share) + (p - (2.5f * q) + (2 * r) - (0.5f * s))) * share) + (0.5f * (r - p));
        return (curve * share) + q;
    }

    /// <summary>Adds one voice to the block; true when it has come to its end.</summary>
    private static bool Play(Voice voice, Span<float> block)
    {
        var silent = voice.IsEnding || voice.IsHeld;
        var (left, right) = silent ? (0, 0) : (voice.Left, voice.Right);
        if (silent && voice.LeftNow + voice.RightNow < 1e-4f)
            return voice.IsEnding;

        var frames = block.Length / 2;
        var (fromLeft, fromRight, fromStep) = (voice.LeftNow, voice.RightNow, voice.StepNow);
        voice.LeftNow += (left - fromLeft) * (silent ? 0.6f : Approach);
        voice.RightNow += (right - fromRight) * (silent ? 0.6f : Approach);
        voice.StepNow += (voice.Step - fromStep) * Approach;
        var start = voice.Cursor;
        var bend = (voice.StepNow - fromStep) / frames;
        voice.Cursor += (fromStep + (bend * (frames - 1) / 2)) * (double)frames;
        if (fromLeft + fromRight + voice.LeftNow + voice.RightNow >= 1e-5f)
        {
            var first = Fetch(voice, 0, start, fromStep, bend, Left.AsSpan(0, frames));
            Distort(first, voice.Distortion);
            voice.LowLeft.Run(first, FilterKind.LowPass, voice.LowPass, voice.Resonance);
            voice.HighLeft.Run(first, FilterKind.HighPass, voice.HighPass, voice.Resonance);
            var second = first;
            if (voice.Channels == 2)
            {
                second = Fetch(voice, 1, start, fromStep, bend, Right.AsSpan(0, frames));
                Distort(second, voice.Distortion);
                voice.LowRight.Run(second, FilterKind.LowPass, voice.LowPass, voice.Resonance);
                voice.HighRight.Run(second, FilterKind.HighPass, voice.HighPass, voice.Resonance);
            }
            Add(block, first, second, (fromLeft, fromRight), ((voice.LeftNow - fromLeft) / frames, (voice.RightNow - fromRight) / frames));
        }
        return HasEnded(voice);
    }

    private static void Add(
        Span<float> block,
        ReadOnlySpan<float> left,
        ReadOnlySpan<float> right,
        (float Left, float Right) gain,
        (float Left, float Right) ramp
    )
    {
        for (var i = 0; i < left.Length; i++)
        {
            block[2 * i] += left[i] * (gain.Left += ramp.Left);
            block[(2 * i) + 1] += right[i] * (gain.Right += ramp.Right);
        }
    }

    /// <summary>Rounds off the peaks, and keeps the level of the rest.</summary>
    private static void Distort(Span<float> samples, float amount)
    {
        if (amount <= 0)
            return;
        var bend = amount * 8;
        foreach (ref var sample in samples)
            sample *= (1 + amount) / (1 + (bend * MathF.Abs(sample)));
    }

    private static bool HasEnded(Voice voice)
    {
        var length = voice.Samples!.Length / voice.Channels;
        if (voice.Cursor < length)
            return false;
        if (!voice.Repeats)
            return true;
        voice.Cursor %= length;
        return false;
    }

    /// <summary>Reads on from the cursor at a speed that moves evenly, on smooth curves between the samples.</summary>
    private static Span<float> Fetch(Voice voice, int channel, double cursor, float step, float bend, Span<float> into)
    {
        var (samples, channels) = (voice.Samples!, voice.Channels);
        var length = samples.Length / channels;
        for (var i = 0; i < into.Length; i++)
        {
            var at = (int)cursor;
            var share = (float)(cursor - at);
            float p,
                q,
                r,
                s;
            if (at >= 1 && at + 2 < length)
            {
                var first = ((at - 1) * channels) + channel;
                p = samples[first];
                q = samples[first + channels];
                r = samples[first + (2 * channels)];
                s = samples[first + (3 * channels)];
            }
            else
            {
                p = Edge(voice, at - 1, length, channel);
                q = Edge(voice, at, length, channel);
                r = Edge(voice, at + 1, length, channel);
                s = Edge(voice, at + 2, length, channel);
            }
            into[i] = Between(p, q, r, s, share) * (1 / 32768f);
            cursor += step;
            step += bend;
        }
        return into;
    }

    /// <summary>A loop goes on at its beginning; around anything else there is silence.</summary>
    private static float Edge(Voice voice, int at, int length, int channel)
    {
        if (voice.Repeats)
            at = (at + length) % length;
        return at < 0 || at >= length ? 0 : voice.Samples![(at * voice.Channels) + channel];
    }
}
