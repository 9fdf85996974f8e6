namespace Quarnby.Engine;

/// <summary>
/// A sound that can be played, in one or several takes; each play picks one, never the last one again. Its length is known
/// at once, while the samples may still be on their way.
/// </summary>
public sealed class SoundClip
{
    private readonly Func<short[][]>? _render;
    private volatile short[][]? _takes;
    private int _isAsked;
    private int _lastTake = -1;

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }
    internal int Channels { get; private init; } = 1;

    /// <summary>The bus of sources that name none; null for the one that fits their place.</summary>
    public SoundBus? Bus { get; init; }

    /// <summary>Metres up to which it is full, and from which on there is silence, where the player of the sound doesn't say it.</summary>
    public (float Full, float Silent) Reach { get; init; } = (2, 30);

    /// <summary>Share by which the pitch of world sounds differs from play to play.</summary>
    internal float PitchSpread { get; init; }

    /// <summary>Decibels by which a play may be softer.</summary>
    internal float LevelSpread { get; init; }

    /// <summary>A reward: ambience, vehicles and music step back while it sounds.</summary>
    public bool Ducks { get; init; }

    internal int TakeCount { get; private init; } = 1;

    internal short[][]? Takes => _takes;

    /// <summary>A finished recording of 48000 samples a second; stereo samples alternate.</summary>
    public SoundClip(string name, short[] samples, int channels = 1)
    {
        Name = name;
        Channels = channels;
        Length = samples.Length / (float)(channels * Mixer.Rate);
        _takes = [samples];
    }

    /// <summary>A sound that is made when it is first needed and somebody can hear it.</summary>
    internal SoundClip(string name, float length, int channels, int takes, Func<short[][]> render)
    {
        Name = name;
        Length = length;
        Channels = channels;
        TakeCount = takes;
        _render = render;
    }

    /// <summary>The samples of a take; makes them now if need be.</summary>
    public ReadOnlySpan<short> SamplesOf(int take = 0)
    {
        Render();
        return _takes is { } takes ? takes[take] : default;
    }

    /// <summary>Has the samples made ahead of their first play, if anybody can hear them.</summary>
    public void Prefetch()
    {
        if (SoundOutput.IsOpen && !GameLoop.IsSteppedByHand)
            Ask();
    }

    /// <summary>Frees samples that can be made again. What is playing plays on.</summary>
    public void Drop()
    {
        if (_render is not null && _takes is not null)
            (_takes, _isAsked) = (null, 0);
    }

    internal int PickTake()
    {
        if (TakeCount < 2)
            return 0;
        var take = Chance.Range(0, _lastTake < 0 ? TakeCount : TakeCount - 1);
        if (_lastTake >= 0 && take >= _lastTake)
            take++;
        return _lastTake = take;
    }

    /// <summary>Has the samples made beside the game, once.</summary>
    internal void Ask()
    {
        if (_takes is null && Interlocked.Exchange(ref _isAsked, 1) == 0)
            Task.Run(Render);
    }

    internal void Render()
    {
        if (_render is null)
            return;
        lock (_render)
        {
            if (_takes is not null)
                return;
            try
            {
                _takes = _render();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, Name);
            }
        }
    }

    internal void Take(short[][] takes) => _takes = takes;

    public override string ToString() => Name;
}
