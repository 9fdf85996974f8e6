namespace Quarnby.Engine;

/// <summary>Holds a virtual camera behind the shoulder of what it follows, and in front of walls.</summary>
[Authored]
public sealed class FollowBody
{
    /// <summary>From the followed point to the shoulder, turned with it about the vertical axis only.</summary>
    public Vector3 Shoulder { get; set; } = new(0.5f, 0, 0);

    /// <summary>How far the hand is above the shoulder; it keeps the view free when one looks down.</summary>
    public float Arm { get; set; } = 0.4f;

    /// <summary>
    /// How much higher the hand goes where something close behind pushes the view against the target, which would fill the picture else.
    /// </summary>
    public float Lift { get; set; }

    /// <summary>0 over the left shoulder, 1 over the right, 0.5 behind the neck.</summary>
    internal float Side { get; set; } = 1;

    public float Distance { get; set; } = 4;

    /// <summary>Seconds to catch up with the followed point: across, up, along.</summary>
    public Vector3 Damping { get; set; } = new(0.1f, 0.25f, 0.3f);

    /// <summary>Layers that it doesn't enter.</summary>
    public int Obstacles { get; set; } = 1;

    /// <summary>Layers of triggers that fill what is open on one side only: it doesn't enter them from outside.</summary>
    public int Hollows { get; set; }

    /// <summary>Room that it needs around itself.</summary>
    public float Radius { get; set; } = 0.2f;
}
