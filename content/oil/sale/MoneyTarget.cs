namespace Quarnby.Content;

/// <summary>Lets the coins of a sale fly to the money counter, which another part of the screen has.</summary>
public sealed class MoneyTarget : Component
{
    protected override void Started() =>
        Get<SellEffectsController>()!.moneyTargetUI = Scenes.Find<TopBarUI>(evenInactive: true)?.moneyText?.Node.Parent?.Rect;
}
