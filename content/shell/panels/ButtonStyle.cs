namespace Quarnby.Content;

public enum ButtonStyle : byte
{
    Neutral,

    /// <summary>What the player should press next: at most one in a group.</summary>
    Accent,

    /// <summary>Takes something away for good.</summary>
    Danger,

    /// <summary>On paper: a price in the store's money, or free.</summary>
    Go,

    /// <summary>On paper: a price in ingots, or for a video.</summary>
    Gold,

    /// <summary>Over the world.</summary>
    Glass,
}
