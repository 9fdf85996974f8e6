using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ConstructionWindow : WindowSample<BuildingPanelUI>
{
    public override void Open(Stage stage)
    {
        Panel.Open(ConstructionManager.Instance!.GetSlotById("slot_office"));
        Panel.buildingItems[0].button.Click();
    }
}
