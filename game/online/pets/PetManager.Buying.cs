/*
 * Turns a purchase into an owned, active dog. TryPurchaseSoft takes the money itself, while
 * HandlePetPurchased answers the store's signal, both for a live purchase and for one reported
 * later. Both record ownership in the save before a dog is spawned, because spawning chooses the
 * breed by ownership.
 */
namespace Quarnby;

// Breeds that are bought: for money here, or in the store.
public sealed partial class PetManager
{
    public bool TryPurchaseSoft(PetData? pet)
    {
        if (pet is not { softPrice: > 0 })
            return false;
        // An owned breed counts as success and costs nothing, so a repeated call doesn't charge
        // twice.
        if (IsOwned(pet.petId))
            return true;
        if (!_saveApplied || PlayerWallet.Instance is not { } wallet)
            return false;
        if (!wallet.TrySpendMoney(pet.softPrice))
        {
            MonetizationAnalytics.TrackShortfall(MonetizationAnalytics.Money, "pet_buy", pet.softPrice, wallet.Money, pet.petId);
            Toast(Loc.GetOr("dealer_not_enough_money_need", "Недостаточно денег (нужно ${0})", $"{pet.softPrice:N0}"));
            return false;
        }
        _save.ownedPetIds.Add(pet.petId);
        // Must come before Welcome: a running trial of another breed would otherwise win in
        // ResolveEligiblePet and the guest would be spawned again.
        EndTrial(ReasonCancelled);
        Welcome(pet);
        GameSfx.Play2D("money_spend", Volume);
        SaveManager.Instance?.QuickSave();
        Log.Info($"[PetManager] Порода '{pet.petId}' куплена за ${pet.softPrice:N0}.");
        OnPetStateChanged.Raise();
        return true;
    }

    // The store has saved the breed by now: it stays owned whatever happens here.
    private void HandlePetPurchased(PetData pet, bool isLive)
    {
        try
        {
            TakeFromStore(pet, isLive);
            OnPetStateChanged.Raise();
        }
        catch (Exception failure)
        {
            Log.Error("[PetManager] Обработка покупки питомца не завершена: " + failure.Message);
        }
    }

    private void TakeFromStore(PetData pet, bool isLive)
    {
        // A purchase that isn't live ends only a trial of the same breed; a guest of another breed
        // may stay.
        if (_trialPetId == pet.petId)
            EndTrial(ReasonPurchased);
        else if (isLive)
            EndTrial(ReasonCancelled);
        if (_offerPet?.petId == pet.petId)
            ClearOffer();
        if (!_save.ownedPetIds.Contains(pet.petId))
            _save.ownedPetIds.Add(pet.petId);
        if (isLive)
        {
            Welcome(pet);
            SaveSoon();
            return;
        }
        // The player's own choice of dog stands; only an empty one is filled.
        if (_save.activePetId.Length == 0)
            _save.activePetId = pet.petId;
        if (_activePetData?.petId == pet.petId)
            KeepGuest();
        TrySpawnPet();
    }

    private void Welcome(PetData pet)
    {
        (_save.activePetId, _save.petHidden) = (pet.petId, false);
        Respawn();
        Toast(Loc.GetOr("pet_purchased", "{0} теперь ваш навсегда!", PetDisplayName()));
    }

    /// <summary>The dog on trial has become the player's own.</summary>
    private void KeepGuest()
    {
        // Cleared first, because ActivePetLabel reads it to choose between the guest's name and
        // the player's.
        _activePetIsTrial = false;
        ActivePet?.SetPetName(ActivePetLabel());
    }
}
