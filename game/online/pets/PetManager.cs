/*
 * Decides which breed accompanies the player and keeps at most one such dog. Once the save is
 * applied, TrySpawnPet asks ResolveEligiblePet for a breed, copies its prefab and binds the
 * follower to the player. SlowTick runs every second to end offers and trials, drive the treasure
 * hunt and respawn a dog that is missing or has lost its owner. Changes of ownership or choice
 * update _save first and respawn afterwards, then listeners hear OnPetStateChanged.
 */
namespace Quarnby;

/// <summary>Which dogs the player owns, and which of them is with him. How it moves is the <see cref="PetFollower"/>'s matter.</summary>
public sealed partial class PetManager : Manager<PetManager>, ISaved<PetSaveData>
{
    public const int LongestName = 16;

    private const float SlowTickSeconds = 1,
        GreetAfterSeconds = 1.2f,
        SaveSeconds = 3,
        Volume = 0.9f;

    public PetData? defaultPet;

    private PetSaveData _save = new();
    /// <summary>
    /// No dog is spawned and no money spent before this is true, as ownership isn't known until
    /// then.
    /// </summary>
    private bool _saveApplied;
    private PetFollower? _activePet;
    private PetData? _activePetData;
    private bool _activePetIsTrial;
    private float _slowTickTimer;
    /// <summary>
    /// Negative when no greeting is due.
    /// </summary>
    private double _greetAt = -1;

    /// <summary>Ownership, trial, offer, the active pet or its being hidden changed.</summary>
    public static Signal OnPetStateChanged { get; } = new();

    /// <summary>For the other players: "dog|Rex"; empty without a pet.</summary>
    public static string ActivePetNetValue =>
        Instance is { _activePetData: { } breed } pets ? $"{breed.petId}|{pets.ActivePetLabel()}" : "";

    public PetData? DefaultPet => defaultPet;
    public PetData? ActivePetData => _activePetData;
    public PetFollower? ActivePet => _activePet.Live;
    public bool HasActivePet => ActivePet is not null;
    public bool IsActivePetOnTrial => HasActivePet && _activePetIsTrial;
    public bool IsPetHiddenByUser => _save.petHidden;
    /// <summary>
    /// Falls back to the breed that would come, so a hidden dog still has a portrait.
    /// </summary>
    public PetData? EligiblePetData => _activePetData ?? ResolveEligiblePet();
    public bool IsLoaded => _saveApplied;

    protected override void Created() => LoadTrialState();

    protected override void Activated() => WhileActive.Listen(IAPManager.OnPetIAPPurchased, HandlePetPurchased);

    protected override void Started()
    {
        // The save may have been handed over already; a second load would replace the record in
        // use.
        if (!_saveApplied && SaveManager.Instance?.CurrentData is { } data)
            LoadFromSave(data.pet);
        TrySpawnPet();
    }

    protected override void Frame()
    {
        if (_greetAt > 0 && Time.Now >= _greetAt)
        {
            _greetAt = -1;
            ActivePet?.PlayGreet();
        }
        if ((_slowTickTimer += Time.Delta) < SlowTickSeconds)
            return;
        _slowTickTimer = 0;
        SlowTick();
    }

    /// <summary>
    /// Either source is enough: the save's list or the device's ledger of store purchases.
    /// </summary>
    public bool IsOwned(string? petId) => !string.IsNullOrEmpty(petId) && (_save.ownedPetIds.Contains(petId) || PetLedger.IsOwned(petId));

    public List<string> GetOwnedPetIds()
    {
        List<string> ids = [.. _save.ownedPetIds.Where(static id => !string.IsNullOrEmpty(id)).Distinct()];
        PetLedger.AppendTo(ids);
        return ids;
    }

    /// <summary>
    /// The list is built only if the save names no breed, to look into the ledger.
    /// </summary>
    public bool HasAnyOwnedPet() => _save.ownedPetIds.Count > 0 || GetOwnedPetIds().Count > 0;

    public PetData? FindPetData(string? petId) =>
        PetCatalog.Instance?.GetById(petId) ?? (!string.IsNullOrEmpty(petId) && defaultPet?.petId == petId ? defaultPet : null);

    public string PetDisplayName() => _save.petName.Length > 0 ? _save.petName : Loc.GetOr("pet_default_name", "Рекс");

    /// <summary>A guest doesn't bear the name of the player's own dog.</summary>
    public string ActivePetLabel() =>
        _activePetIsTrial && _activePetData is { } guest && (_save.petName.Length == 0 || HasAnyOwnedPet())
            ? guest.LocalizedName
            : PetDisplayName();

    public void SetActivePet(string petId)
    {
        if (!IsOwned(petId))
        {
            Log.Warning($"[PetManager] SetActivePet: порода '{petId}' не куплена.");
            return;
        }
        if (_activePetData?.petId == petId)
            return;
        _save.activePetId = petId;
        // A running trial outranks the chosen breed in ResolveEligiblePet, so it must end before
        // the respawn.
        EndTrial(ReasonCancelled);
        Respawn();
        // A successful spawn has raised the signal itself; this covers the case where no dog came.
        if (!HasActivePet)
            OnPetStateChanged.Raise();
        SaveSoon();
    }

    public void SetPetHidden(bool hidden)
    {
        if (_save.petHidden == hidden)
            return;
        _save.petHidden = hidden;
        // The player's own choice now overrules the hidden state remembered for the end of a
        // trial.
        DeleteKeys(RestoreHiddenKey);
        if (hidden)
            DespawnPet();
        else
            TrySpawnPet();
        if (!HasActivePet)
            OnPetStateChanged.Raise();
        SaveSoon();
        Log.Info($"[PetManager] Питомец {(hidden ? "спрятан" : "позван")}.");
        MultiplayerConnector.Instance?.PushPropsNow();
    }

    /// <summary>An empty name brings the usual one back.</summary>
    public void RenamePet(string? newName)
    {
        // The bar separates breed and name in ActivePetNetValue and so can't be part of a name: "
        // Re|x " becomes "Rex". Null counts as empty.
        _save.petName = (newName ?? "").Trim().Replace("|", "").Cut(LongestName);
        ActivePet?.SetPetName(ActivePetLabel());
        SaveSoon();
    }

    public void TeleportActivePetToOwner() => ActivePet?.ForceTeleportToOwner();

    private void SlowTick()
    {
        EndOfferWhenDue();
        // The end of a trial waits for save, wallet and player; until then the next branch only
        // takes the guest away.
        if (IsTrialOver && _saveApplied && PlayerWallet.Instance is not null && LocalPlayerRig.PlayerTransform is not null)
            HandleTrialExpired();
        else if (IsActivePetOnTrial && !IsTrialActive())
        {
            DespawnPet();
            OnPetStateChanged.Raise();
        }
        else if (ActivePet is { CurrentMode: not PetFollower.Mode.Inactive } pet)
            TickTreasure(pet);
        else
        {
            if (HasActivePet)
                Log.Warning("[PetManager] Питомец потерял цель — пересоздаю.");
            // Also the regular retry while there is no dog; if it is hidden or no breed fits,
            // nothing is spawned.
            Respawn();
        }
    }

    private PetData? ResolveEligiblePet()
    {
        // Order of precedence: a guest on trial, the chosen breed, the default breed, then the
        // first in the save. An owned choice is final, even if its data isn't found.
        if (IsTrialActive() && !IsOwned(_trialPetId) && FindPetData(_trialPetId) is { petPrefab: not null } guest)
            return guest;
        if (IsOwned(_save.activePetId))
            return FindPetData(_save.activePetId);
        if (IsOwned(defaultPet?.petId))
            return defaultPet;
        return _save.ownedPetIds.Count > 0 ? FindPetData(_save.ownedPetIds[0]) : null;
    }

    private void TrySpawnPet()
    {
        if (_save.petHidden || HasActivePet || !_saveApplied)
            return;
        if (ResolveEligiblePet() is not { petPrefab: { } template } breed || LocalPlayerRig.PlayerTransform is not { } player)
            return;
        var model = template.Copy(position: player.Position, scene: Node.Scene);
        model.Name = "Pet_" + breed.petId;
        if (model.Get<PetFollower>() is not { } pet)
        {
            // A copy without a follower couldn't be tracked or removed later, so it is destroyed
            // at once.
            Log.Error($"[PetManager] В префабе '{template.Name}' нет PetFollower.");
            model.Destroy();
            return;
        }
        pet.InitLocal(player, breed);
        (_activePet, _activePetData, _activePetIsTrial) = (pet, breed, !IsOwned(breed.petId));
        _greetAt = Time.Now + GreetAfterSeconds;
        // The label depends on breed and trial flag, so it is read only after both are set.
        pet.SetPetName(ActivePetLabel());
        pet.OnDigComplete.Join(HandleDigComplete);
        // A save that has no moment yet starts with a full wait, not with a treasure at once.
        if (_save.nextTreasureUnix < 1)
            ScheduleNextTreasure();
        Log.Info($"[PetManager] Питомец заспавнен: {breed.petId} (owned={!_activePetIsTrial}, trial={_activePetIsTrial})");
        OnPetStateChanged.Raise();
    }

    /// <summary>
    /// Raises no signal; callers do so where needed. The cleared fields let TrySpawnPet, which
    /// refuses while a dog is present, go ahead right after.
    /// </summary>
    private void DespawnPet()
    {
        ActivePet?.OnDigComplete.Leave(HandleDigComplete);
        ActivePet?.Node.Destroy();
        (_activePet, _activePetData, _activePetIsTrial) = (null, null, false);
    }

    private void Respawn()
    {
        DespawnPet();
        TrySpawnPet();
    }

    private static void SaveSoon() => SaveManager.Instance?.RequestDeferredSave(SaveSeconds);

    private static void Toast(string text) => HudHintToastUI.Instance?.Show(text);

    /// <summary>The record stays the document's own: store and crates put their pets straight into it.</summary>
    public void LoadFromSave(PetSaveData? record) => (_save, _saveApplied) = (record ?? new(), true);

    public PetSaveData GetSaveData() => _save;
}
