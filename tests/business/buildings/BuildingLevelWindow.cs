/*
 * Shows the level window of a market that is set to built directly, so the sample needs neither
 * money nor building time.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BuildingLevelWindow : WindowSample<BuildingLevelPanelUI>
{
    public override void Open(Stage stage)
    {
        var construction = ConstructionManager.Instance!;
        var market = construction.GetBuildingData(BuildingType.Market)!;
        construction.GetSlotById("slot_market")!.SetBuilt(market);
        Panel.Open(market);
    }
}
