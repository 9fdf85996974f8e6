namespace Quarnby.Engine;

/// <summary>How much of a figure its picture shows.</summary>
public enum Framing
{
    Whole,

    /// <summary>From the hips up.</summary>
    Half,

    /// <summary>With the shoulders.</summary>
    Head,
}
