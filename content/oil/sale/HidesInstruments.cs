namespace Quarnby.Content;

/// <summary>While it is seen, the vehicle's instruments aren't: they would cover the truck whose load is looked at.</summary>
public sealed class HidesInstruments : Component
{
    protected override void Activated() => Show(false);

    protected override void Deactivated() => Show(true);

    private static void Show(bool isShown) =>
        Scenes.FindNamed("Instruments", evenInactive: true)?.GetOrAdd<AlphaGroup>().Alpha = isShown ? 1 : 0;
}
