namespace Quarnby.Content;

/// <summary>Brings a part of the HUD to the column at the left edge.</summary>
public sealed class DocksAtLeft : Component
{
    public Rectangle? Item;
    public int Order;

    protected override void Started() => HudLeftDock.Instance?.Attach(Item, Order);
}
