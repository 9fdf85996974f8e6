namespace Quarnby.Content;

/// <summary>Where someone is to be found, and what they do there. Who has another end walks to and fro.</summary>
public sealed record Haunt(PersonLook Look, Pastime Pastime, Vector3 Place, float Heading)
{
    public Vector3? OtherEnd { get; init; }

    /// <summary>For someone who is there only at times.</summary>
    public Func<bool>? IsThere { get; init; }

    /// <summary>For someone with a window of their own: they wave to the player who comes, and talk while this holds.</summary>
    public Func<bool>? Serves { get; init; }

    /// <summary>Stands on the ground at their right hand: a staff, a cue.</summary>
    public Model? Holds { get; init; }

    /// <summary>On a level floor at the height of their place, not on the land.</summary>
    public bool IsIndoors { get; init; }

    /// <summary>Gone home between late evening and early morning.</summary>
    public bool SleepsAtNight { get; init; }
}
