/*
 * Shows one building type in one of three states: standing, under construction or not built. Setup
 * picks the type and draws it; from then on construction and level events call Refresh, and a
 * timer does so while a site is in progress. Refresh fills the status and the cost row, then
 * leaves the level part to UpdateLevelBlock, which may put the price of the next level in that
 * same row. The two buttons buy a level or lead the player to a slot on the map.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>A kind of building: whether it stands, what it or its next level costs, and the way there.</summary>
public sealed class ManagementBuildingCardUI : Widget
{
    private const float RefreshInterval = 1;

    public BuildingType buildingType = BuildingType.Office;
    public Image iconImage = null!;
    public Label nameText = null!,
        descText = null!,
        statusText = null!,
        levelText = null!,
        effectText = null!;

    /// <summary>The price of building it, and later that of its next level.</summary>
    public CostChipsRowUI costChips = null!;
    public Button showOnMapButton = null!,
        upgradeButton = null!;
    public Color builtColor = new(0.25f, 0.65f, 0.3f),
        inProgressColor = new(0.2f, 0.55f, 0.8f),
        notBuiltColor = new(0.6f, 0.55f, 0.5f);

    public BuildingType BuildingType => buildingType;

    /// <summary>
    /// Set by Refresh and read by Frame, so the card redraws by the clock only while there is a
    /// percentage to move.
    /// </summary>
    private bool _isInProgress;
    private RefreshTimer _refreshTimer;

    private static IReadOnlyList<BuildingSlot> Slots => ConstructionManager.Instance?.RegisteredSlots ?? [];

    protected override void Prepare()
    {
        Listen(showOnMapButton.Clicked, OnShowOnMapClicked);
        Listen(upgradeButton.Clicked, OnUpgradeClicked);
        costChips.payButton = upgradeButton;
    }

    /// <summary>
    /// Subscribes without drawing anything; the content comes from Setup or a caller's Refresh.
    /// </summary>
    protected override void Activated()
    {
        var (construction, levels) = (ConstructionManager.Instance, BuildingLevelManager.Instance);
        WhileActive.Listen(construction?.OnConstructionStarted, SlotChanged);
        WhileActive.Listen(construction?.OnConstructionCompleted, SlotChanged);
        WhileActive.Listen(levels?.OnHouseLevelChanged, HouseChanged);
        WhileActive.Listen(levels?.OnBuildingLevelChanged, LevelChanged);
    }

    protected override void Frame()
    {
        if (_isInProgress && _refreshTimer.IsDue(RefreshInterval))
            Refresh();
    }

    /// <summary>
    /// The type must be set before Refresh, which looks everything up by it.
    /// </summary>
    public void Setup(BuildingType type)
    {
        (buildingType, Node.Name) = (type, $"{type}Card");
        Refresh();
    }

    public void Refresh()
    {
        // Without a manager or data for the type, the card keeps what it showed before.
        if (ConstructionManager.Instance is not { } construction || construction.GetBuildingData(buildingType) is not { } data)
            return;
        iconImage.ShowOrHide(data.icon);
        (nameText.Text, descText.Text) = (Loc.Get(data.displayName), Loc.Get(data.description));
        var isBuilt = construction.HasBuilding(buildingType);
        // A site is looked for only when none of this type stands yet, so a finished building
        // takes precedence over another in progress.
        var site = isBuilt ? null : Slots.LastOrDefault(slot => slot.BuildingType == buildingType && slot.IsBuilding);
        _isInProgress = site is not null;
        // Begun before the branches because just the unbuilt case adds amounts here. A standing
        // building leaves the row to UpdateLevelBlock, and a site leaves it without a price.
        costChips.Begin();
        if (isBuilt)
            statusText.Show(Loc.GetOr("mgmt_building_built", "Построено"), builtColor);
        else if (site is not null)
            statusText.Show(
                Loc.GetOr("mgmt_building_progress", "Строится: {0}%", Maths.Round(site.ConstructionProgress * 100)),
                inProgressColor
            );
        else
            ShowPrice(data);
        // Null hides the level part: for a type that isn't built, one that has no levels, or when
        // there is no level manager.
        UpdateLevelBlock(isBuilt && BuildingLevelManager.IsLevelable(buildingType) ? BuildingLevelManager.Instance : null);
    }

    private void ShowPrice(BuildingData data)
    {
        statusText.Show(Loc.GetOr("mgmt_building_not_built", "Не построено"), notBuiltColor);
        costChips.SetMoney(data.GetAdjustedMoneyCost());
        foreach (var (type, amount) in data.resourceRequirements)
            costChips.AddResource(type, amount);
    }

    /// <param name="levels">None where the building has no levels to sell.</param>
    private void UpdateLevelBlock(BuildingLevelManager? levels)
    {
        levelText.Node.IsActive = upgradeButton.Node.IsActive = levels is not null;
        // Hidden first and shown again at the end only if there is a next level with a
        // description, so no old text survives a refresh.
        effectText.ShowOrHide(null);
        if (levels is null)
            return;
        var level = levels.GetLevel(buildingType);
        levelText.Text = LevelPrice.LevelText(level);
        // Also yields the house level that is required. Above zero, it takes the place of the
        // price in the row, since money alone wouldn't buy the level.
        upgradeButton.IsInteractable = levels.CanUpgradeBuilding(buildingType, out _, out var requiredHouseLevel);
        if (requiredHouseLevel > 0)
            costChips.ShowMessage(Loc.GetOr("mgmt_need_house_level", "Нужен Дом ур. {0}", requiredHouseLevel));
        else
            LevelPrice.ShowUpgrade(costChips, levels, level, levels.GetBuildingUpgradeCost(buildingType));
        if (level < levels.MaxLevel && levels.GetEffectPerLevelDescription(buildingType) is { Length: > 0 } effect)
            effectText.ShowOrHide(Loc.GetOr("mgmt_next_level_effect", "След. уровень: {0}", effect));
    }

    private void SlotChanged(BuildingSlot slot, BuildingType type) => RefreshFor(type);

    private void LevelChanged(BuildingType type, int level) => RefreshFor(type);

    /// <summary>
    /// Refreshes whatever the card's type, because a higher house level can lift the requirement on
    /// other buildings.
    /// </summary>
    private void HouseChanged(int level) => Refresh();

    private void RefreshFor(BuildingType type)
    {
        if (type == buildingType)
            Refresh();
    }

    private void OnUpgradeClicked()
    {
        if (BuildingLevelManager.Instance is not { } levels)
            return;
        if (levels.TryUpgradeBuilding(buildingType, out var error))
            RequestSave();
        else
            Toast(error);
        // Redrawn after a refusal too, so that the button and price follow the present state.
        Refresh();
    }

    private void OnShowOnMapClicked()
    {
        // A slot that holds this type, finished or not, comes first. Failing that, an empty one
        // that allows this type, where None stands for a slot open to all types. With neither, the
        // press does nothing.
        var target =
            Slots.FirstOrDefault(slot => !slot.IsEmpty && slot.BuildingType == buildingType)
            ?? Slots.FirstOrDefault(slot =>
                slot.IsEmpty && (slot.AllowedBuildingType == BuildingType.None || slot.AllowedBuildingType == buildingType)
            );
        if (target is not null)
            LeadTo(target.Node);
    }
}
