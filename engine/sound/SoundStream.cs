namespace Quarnby.Engine;

/// <summary>
/// A mono sound that is played while it arrives. It waits a little before it begins, so that uneven arrival leaves no gaps, and hastens
/// while more than that is waiting. Any thread may write to it.
/// </summary>
internal sealed class SoundStream(int rate)
{
    private const float DelaySeconds = 0.12f,
        LongestDelaySeconds = 0.4f;

    /// <summary>So much faster, which nobody hears from a voice.</summary>
    private const float Haste = 0.04f;
    private const int HastePeriod = Mixer.Rate;

    /// <summary>Share of the way that the levels go towards their goal with each sample: about 60 ms, for places are told seldom.</summary>
    private const float Approach = 1 / (0.06f * Mixer.Rate);

    private const float HeardWell = 0.2f;

    private readonly Queue<short> _waiting = new();
    private Vector2 _level,
        _levelNow;
    private Vector4 _around;
    private float _share;
    private int _framesToWait;

    /// <summary>Samples, at the least moment of this period: so many always waited, and needn't.</summary>
    private int _fewestWaiting = int.MaxValue,
        _framesOfPeriod;
    private float _haste;
    private bool _isSounding,
        _isClosed;

    /// <summary>For the mixer, under its lock.</summary>
    public bool IsHeardWell => MathF.Max(_levelNow.X, _levelNow.Y) > HeardWell;

    /// <summary>How loud it is in the left and the right ear.</summary>
    public void SetLevel(Vector2 level)
    {
        lock (Mixer.Gate)
            _level = level;
    }

    public void Write(ReadOnlySpan<short> samples)
    {
        lock (Mixer.Gate)
        {
            if (_isClosed || !SoundOutput.IsOpen)
                return;
            foreach (var sample in samples)
                _waiting.Enqueue(sample);
            // With less left, it would run dry at once on a computer whose frames are uneven.
            while (_waiting.Count > LongestDelaySeconds * rate)
                _waiting.Dequeue();
            if (_isSounding)
                return;
            _isSounding = true;
            _framesToWait = (int)(DelaySeconds * Mixer.Rate);
            _levelNow = _level;
            Mixer.Add(this);
        }
    }

    /// <summary>For good.</summary>
    public void Close()
    {
        lock (Mixer.Gate)
        {
            _isClosed = true;
            _waiting.Clear();
        }
    }

    /// <summary>For the mixer, under its lock: nobody hears what was still to come.</summary>
    public void Leave()
    {
        _isSounding = false;
        _waiting.Clear();
    }

    /// <summary>For the mixer, under its lock; false when the stream has run dry and leaves it.</summary>
    public bool AddTo(Span<float> stereo)
    {
        var waited = Math.Min(_framesToWait, stereo.Length / 2);
        _framesToWait -= waited;
        for (var i = 2 * waited; i < stereo.Length; i += 2)
        {
            for (_share += (1 + _haste) * rate / Mixer.Rate; _share >= 1; _share--)
                _around = new(_around.Y, _around.Z, _around.W, _waiting.TryDequeue(out var next) ? next / 32768f : 0);
            _levelNow += (_level - _levelNow) * Approach;
            var heard = _levelNow * Mixer.Between(_around.X, _around.Y, _around.Z, _around.W, _share);
            stereo[i] += heard.X;
            stereo[i + 1] += heard.Y;
        }
        ChooseHaste(stereo.Length / 2);
        return _isSounding = _waiting.Count > 0 || _around != Vector4.Zero;
    }

    private void ChooseHaste(int frames)
    {
        _fewestWaiting = Math.Min(_fewestWaiting, _waiting.Count);
        _framesOfPeriod += frames;
        if (_framesOfPeriod < HastePeriod)
            return;
        _haste = _fewestWaiting > DelaySeconds * rate ? Haste : 0;
        (_fewestWaiting, _framesOfPeriod) = (int.MaxValue, 0);
    }
}
