/*
 * Shows one breed with its price, its purchase button and a rewarded trial. Refresh reads
 * ownership, store and trial state and sets every control from them; it does nothing until there
 * is a PetManager. Buy takes one of two ways, the wallet or the store, and refreshes afterwards. A
 * store purchase may end later, and then KennelPanelUI refreshes the cards.
 */
namespace Quarnby;

/// <summary>A breed in the kennel, with its price and its trial.</summary>
[Pending] // Gives way to the shop's ShopCardPetUI.
public sealed class KennelCardUI : Widget
{
    private const float MessageSeconds = 2.5f;

    public string petId = "";
    public Image iconImage = null!;
    public Label nameText = null!;
    public Label descriptionText = null!;
    public Button buyButton = null!;
    public Label priceText = null!;
    public Node ownedStamp = null!;
    public RewardedButtonUI trialButton = null!;

    /// <summary>
    /// KennelPanelUI finds the card to highlight by this key; a breed without a store product goes
    /// by its own id.
    /// </summary>
    public string ProductKey => Pet.iapProductId.Length > 0 ? Pet.iapProductId : petId;

    /// <summary>
    /// Looked up afresh at each use. petId has to name a breed in the catalog, or the members that
    /// use it fail on null.
    /// </summary>
    private PetData Pet => PetCatalog.Instance!.GetById(petId)!;

    protected override void Prepare()
    {
        buyButton.Clicked += Buy;
        trialButton.Bind(StartTrial, null);
    }

    public void Refresh()
    {
        if (PetManager.Instance is not { } pets)
            return;
        var (pet, store) = (Pet, IAPManager.Instance);
        var isOwned = pets.IsOwned(petId);
        var isInStore = store is { IsInitialized: true } && store.IsProductAvailable(pet.iapProductId);
        iconImage.ShowOrHide(pet.icon);
        (nameText.Text, descriptionText.Text) = (pet.LocalizedName, pet.LocalizedDescription);
        // The dash stands in when there is no store or it gives no price.
        priceText.Text = pet.IsSoftCurrency ? $"${pet.softPrice}" : store?.GetLocalizedPriceByProductId(pet.iapProductId) ?? "—";
        // A breed for in-game money stays clickable even when the player can't afford it, and Buy
        // then says what it costs. A store breed waits until the store has the product and no
        // purchase is running.
        buyButton.Show(!isOwned, pet.IsSoftCurrency || (isInStore && !store!.IsProcessing));
        ownedStamp.IsActive = isOwned;
        RefreshTrial(pets, isOffered: !isOwned && !pet.IsSoftCurrency && !FtueGates.IsActive);
    }

    public void Highlight() => Node.Rect.Punch(0.06f, 0.9f);

    private void RefreshTrial(PetManager pets, bool isOffered)
    {
        // At least one minute is promised: a setting of 0.3 rounds to 0 and is shown as 1.
        var minutes = Math.Max(1, Maths.Round(GameBalanceConfig.Instance.petTrialMinutes));
        trialButton.SetLabelOverride(
            Loc.GetOr("pet_trial_btn", "Попробовать {0} мин за рекламу", minutes),
            Loc.GetOr("pet_trial_btn_vip", "Попробовать {0} мин · VIP", minutes)
        );
        trialButton.SetHostStatus(pets.IsOnTrial(petId) ? PetPanelUI.TrialLeftText(pets) : null);
        // During a trial the offer stays on the breed being tried, where it shows the time left,
        // and goes from the others.
        trialButton.SetHostVisible(isOffered && (!pets.IsTrialActive() || pets.IsOnTrial(petId)));
    }

    private void Buy()
    {
        if (!Pet.IsSoftCurrency)
        {
            // Set before the purchase starts, so that it is in place when the result is reported.
            MonetizationAnalytics.SetShopSource(KennelPanelUI.AnalyticsSource);
            IAPManager.Instance?.PurchaseProduct(Pet.iapProductId);
        }
        else if (PetManager.Instance?.TryPurchaseSoft(Pet) == false)
            KennelPanelUI.Instance?.message.Show(Loc.Get("dealer_not_enough_money_need", Pet.softPrice), MessageSeconds);
        Refresh();
    }

    private void StartTrial()
    {
        if (PetManager.Instance?.StartTrial(Pet, KennelPanelUI.DefaultAnalyticsSource) == true)
            KennelPanelUI.Instance?.Close();
        else
            RewardedPointsManager.RefundUse(RewardedPointId.PetTrial);
    }
}
