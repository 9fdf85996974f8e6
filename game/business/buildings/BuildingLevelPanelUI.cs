namespace Quarnby;

/// <summary>Sells the levels of a building whose own window is not in the scene.</summary>
public sealed class BuildingLevelPanelUI : WindowPanel<BuildingLevelPanelUI>
{
    public Image picture = null!;
    public Label buildingName = null!;
    public BuildingUpgradeBlockUI upgradeBlock = null!;

    public void Open(BuildingData building)
    {
        ShowWindow();
        picture.ShowOrHide(building.icon);
        buildingName.Text = Loc.Get(building.displayName);
        upgradeBlock.Bind(new BuildingLevelUpgradeSource(building.buildingType));
    }
}
