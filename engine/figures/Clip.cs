namespace Quarnby.Engine;

/// <summary>A movement: a curve for each number of the channels that it drives, and the events on its way.</summary>
public sealed class Clip
{
    private readonly ClipTrack[] _tracks;

    public string Name { get; }
    public float Length { get; }
    public bool Loops { get; }

    /// <summary>Metres a second at which the feet don't slide; 0 for a movement on the spot.</summary>
    public float Speed { get; }

    /// <summary>In the order of time.</summary>
    internal ClipEvent[] Events { get; }

    /// <summary>The channels that it drives, as a mask of its layout.</summary>
    internal ulong Channels { get; }

    internal Clip(string name, float length, bool loops, float speed, ClipEvent[] events, ClipTrack[] tracks)
    {
        Name = name;
        Length = length;
        Loops = loops;
        Speed = speed;
        Events = [.. events.OrderBy(e => e.Time)];
        _tracks = tracks;
        foreach (var track in tracks)
            Channels |= 1ul << track.Channel.Number;
    }

    /// <summary>The same movement under another name.</summary>
    public Clip As(string name) => new(name, Length, Loops, Speed, Events, _tracks);

    /// <summary>Writes its own channels into the pose and leaves the others.</summary>
    public void Sample(float time, Span<float> pose)
    {
        time = Loops ? time - (MathF.Floor(time / Length) * Length) : Math.Clamp(time, 0, Length);
        foreach (var track in _tracks)
            track.Sample(time, pose);
    }

    public override string ToString() => Name;
}
