namespace Quarnby;

/// <summary>What using an item does.</summary>
public abstract class ItemUseEffect
{
    /// <summary>For the player: why it last refused.</summary>
    public virtual string? LastDeclineMessage => null;

    /// <summary>False refuses the use, and the item is kept.</summary>
    public abstract bool Apply(ItemData? item);

    /// <summary>Asked before an animated use begins.</summary>
    public virtual bool CanApply(ItemData? item) => true;
}
