namespace Quarnby.Engine;

/// <summary>
/// The curves of one channel, ready as polynomials. They run through their keys without ever overshooting, so that what a
/// key holds still, such as a planted foot, stays still.
/// </summary>
internal sealed class ClipTrack
{
    private readonly float[] _starts;
    private readonly float[] _lengths;
    private readonly float[] _terms;
    private readonly float _clipLength;
    private readonly bool _loops;

    public PoseChannel Channel { get; }

    /// <param name="keys">Each one the time, then the channel's numbers.</param>
    public ClipTrack(PoseChannel channel, float[][] keys, float clipLength, bool loops)
    {
        (Channel, _clipLength, _loops) = (channel, clipLength, loops);
        foreach (var key in keys)
            if (key.Length != channel.Size + 1)
                throw new FormatException($"A key of {key.Length - 1} numbers stands where {channel.Size} belong.");
        // Before the first and after the last key a movement that doesn't loop stands still.
        var count = loops ? keys.Length : Math.Max(1, keys.Length - 1);
        _starts = new float[count];
        _lengths = new float[count];
        _terms = new float[count * channel.Size * 4];
        for (var i = 0; i < count; i++)
            FillSegment(i, keys, clipLength, loops);
    }

    private void FillSegment(int segment, float[][] keys, float clipLength, bool loops)
    {
        // The keys around the segment, at their times on an endless line; a turn takes the sign nearer to the one before.
        var values = new float[4][];
        Span<float> times = stackalloc float[4],
            signs = [1, 1, 1, 1];
        for (var i = 0; i < 4; i++)
        {
            var at = segment - 1 + i;
            var lap = loops ? (int)MathF.Floor((float)at / keys.Length) : 0;
            values[i] = keys[loops ? at - (lap * keys.Length) : Math.Clamp(at, 0, keys.Length - 1)];
            times[i] = values[i][0] + (lap * clipLength);
            if (Channel.IsTurn && i > 0)
                signs[i] = signs[i - 1] * SignToward(values[i - 1], values[i]);
        }
        float before = times[1] - times[0],
            length = times[2] - times[1],
            after = times[3] - times[2];
        (_starts[segment], _lengths[segment]) = (times[1], length);
        for (var number = 0; number < Channel.Size; number++)
        {
            var start = values[1][number + 1] * signs[1];
            var rise = (values[2][number + 1] * signs[2]) - start;
            var slopeIn = Slope(before, start - (values[0][number + 1] * signs[0]), length, rise);
            var slopeOut = Slope(length, rise, after, (values[3][number + 1] * signs[3]) - start - rise);
            var terms = _terms.AsSpan(((segment * Channel.Size) + number) * 4, 4);
            terms[0] = start;
            if (length <= 0)
                continue;
            terms[1] = slopeIn;
            terms[2] = ((3 * rise / length) - (2 * slopeIn) - slopeOut) / length;
            terms[3] = (slopeIn + slopeOut - (2 * rise / length)) / (length * length);
        }
    }

    private static float SignToward(float[] a, float[] b) => (a[1] * b[1]) + (a[2] * b[2]) + (a[3] * b[3]) + (a[4] * b[4]) < 0 ? -1 : 1;

    /// <summary>Of the curve at a key, from the steps in time and value before and after it; level at a turning point.</summary>
    private static float Slope(float stepBefore, float riseBefore, float stepAfter, float riseAfter)
    {
        if (stepBefore <= 0 || stepAfter <= 0 || riseBefore * riseAfter <= 0)
            return 0;
        float before = riseBefore / stepBefore,
            after = riseAfter / stepAfter;
        return 3 * (stepBefore + stepAfter) / ((((2 * stepAfter) + stepBefore) / before) + ((stepBefore + (2 * stepAfter)) / after));
    }

    public void Sample(float time, Span<float> pose)
    {
        var segment = _starts.Length - 1;
        while (segment > 0 && _starts[segment] > time)
            segment--;
        var t = time - _starts[segment];
        if (t < 0 && _loops)
        {
            segment = _starts.Length - 1;
            t = time + _clipLength - _starts[segment];
        }
        t = Math.Clamp(t, 0, _lengths[segment]);
        var size = Channel.Size;
        var terms = _terms.AsSpan(segment * size * 4, size * 4);
        var to = pose.Slice(Channel.Start, size);
        for (var i = 0; i < size; i++)
        {
            var place = i * 4;
            to[i] = terms[place] + (t * (terms[place + 1] + (t * (terms[place + 2] + (t * terms[place + 3])))));
        }
        if (Channel.IsTurn)
            Vector4.Normalize(new Vector4(to)).CopyTo(to);
    }
}
