namespace Quarnby.Engine;

/// <summary>One movement of a layer.</summary>
public sealed class AnimatorState
{
    public string Name { get; }
    public Clip? Clip { get; }

    /// <summary>The soles follow the ground. Off for what happens in the air, on a seat or in bed.</summary>
    public bool StandsOnGround { get; set; } = true;

    /// <summary>For loops without a beginning, such as waiting: people who do the same then don't march in step.</summary>
    public bool StartsAnywhere { get; set; }

    /// <summary>Seconds into the clip at which the state begins.</summary>
    public float StartAt { get; set; }

    /// <summary>Factor on top of what the state's parameter says.</summary>
    public float Speed { get; set; } = 1;

    internal int Number { get; }
    internal int SpeedParameter { get; }

    internal AnimatorState(string name, int number, Clip? clip, int speedParameter)
    {
        Name = name;
        Number = number;
        Clip = clip;
        SpeedParameter = speedParameter;
    }

    public override string ToString() => Name;
}
