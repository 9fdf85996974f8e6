using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>With a tank, all supplies on offer, and an upgrade chosen.</summary>
public sealed class WornRigWindow : WindowSample<OilRigPanelUI>
{
    public override void Fill(Stage stage)
    {
        ResourceWarehouse.Instance!.AddCapacity(1000);
        foreach (var goods in (ReadOnlySpan<ResourceType>)[ResourceType.Diesel, ResourceType.RepairKit, ResourceType.TurboPump])
            ResourceWarehouse.Instance.AddResource(goods, 200);
    }

    public override void Open(Stage stage)
    {
        var rig = OilRigController.All[0];
        rig.LoadFromSave(
            new()
            {
                rigTier = 3,
                tankLevel = 1,
                currentFuel = 1,
                currentCondition = 20,
            }
        );
        Panel.Open(rig);
        stage.Run(0.3);
        Panel.speedNodes[^1].button.Click();
    }
}
