namespace Quarnby.Content;

/// <summary>Connects the showroom with its window and its message, which are parts of the screen.</summary>
public sealed class DealershipLinks : Component
{
    public const string Popup = "PurchasePopup";

    protected override void Started()
    {
        var terminal = Get<CarDealershipTerminal>()!;
        terminal.panelUI = Scenes.Find<CarDealershipPanelUI>(evenInactive: true);
        terminal.purchasePopup = Scenes.FindAll<FtuePopupPanel>(evenInactive: true).Find(static p => p.Node.Name == Popup);
    }
}
