namespace Quarnby;

/// <summary>The row of buttons that an action uses.</summary>
public enum InteractionSlot
{
    /// <summary>The lower row: what stands in the world.</summary>
    Building = 0,

    /// <summary>The upper row: what is carried or picked up.</summary>
    Item = 1,
}
