namespace Quarnby;

/// <summary>Other players are told the numbers.</summary>
public enum ItemUseAnimation
{
    /// <summary>The use is complete at once.</summary>
    None = 0,
    Drink = 1,
    Smoke = 2,
}
