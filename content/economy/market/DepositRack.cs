/*
 * Shows the deposit as barrels: after each change of state the number of active nodes is matched
 * to it, and nodes once added are kept for reuse.
 */
namespace Quarnby.Content;

/// <summary>The barrels in the trader's rack: one for each that the player has on deposit.</summary>
public sealed class DepositRack : Component
{
    private const int Places = TraderModels.RackColumns * TraderModels.RackShelves;

    private static readonly Prop Barrel = new(BarrelModel.Model) { Layer = "PropsSmall" };

    private readonly List<Node> _barrels = [];

    protected override void Started()
    {
        Listen(ResourceTraderManager.Instance?.OnStateChanged, Show);
        Show();
    }

    private void Show()
    {
        // No manager counts as 0, and deposits beyond Places add no barrel.
        var count = Math.Min(ResourceTraderManager.Instance?.DepositedBarrels ?? 0, Places);
        while (_barrels.Count < count)
            _barrels.Add(Barrel.PutOn(Node, TraderModels.RackPlace(_barrels.Count), _barrels.Count * 47));
        // A smaller deposit hides the last barrels, not the first.
        foreach (var (place, barrel) in _barrels.Index())
            barrel.IsActive = place < count;
    }
}
