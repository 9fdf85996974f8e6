/*
 * Shows the house level and sells the next one through BuildingLevelManager. Refresh redraws on
 * activation, on a change of level and after each press, whether or not the purchase succeeded.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>The player's house, whose levels are sold only here.</summary>
public sealed class ManagementHouseCardUI : Widget
{
    public Label levelText = null!,
        effectText = null!;
    public Button upgradeButton = null!;
    public CostChipsRowUI upgradeCostChips = null!;

    protected override void Prepare()
    {
        Listen(upgradeButton.Clicked, OnUpgradeClicked);
        upgradeCostChips.payButton = upgradeButton;
    }

    protected override void Activated()
    {
        WhileActive.Listen(BuildingLevelManager.Instance?.OnHouseLevelChanged, Changed);
        Refresh();
    }

    public void Refresh()
    {
        // Without the manager there is no level to name or sell, so the text is blanked and the
        // button disabled.
        if (BuildingLevelManager.Instance is not { } levels)
        {
            (levelText.Text, upgradeButton.IsInteractable) = ("", false);
            return;
        }
        // Looks at the level alone, not at money or resources; TryUpgradeHouse decides on those
        // and its error goes to a toast.
        var (level, canUpgrade) = (levels.HouseLevel, levels.HouseLevel < levels.MaxLevel);
        levelText.Text = LevelPrice.LevelText(level);
        upgradeButton.IsInteractable = canUpgrade;
        LevelPrice.ShowUpgrade(upgradeCostChips, levels, level, levels.GetHouseUpgradeCost());
        // Names the level to be reached, so a house at 2 speaks of 3. At the top level null hides
        // the line.
        effectText.ShowOrHide(canUpgrade ? Loc.GetOr("mgmt_house_next_level", "На ур. {0} дом станет больше", level + 1) : null);
    }

    private void Changed(int level) => Refresh();

    private void OnUpgradeClicked()
    {
        if (BuildingLevelManager.Instance is not { } levels)
            return;
        // A save is requested only after a successful upgrade; a refusal changes nothing worth
        // keeping.
        if (levels.TryUpgradeHouse(out var error))
            RequestSave();
        else
            Toast(error);
        Refresh();
    }
}
