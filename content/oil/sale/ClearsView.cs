namespace Quarnby.Content;

/// <summary>
/// While it is seen, neither the vehicle's instruments nor the buttons of a pedestrian are: they would cover the truck whose load is
/// looked at, or stick out behind the panel.
/// </summary>
public sealed class ClearsView : Component
{
    private static readonly string[] Covering = ["Instruments", "Interaction", "EnterCarButton"];

    protected override void Activated()
    {
        foreach (var name in Covering)
            FtueHudHide.Hide(Scenes.FindNamed(name, evenInactive: true)?.GetOrAdd<AlphaGroup>(), FtueHudHide.OwnerSale, 0);
    }

    protected override void Deactivated()
    {
        foreach (var name in Covering)
            FtueHudHide.Release(Scenes.FindNamed(name, evenInactive: true)?.Get<AlphaGroup>(), FtueHudHide.OwnerSale, 0);
    }
}
