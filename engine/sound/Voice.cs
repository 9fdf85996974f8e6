namespace Quarnby.Engine;

/// <summary>One sound that is playing. Voices are used again and again, so that playing makes no garbage.</summary>
internal sealed class Voice
{
    // What the game knows. It keeps time by its own clock, with or without a sound card.
    public SoundClip Clip = null!;
    public SoundSource? Source;
    public bool IsOneShot,
        IsPaused;
    public int Take;
    public float Volume,
        Pitch;
    public double Position;
    public Vector3 Place;

    /// <summary>From the listener in the last frame, and how fast it gets less.</summary>
    public float Distance,
        Approach;

    // What the mixer is told, under its lock.
    public short[]? Samples;
    public int Channels;
    public bool IsMixed,
        IsHeld,
        IsEnding,
        IsDone,
        Repeats;
    public float Left,
        Right,
        Step,
        LowPass,
        HighPass,
        Resonance,
        Distortion;

    // The mixer's own.
    public double Cursor;
    public float LeftNow,
        RightNow,
        StepNow;
    public StateFilter LowLeft,
        LowRight,
        HighLeft,
        HighRight;
}
