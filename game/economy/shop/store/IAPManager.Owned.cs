namespace Quarnby;

// Skins, pets and the flat are owned for good, and the store reports them at every start. Bought before there is a save,
// they are known to the device, and their order stays open until a save has taken them.
public sealed partial class IAPManager
{
    public enum RestoreResult
    {
        Restored = 0,
        NothingToRestore = 1,
        Failed = 2,
        NotSupported = 3,
    }

    /// <summary>A product for good turned out to be owned, without the player buying it just now.</summary>
    public Signal<string> OnIAPOwnershipRestored { get; } = new();

    /// <summary>A pet was delivered into the running game, and whether the player bought it just now.</summary>
    public static Signal<PetData, bool> OnPetIAPPurchased { get; } = new();
    public static Signal<bool> OnApartmentIAPPurchased { get; } = new();

    private readonly HashSet<string> _ownershipRestoredRaised = [];

    /// <summary>Only counts: the store delivers what is owned by itself.</summary>
    public void RestorePurchases(Action<RestoreResult>? onComplete)
    {
        var result =
            !HasRestorableProducts ? RestoreResult.NotSupported
            : !IsInitialized ? RestoreResult.Failed
            : CountOwnedNonConsumables() + CountActiveVipSubscription() > 0 ? RestoreResult.Restored
            : RestoreResult.NothingToRestore;
        if (result == RestoreResult.Failed)
            Log.Warning("[IAPManager] Cannot restore: IAP not initialized");
        onComplete?.Invoke(result);
    }

    public int CountOwnedNonConsumables() =>
        IsInitialized ? NonConsumableIds.Count(id => billing.ProductOf(id) is { HasReceipt: true }) : 0;

    /// <summary>Where there is no game yet: paid, and to be delivered into the first.</summary>
    public bool AwaitsGame(string? productId) =>
        IsInitialized && IsConsumableCatalogProduct(productId) && billing.ProductOf(productId!) is { HasReceipt: true };

    public int CountActiveVipSubscription() => RegisteredVipProductId.Length > 0 && VipManager.IsStoreBackedActive ? 1 : 0;

    private PurchaseAnswer DeliverSkin(Paid paid, string skinId)
    {
        if (SaveManager.Instance is not { } saves)
            return DeferPurchase(paid.ProductId, "SaveManager");
        var wasOwned = BundlePackData.IsSkinOwnedIn(saves.LoadedOrStoredData(), skinId);
        var isSaved =
            wasOwned || (IsInGame ? saves.GrantSkin(skinId, saveNow: true) : TryGrantViaMenuSave(0, 0, 0, skinId, null, 0, out _, null));
        if (IsInGame && !isSaved)
            return DeferPurchase(paid.ProductId, "GrantSkin (нет активного сейва)");
        var isNews = isSaved && !wasOwned && !IapSkinLedger.IsOwned(skinId);
        IapSkinLedger.MarkOwned(skinId);
        return AnnounceOwned(paid, isNews, isSaved);
    }

    private PurchaseAnswer DeliverPet(Paid paid, PetData pet)
    {
        if (SaveManager.Instance is not { } saves)
            return DeferPurchase(paid.ProductId, "SaveManager");
        var wasOwned = saves.LoadedOrStoredData()?.pet.ownedPetIds.Contains(pet.petId) ?? false;
        var isSaved = wasOwned || (IsInGame ? saves.GrantPet(pet.petId, saveNow: true) : saves.GrantPetFromMenu(pet.petId));
        if (IsInGame && !isSaved)
            return DeferPurchase(paid.ProductId, "GrantPet (нет активного сейва)");
        var isNews = isSaved && !wasOwned && !PetLedger.IsOwned(pet.petId);
        PetLedger.MarkOwned(pet.petId);
        var answer = AnnounceOwned(paid, isNews, isSaved);
        if (IsInGame && (paid.WasLive || !wasOwned))
            OnPetIAPPurchased.Raise(pet, paid.WasLive);
        return answer;
    }

    private PurchaseAnswer DeliverApartment(Paid paid)
    {
        var wasOwned = ApartmentIapLedger.IsOwned;
        ApartmentIapLedger.MarkOwned();
        if (SaveManager.Instance is not { } saves)
            return DeferPurchase(paid.ProductId, "SaveManager");
        if (IsInGame && !TryEntitleInGame(saves))
            return DeferPurchase(paid.ProductId, "ApartmentManager / активный сейв");
        var isSaved = IsInGame ? PersistPurchaseImmediately(paid.ProductId) : saves.GrantApartmentEntitlementFromMenu();
        var answer = AnnounceOwned(paid, isNews: isSaved && !wasOwned, isSaved);
        if (isSaved || IsInGame)
            OnApartmentIAPPurchased.Raise(paid.WasLive);
        return answer;
    }

    private static bool TryEntitleInGame(SaveManager saves)
    {
        if (ApartmentManager.Instance is { } flats)
            flats.GrantIapEntitlement();
        else if (saves.CurrentData is not { } data)
            return false;
        else if (data.apartment is not { HasApartment: true, paidWithIap: true })
            data.apartment.iapEntitlement = true;
        return true;
    }

    private PurchaseAnswer AnnounceOwned(Paid paid, bool isNews, bool isSaved)
    {
        if (paid.WasLive || isNews)
            RaisePurchaseSuccess(paid.ProductId, 0);
        else
            RaiseOwnershipRestored(paid.ProductId);
        return isSaved ? PurchaseAnswer.Complete : PurchaseAnswer.Pending;
    }

    private void RaiseOwnershipRestored(string productId)
    {
        if (_ownershipRestoredRaised.Add(productId))
            OnIAPOwnershipRestored.Raise(productId);
    }
}
