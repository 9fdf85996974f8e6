/*
 * Shows how many garage spots are unlocked and sells the next one. Refresh draws everything anew
 * from GarageManager; it runs on activation, after a purchase attempt, and when a spot is bought
 * or the house level changes. The house matters because a spot may demand a certain level of it.
 */
using static Quarnby.ManagementFeedback;

namespace Quarnby;

/// <summary>The garage's spots, and the price of the next one.</summary>
public sealed class ManagementGarageCardUI : Widget
{
    public Label slotsText = null!,
        requirementText = null!;
    public Button buySlotButton = null!;
    public CostChipsRowUI buySlotCostChips = null!;

    protected override void Prepare()
    {
        Listen(buySlotButton.Clicked, OnBuySlotClicked);
        buySlotCostChips.payButton = buySlotButton;
    }

    /// <summary>
    /// Draws at once, as changes made while the card was inactive didn't reach its listeners.
    /// </summary>
    protected override void Activated()
    {
        WhileActive.Listen(GarageManager.Instance?.OnSlotPurchased, Changed);
        WhileActive.Listen(BuildingLevelManager.Instance?.OnHouseLevelChanged, Changed);
        Refresh();
    }

    public void Refresh()
    {
        // Hidden before the early returns, so that a garage without a next spot doesn't keep an
        // old requirement.
        requirementText.ShowOrHide(null);
        if (GarageManager.Instance is not { } garage)
        {
            (slotsText.Text, buySlotButton.Node.IsActive) = ("", false);
            buySlotCostChips.Begin();
            return;
        }
        slotsText.Text = Loc.GetOr("garage_slots_count", "Мест: {0}/{1}", garage.UnlockedSlots, garage.TotalSpots);
        // The prices and the house level describe a spot only if this returns true; they aren't
        // used otherwise.
        var hasNext = garage.GetNextSlotInfo(out var money, out var wood, out var stone, out var metal, out var houseLevel);
        buySlotButton.Show(hasNext);
        if (!hasNext)
        {
            buySlotCostChips.ShowMessage(LevelPrice.Max);
            return;
        }
        LevelPrice.Show(buySlotCostChips, money, wood, stone, metal);
        // A missing level manager counts as house level 0. The price stays beside the requirement:
        // a spot that needs level 3 with a house at 2 shows both, and the press is left for
        // TryPurchaseNextSlot to judge.
        if (houseLevel > (BuildingLevelManager.Instance?.HouseLevel ?? 0))
            requirementText.ShowOrHide(Loc.GetOr("garage_slot_need_house", "Нужен Дом ур. {0}", houseLevel));
    }

    /// <summary>
    /// The number means something different in the two events, and neither is needed, because
    /// Refresh reads the managers again.
    /// </summary>
    private void Changed(int count) => Refresh();

    private void OnBuySlotClicked()
    {
        if (GarageManager.Instance is not { } garage)
            return;
        if (garage.TryPurchaseNextSlot(out var error))
            Toast(Loc.GetOr("garage_slot_bought_toast", "Куплено новое место!"));
        else
        {
            Toast(error);
            GaragePanelUI.TrackSlotMoneyShortfall("mgmt_garage_slot");
        }
        Refresh();
    }
}
