namespace Quarnby;

/// <summary>The axe and the pickaxe in the player's hand.</summary>
[Pending]
public sealed class PlayerChopTool : Component
{
    /// <summary>Hides the tools and takes them off a skeleton that is about to go.</summary>
    public void DetachTools() { }

    public void ReattachTools() { }
}
