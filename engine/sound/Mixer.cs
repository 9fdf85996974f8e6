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
    private static readonly Limiter Limiter = new(Decibels.ToGain(-1));

    public static void Add(Voice voice)
    {
        voice.StepNow = voice.Step;
        // A sound that joins in later comes up softly instead of with a click.
        (voice.LeftNow, voice.RightNow) = voice.Cursor > 0 ? (0, 0) : (voice.Left, voice.Right);
        voice.LowLeft = voice.LowRight = voice.HighLeft = voice.HighRight = default;
        Sounding.Add(voice);
    }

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
                    if (!Play(Sounding[i], block)) continue;
                    Sounding[i].IsDone = true;
                    Sounding[i] = Sounding[^1];
                    Sounding.RemoveAt(Sounding.Count - 1);
                }
            }
            Limiter.Apply(stereo);
        }
    }

    public static void Clear()
    {
        lock (Gate)
        {
            foreach (var voice in Sounding) voice.IsDone = true;
            Sounding.Clear();
            Limiter.Reset();
        }
    }

    /// <summary>Adds one voice to the block; true when it has come to its end.</summary>
    private static bool Play(Voice voice, Span<float> block)
    {
        var silent = voice.IsEnding || voice.IsHeld;
        var (left, right) = silent ? (0, 0) : (voice.Left, voice.Right);
        if (silent && voice.LeftNow + voice.RightNow < 1e-4f) return voice.IsEnding;

        var (fromLeft, fromRight, fromStep) = (voice.LeftNow, voice.RightNow, voice.StepNow);
        voice.LeftNow += (left - fromLeft) * (silent ? 0.6f : Approach);
        voice.RightNow += (right - fromRight) * (silent ? 0.6f : Approach);
        voice.StepNow += (voice.Step - fromStep) * Approach;
        var frames = block.Length / 2;
        var length = voice.Samples!.Length / voice.Channels;
        if (fromLeft + fromRight + voice.LeftNow + voice.RightNow < 1e-5f)
        {
            voice.Cursor += frames * (double)voice.StepNow;
            return HasEnded(voice, length);
        }
        var (rampLeft, rampRight, rampStep) = ((voice.LeftNow - fromLeft) / frames, (voice.RightNow - fromRight) / frames, (voice.StepNow - fromStep) / frames);
        var low = voice.LowPass > 0 ? new FilterShape(voice.LowPass, voice.Resonance) : default;
        var high = voice.HighPass > 0 ? new FilterShape(voice.HighPass, voice.Resonance) : default;
        for (var i = 0; i < frames; i++)
        {
            var at = (int)voice.Cursor;
            if (at >= length)
            {
                if (!voice.Repeats) return true;
                voice.Cursor %= length;
                at = (int)voice.Cursor;
            }
            var share = (float)(voice.Cursor - at);
            var a = Read(voice, at, share, length, 0);
            var b = voice.Channels == 2 ? Read(voice, at, share, length, 1) : a;
            if (voice.LowPass > 0)
            {
                a = low.LowPass(a, ref voice.LowLeft);
                b = voice.Channels == 2 ? low.LowPass(b, ref voice.LowRight) : a;
            }
            if (voice.HighPass > 0)
            {
                a = high.HighPass(a, ref voice.HighLeft);
                b = voice.Channels == 2 ? high.HighPass(b, ref voice.HighRight) : a;
            }
            block[2 * i] += a * (fromLeft += rampLeft);
            block[(2 * i) + 1] += b * (fromRight += rampRight);
            voice.Cursor += fromStep += rampStep;
        }
        return false;
    }

    private static bool HasEnded(Voice voice, int length)
    {
        if (voice.Cursor < length) return false;
        if (!voice.Repeats) return true;
        voice.Cursor %= length;
        return false;
    }

    /// <summary>The sample between two, on a smooth curve through four.</summary>
    private static float Read(Voice voice, int at, float share, int length, int channel)
    {
        var samples = voice.Samples!;
        float p, q, r, s;
        if (at >= 1 && at + 2 < length)
        {
            var i = ((at - 1) * voice.Channels) + channel;
            (p, q, r, s) = (samples[i], samples[i += voice.Channels], samples[i += voice.Channels], samples[i + voice.Channels]);
        }
        else
        {
            (p, q) = (Edge(voice, at - 1, length, channel), Edge(voice, at, length, channel));
            (r, s) = (Edge(voice, at + 1, length, channel), Edge(voice, at + 2, length, channel));
        }
        var curve = (((((1.5f * (q - r)) + (0.5f * (s - p))) * share) + (p - (2.5f * q) + (2 * r) - (0.5f * s))) * share) + (0.5f * (r - p));
        return ((curve * share) + q) * (1 / 32768f);
    }

    private static float Edge(Voice voice, int at, int length, int channel)
    {
        if (voice.Repeats) at = (at + length) % length;
        return at < 0 || at >= length ? 0 : voice.Samples![(at * voice.Channels) + channel];
    }

    /// <summary>The numbers of a state-variable filter, which stays stable while its cut-off moves.</summary>
    private readonly struct FilterShape
    {
        private readonly float _damping, _a1, _a2, _a3;

        public FilterShape(float cutOff, float resonance)
        {
            var g = MathF.Tan(MathF.PI * Math.Clamp(cutOff, 10, Rate * 0.45f) / Rate);
            _damping = 1 / (0.7071f * Math.Clamp(resonance, 0.1f, 10));
            _a1 = 1 / (1 + (g * (g + _damping)));
            _a2 = g * _a1;
            _a3 = g * _a2;
        }

        public float LowPass(float sample, ref Voice.Filter state) => Step(sample, ref state).Low;

        public float HighPass(float sample, ref Voice.Filter state)
        {
            var (band, low) = Step(sample, ref state);
            return sample - (_damping * band) - low;
        }

        private (float Band, float Low) Step(float sample, ref Voice.Filter state)
        {
            var rest = sample - state.B;
            var band = (_a1 * state.A) + (_a2 * rest);
            var low = state.B + (_a2 * state.A) + (_a3 * rest);
            state.A = (2 * band) - state.A;
            state.B = (2 * low) - state.B;
            return (band, low);
        }
    }
}
