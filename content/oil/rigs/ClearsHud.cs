namespace Quarnby.Content;

/// <summary>Lets the rig's tablet cover the HUD, whose rims would look out around it. Must be added before the panel.</summary>
public sealed class ClearsHud : Component
{
    public static readonly string[] Covered = ["Minimap", "LevelChip", "ResourceStrip", "ButtonRow", "LeftDock", "Balances", "Objective"];

    protected override void Created() =>
        Get<OilRigPanelUI>()!.hudRootsToDisable = [.. Covered.Select(static name => Scenes.FindNamed(name)).OfType<Node>()];
}
