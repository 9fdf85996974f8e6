namespace Quarnby.Engine;

/// <summary>
/// Turns the sum down before a peak comes, so that it never passes the ceiling. To see the peak in time it holds the sound
/// back by two short blocks, 2.7 ms.
/// </summary>
internal sealed class Limiter(float ceiling)
{
    private const int Frames = 64;
    private const float Release = 0.012f;

    private float[] _playing = new float[2 * Frames],
        _next = new float[2 * Frames],
        _filling = new float[2 * Frames];
    private int _filled;
    private float _gain = 1,
        _nextAllows = 1;
    private float _from = 1,
        _ramp;

    public void Apply(Span<float> stereo)
    {
        for (var i = 0; i < stereo.Length; i++)
        {
            _filling[_filled] = stereo[i];
            stereo[i] = _playing[_filled] * (_from + (_ramp * (_filled >> 1)));
            if (++_filled == _filling.Length)
                Turn();
        }
    }

    private void Turn()
    {
        var peak = 0f;
        foreach (var sample in _filling)
            peak = Math.Max(peak, Math.Abs(sample));
        var allows = peak > ceiling ? ceiling / peak : 1;
        // The block that plays now must end low enough for itself and for the one behind it.
        var goal = Math.Min(Math.Min(_nextAllows, allows), _gain + ((1 - _gain) * Release));
        (_playing, _next, _filling) = (_next, _filling, _playing);
        _from = _gain;
        _ramp = (goal - _gain) / Frames;
        _filled = 0;
        _gain = goal;
        _nextAllows = allows;
    }

    public void Reset()
    {
        Array.Clear(_playing);
        Array.Clear(_next);
        _filled = 0;
        _gain = 1;
        _nextAllows = 1;
        _from = 1;
        _ramp = 0;
    }
}
