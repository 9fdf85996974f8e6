namespace Quarnby.Engine;

/// <summary>How a sound fades with distance: evenly, or like in the open, quickly at first and slowly later. Both end in silence.</summary>
public enum RollOff
{
    Logarithmic,
    Linear,
}
