/*
 * Runs the timed trial of a breed and the timed offer after it, with their state mirrored in
 * Prefs. StartTrial stores breed and end and respawns the dog; the slow tick notices the end and
 * calls HandleTrialExpired, which keeps or removes the dog, restores its hidden state and may
 * raise an offer. OpenTrialOffer, DismissTrialOffer or the clock ends that offer. LoadTrialState
 * brings both back at creation.
 */
using static Quarnby.AnalyticsParam;

namespace Quarnby;

// A store breed on trial, and the offer that follows. Both belong to the device, not to the save.
public sealed partial class PetManager
{
    public const string OfferSource = "pet_trial_offer";

    private const string ReasonExpired = "expired",
        ReasonPurchased = "purchased",
        ReasonCancelled = "cancelled";
    private const string TrialEndKey = "PetTrialEndUnix",
        TrialPetKey = "PetTrialPetId",
        RestoreHiddenKey = "PetTrialRestoreHiddenSlot",
        OfferPetKey = "PetTrialOfferPetId",
        OfferUntilKey = "PetTrialOfferUntilUnix";
    private const string OfferIdPrefix = "pet_trial_",
        OfferPlace = "hud_pet",
        NoSlot = "-";

    private string _trialPetId = "";
    private long _offerUntilUnix;
    private PetData? _offerPet;

    public string TrialPetId => IsTrialActive() ? _trialPetId : "";
    public bool HasTrialOffer => _offerPet is not null && GameClock.UtcNowUnix < _offerUntilUnix;
    public PetData? TrialOfferPet => HasTrialOffer ? _offerPet : null;

    /// <summary>
    /// True from the moment the time runs out until the trial is cleared, which lets the slow tick
    /// handle the end even if it came between sessions.
    /// </summary>
    private bool IsTrialOver => TrialEndUnix > 0 && !IsTrialActive();
    /// <summary>
    /// Ties the remembered hidden state to one save slot, so a trial ending in another slot doesn't
    /// hide the dog there.
    /// </summary>
    private static string SlotMarker => SaveManager.Instance?.ActiveSlotId is { Length: > 0 } slot ? slot : NoSlot;

    private long TrialEndUnix
    {
        get
        {
            // Reading can write: the stored end goes through KeptMoment with the full trial
            // length, and a changed answer is kept in the field and in Prefs. The setter touches
            // only the field.
            var end = KeptMoment.EndOfWait(field, GameBalanceConfig.Instance.petTrialMinutes * 60);
            if (end != field)
                Prefs.SetText(TrialEndKey, $"{end}");
            return field = end;
        }
        set;
    }

    public long TrialSecondsLeft() => TrialEndUnix < 1 ? 0 : Math.Max(0, TrialEndUnix - GameClock.UtcNowUnix);

    public bool IsTrialActive() => TrialSecondsLeft() > 0;

    public bool IsOnTrial(string? petId) => !string.IsNullOrEmpty(petId) && petId == TrialPetId;

    /// <param name="pet">None: the default breed.</param>
    public bool StartTrial(PetData? pet, string? source)
    {
        if ((pet ?? defaultPet) is not { } breed)
        {
            Log.Warning("[PetManager] StartTrial: нет PetData.");
            return false;
        }
        if (IsOwned(breed.petId))
        {
            Log.Info($"[PetManager] StartTrial: порода '{breed.petId}' уже куплена.");
            return false;
        }
        // Fractions of a minute count: 7.5 minutes become 450 seconds.
        var minutes = GameBalanceConfig.Instance.petTrialMinutes;
        var wasRunning = IsTrialActive();
        // Starting the running breed again renews its time and isn't tracked as an end.
        if (wasRunning && _trialPetId != breed.petId)
            TrackTrialEnd(_trialPetId, ReasonCancelled);
        ClearOffer();
        (_trialPetId, TrialEndUnix) = (breed.petId, GameClock.UtcNowUnix + (long)(minutes * 60));
        Prefs.SetText(TrialEndKey, $"{TrialEndUnix}");
        Prefs.SetText(TrialPetKey, _trialPetId);
        // Must precede Respawn, since TrySpawnPet does nothing while the dog is hidden.
        ShowForTrial(wasRunning);
        Prefs.Flush();
        Respawn();
        Toast(Loc.GetOr("pet_trial_started", "{0} с вами на {1} мин!", breed.LocalizedName, Maths.Round(minutes)));
        TrackTrialStart(breed.petId, source);
        MultiplayerConnector.Instance?.PushPropsNow();
        OnPetStateChanged.Raise();
        return true;
    }

    /// <summary>
    /// Does nothing without a trial, so purchase paths can call it unconditionally. It leaves a dog
    /// that is out where it is; replacing or keeping it is the caller's part.
    /// </summary>
    public void EndTrial(string reason)
    {
        if (TrialEndUnix < 1)
            return;
        TrackTrialEnd(_trialPetId, reason);
        ClearTrial();
    }

    public void OpenTrialOffer()
    {
        if (TrialOfferPet is not { } breed)
            return;
        MonetizationAnalytics.TrackOfferClick(OfferIdPrefix + breed.petId, OfferPlace);
        // The breed is held in a local, so its product id outlives the cleared offer.
        ClearOffer();
        if (KennelPanelUI.Instance is { } kennel)
            kennel.Open(OfferSource, breed.iapProductId);
        else
            GemShopPanelUI.Instance?.OpenTab(GemShopPanelUI.ShopTab.Pets, OfferSource);
        OnPetStateChanged.Raise();
    }

    public void DismissTrialOffer()
    {
        ClearOffer();
        OnPetStateChanged.Raise();
    }

    private void ShowForTrial(bool wasRunning)
    {
        if (_save.petHidden)
        {
            _save.petHidden = false;
            // Notes that the dog was hidden, so that the end of the trial can hide it again.
            Prefs.SetText(RestoreHiddenKey, SlotMarker);
            SaveSoon();
        }
        else if (!wasRunning)
            Prefs.Delete(RestoreHiddenKey);
    }

    private void HandleTrialExpired()
    {
        // Both are read first, because ClearTrial empties the id and deletes the key.
        var (petId, restoreHidden) = (_trialPetId, Prefs.GetText(RestoreHiddenKey) == SlotMarker);
        ClearTrial();
        var isOwned = IsOwned(petId);
        Log.Info($"[PetManager] Триал питомца '{petId}' истёк (порода куплена: {isOwned}).");
        // A breed bought during the trial keeps its dog in place; other guests leave.
        if (_activePetIsTrial && isOwned && _activePetData?.petId == petId)
            KeepGuest();
        else if (_activePetIsTrial)
            DespawnPet();
        if (!isOwned)
        {
            RestoreVisibility(restoreHidden);
            SayGoodbye(FindPetData(petId));
        }
        TrackTrialEnd(petId, isOwned ? ReasonPurchased : ReasonExpired);
        MultiplayerConnector.Instance?.PushPropsNow();
        OnPetStateChanged.Raise();
    }

    private void RestoreVisibility(bool wasHiddenBefore)
    {
        // Hiding makes sense only with a dog of one's own. A player without one gets false here,
        // even if he hid the guest.
        var isHidden = HasAnyOwnedPet() && (wasHiddenBefore || _save.petHidden);
        if (isHidden)
            DespawnPet();
        if (isHidden != _save.petHidden)
            SaveSoon();
        _save.petHidden = isHidden;
    }

    private void SayGoodbye(PetData? breed)
    {
        var name = breed?.LocalizedName ?? PetDisplayName();
        // The condition has an effect: it raises the offer if it can, and the text follows from
        // whether it did.
        HudHintToastUI.Instance?.ShowNext(
            TryRaiseTrialOffer(breed)
                ? Loc.GetOr("pet_trial_offer", "{0} убежал домой. Нажми на значок питомца — оставь его навсегда", name)
                : Loc.GetOr("pet_trial_ended", "{0} убежал домой… Он ждёт вас в магазине!", name)
        );
    }

    private bool TryRaiseTrialOffer(PetData? breed)
    {
        var minutes = GameBalanceConfig.Instance.petTrialOfferMinutes;
        if (breed is not { IsSoftCurrency: false, iapProductId.Length: > 0 } || minutes <= 0)
            return false;
        // Without the button the offer couldn't be answered, so none is raised.
        if (!PetHudButton.IsPresent || FtueGates.IsTutorialRunning)
            return false;
        // The store must be ready and carry the product before it is offered.
        if (IAPManager.Instance is not { IsInitialized: true } store || !store.IsProductAvailable(breed.iapProductId))
            return false;
        (_offerPet, _offerUntilUnix) = (breed, GameClock.UtcNowUnix + (long)(minutes * 60));
        Prefs.SetText(OfferPetKey, breed.petId);
        Prefs.SetText(OfferUntilKey, $"{_offerUntilUnix}");
        Prefs.Flush();
        MonetizationAnalytics.TrackOfferShow(OfferIdPrefix + breed.petId, OfferPlace);
        return true;
    }

    private void EndOfferWhenDue()
    {
        // A zero end means there is no offer, so the state signal is raised once when one runs out
        // and not at every tick.
        if (_offerUntilUnix > 0 && !HasTrialOffer)
            DismissTrialOffer();
    }

    private void ClearTrial()
    {
        (TrialEndUnix, _trialPetId) = (0, "");
        DeleteKeys(TrialEndKey, TrialPetKey, RestoreHiddenKey);
    }

    private void ClearOffer()
    {
        (_offerPet, _offerUntilUnix) = (null, 0);
        DeleteKeys(OfferPetKey, OfferUntilKey);
    }

    private static void DeleteKeys(params string[] keys)
    {
        // Spares Prefs a flush when there is nothing to delete, as with repeated clearing.
        if (!keys.Any(Prefs.Has))
            return;
        Array.ForEach(keys, Prefs.Delete);
        Prefs.Flush();
    }

    private static void TrackTrialStart(string petId, string? source) =>
        AnalyticsManager.Track(
            "pet_trial_start",
            Of("pet_id", petId),
            Of("source", MonetizationAnalytics.OrUnknown(source)),
            Of("vip", AdsManager.IsVipSkipActiveFor(RewardedPointsManager.GetPlacement(RewardedPointId.PetTrial)))
        );

    private static void TrackTrialEnd(string petId, string reason) =>
        AnalyticsManager.Track("pet_trial_end", Of("pet_id", petId), Of("reason", reason));

    /// <summary>
    /// Called from Created, when the save may not be applied yet; ownership can then rest on the
    /// device's ledger alone.
    /// </summary>
    private void LoadTrialState()
    {
        if (long.TryParse(Prefs.GetText(TrialEndKey), out var end) && end > 0)
        {
            TrialEndUnix = end;
            // An end without a breed id falls back to the default breed.
            _trialPetId = Prefs.GetText(TrialPetKey) is { Length: > 0 } id ? id : defaultPet?.petId ?? "";
            if (IsOwned(_trialPetId))
                EndTrial(ReasonPurchased);
        }
        _offerPet = FindPetData(Prefs.GetText(OfferPetKey));
        _offerUntilUnix = long.TryParse(Prefs.GetText(OfferUntilKey), out var until) ? until : 0;
        // A missing or unreadable end became 0, so HasTrialOffer is false and leftovers are
        // deleted. When it is true, _offerPet can't be null.
        if (!HasTrialOffer || IsOwned(_offerPet!.petId))
            ClearOffer();
    }
}
