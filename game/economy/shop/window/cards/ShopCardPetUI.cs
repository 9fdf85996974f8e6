/*
 * Shows a dog that is bought with soft currency or in the store, and offers a trial of a store dog
 * for a rewarded video. Refresh sets ownership, price and state and ends with RefreshTrial, which
 * relies on the ownership just stored. While this dog's trial runs, Frame repeats RefreshTrial on
 * ticks. The same card serves the shop and the kennel, and a begun trial closes whichever of them
 * it came from.
 */
namespace Quarnby;

/// <summary>A dog for money or from the store, in the shop and at the kennel. One from the store can be tried for a video.</summary>
public sealed class ShopCardPetUI : ShopCardBase
{
    public const string TrialButtonObjectName = "TrialButton";
    public const string TrialLabelLocKey = "shop3_pet_trial_btn";

    public PetData pet = null!;
    public Label nameText = null!,
        descriptionText = null!;

    /// <summary>While the dog is on trial, it tells the time that is left.</summary>
    public RewardedButtonUI trialButton = null!;

    private bool _owned,
        _trialTicking;

    /// <summary>
    /// A dog without a store product goes by its pet id, so that the key isn't empty.
    /// </summary>
    public override string ProductKey => pet.iapProductId.Length > 0 ? pet.iapProductId : pet.petId;
    public override bool IsOwnedOneTime => _owned;

    /// <summary>
    /// Whole minutes, at least one: 0.4 rounds to 0 and is raised to 1, while 2.5 gives 2, since
    /// halves round to the even number.
    /// </summary>
    private static int TrialMinutes => Math.Max(1, (int)MathF.Round(GameBalanceConfig.Instance.petTrialMinutes));
    private static string TrialButtonLabel => Loc.GetOr("pet_trial_btn", "Попробовать {0} мин за рекламу", TrialMinutes);
    private static string TrialButtonVipLabel => Loc.GetOr("pet_trial_btn_vip", "Попробовать {0} мин · VIP", TrialMinutes);

    /// <summary>
    /// Either the ledger or the save is enough. Without a save the ledger alone decides.
    /// </summary>
    private bool IsOwned => PetLedger.IsOwned(pet.petId) || Document?.pet.ownedPetIds.Contains(pet.petId) == true;
    private bool InShop => GemShopPanelUI.Instance is { } shop && Node.IsBelow(shop.Node);

    /// <summary>
    /// Uses the stored _owned, so Refresh must set that before it calls RefreshTrial.
    /// </summary>
    private bool CanBeTried =>
        pet is { IsForSale: true, IsSoftCurrency: false } && !_owned && PlayerWallet.Instance is not null && !FtueGates.IsActive;

    protected override void Activated()
    {
        base.Activated();
        // Redraws the card when a dog's state changes elsewhere, for as long as the card is
        // active.
        WhileActive.Listen(PetManager.OnPetStateChanged, Refresh);
    }

    protected override void Frame()
    {
        if (_trialTicking && IsTickDue())
            RefreshTrial();
    }

    public override void Refresh()
    {
        _owned = pet.IsForSale && IsOwned;
        (nameText.Text, descriptionText.Text) = (pet.LocalizedName, pet.LocalizedDescription);
        if (pet.IsSoftCurrency)
        {
            priceText.Text = Dollars.Of(pet.softPrice);
            // Without a wallet the comparison is with null, so the button stays ready; only a
            // definite "can't afford" turns it off.
            buyButton.IsReady = PlayerWallet.Instance?.CanAfford(CurrencyType.Soft, pet.softPrice) != false;
        }
        if (pet is { IsForSale: true, IsSoftCurrency: false })
            ApplyIapPrice(pet.iapProductId, pet.iapFallbackPriceString);
        else
            ApplyAvailability(pet.IsForSale);
        ApplyPurchasedState(_owned);
        RefreshTrial();
    }

    protected override void OnBuyPressed()
    {
        if (IsOwned)
            return;
        if (!pet.IsSoftCurrency)
            TryBeginIapPurchase(pet.iapProductId);
        else if (PetManager.Instance is not { } pets)
            Notify(ShopTexts.OnlyInGame, NoticeSeconds);
        else if (pets.TryPurchaseSoft(pet))
            Refresh();
    }

    protected override Sprite? DrawArt() => pet.icon;

    private void RefreshTrial()
    {
        // Null stands for "no trial possible" as well as "no manager", and both make the checks
        // below come out false and hide the button.
        var pets = CanBeTried ? PetManager.Instance : null;
        _trialTicking = pets?.IsOnTrial(pet.petId) ?? false;
        trialButton.Bind(OnTrialRewarded, null);
        if (!InShop)
            trialButton.SetLabelOverride(TrialButtonLabel, TrialButtonVipLabel);
        // The manager can't be null in the first branch, because _trialTicking is true only when
        // it answered.
        trialButton.SetHostStatus(_trialTicking ? PetPanelUI.TrialLeftText(pets!) : null);
        // Visible for the dog on trial, or while no trial runs. Another dog's trial hides it.
        trialButton.SetHostVisible(_trialTicking || pets?.IsTrialActive() == false);
    }

    private void OnTrialRewarded()
    {
        if (PetManager.Instance is not { } pets)
        {
            Log.Warning("[ShopCardPetUI] Нет PetManager в сцене — триал не запущен.", this);
            // The video has already been rewarded, so the use is given back when no trial can
            // start.
            RewardedPointsManager.RefundUse(RewardedPointId.PetTrial);
            Notify(ShopTexts.OnlyInGame, NoticeSeconds);
            return;
        }
        // Looked up before the trial starts, as it settles both the source for analytics and the
        // window to close afterwards.
        var kennel = KennelPanelUI.Instance is { IsOpen: true } open ? open : null;
        var hasBegun = pets.StartTrial(pet, kennel is null ? "shop" : KennelPanelUI.DefaultAnalyticsSource);
        Refresh();
        if (!hasBegun)
            RewardedPointsManager.RefundUse(RewardedPointId.PetTrial);
        // So that the player sees the dog.
        else if (kennel is not null)
            kennel.Close();
        else
            OpenShop?.Close();
    }
}
