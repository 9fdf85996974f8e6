namespace Quarnby.Engine;

/// <summary>A written piece with a beginning and an end.</summary>
internal sealed class SongRecipe
{
    /// <summary>Seconds in which the last chord dies away.</summary>
    private const float Tail = 2.5f;

    public float Bpm { get; init; }
    public int BeatsInBar { get; init; } = 4;

    /// <summary>Where in a beat its second half begins: 0.5 straight, 0.67 in triplets.</summary>
    public float Swing { get; init; } = 0.5f;
    public float Lufs { get; init; } = -20;
    public required string Room { get; init; }
    public required Dictionary<string, SongPart> Parts { get; init; }

    /// <summary>The parts in their order, each with those who play it: "A fiddle strum upright".</summary>
    public required string[] Form { get; init; }

    public float Length => (Form.Sum(turn => Parts[turn.Split(' ')[0]].Bars) * BeatsInBar * 60 / Bpm) + Tail;

    public float SecondsAt(float beat)
    {
        var (whole, share) = (MathF.Floor(beat), beat % 1);
        return (whole + (share < 0.5f ? share * 2 * Swing : Swing + ((share - 0.5f) * 2 * (1 - Swing)))) * 60 / Bpm;
    }
}
