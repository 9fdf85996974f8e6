namespace Quarnby;

/// <summary>The HUD shows no way to the containers: the player goes to the port for them.</summary>
public sealed class LootHudButton : Component
{
    protected override void Created() => Node.IsActive = false;
}
