namespace Quarnby;

// Skins, emotes and pets: who owns them, and how they get into the document.
public sealed partial class SaveManager
{
    public bool IsSkinOwned(string? skinId) =>
        _currentData is { } data
        && !string.IsNullOrEmpty(skinId)
        && (skinId == data.selectedCharacterId || skinId == data.selectedSkinId || data.ownedSkins.Contains(skinId));

    public bool IsEmoteOwned(string? emoteId) => Holds(_currentData?.ownedEmotes, emoteId);

    public bool IsPetOwned(string? petId) => Holds(_currentData?.pet.ownedPetIds, petId);

    /// <summary>The listed skins, and those that are owned by being chosen.</summary>
    public static List<string> GetEffectiveOwnedSkins(SaveData data)
    {
        List<string> skins = [.. data.ownedSkins];
        AddOnce(skins, data.selectedCharacterId);
        AddOnce(skins, data.selectedSkinId);
        return skins;
    }

    /// <param name="saveNow">Then it is true only when the disk has the grant, which is otherwise taken back.</param>
    public bool GrantSkin(string? skinId, bool saveNow) =>
        !string.IsNullOrEmpty(skinId)
        && CurrentDocumentFor(nameof(GrantSkin)) is { } data
        && (IsSkinOwned(skinId) || Grant(nameof(GrantSkin), data, data.ownedSkins, skinId, saveNow));

    /// <inheritdoc cref="GrantSkin"/>
    public bool GrantEmote(string? emoteId, bool saveNow) =>
        !string.IsNullOrEmpty(emoteId)
        && CurrentDocumentFor(nameof(GrantEmote)) is { } data
        && (IsEmoteOwned(emoteId) || Grant(nameof(GrantEmote), data, data.ownedEmotes, emoteId, saveNow));

    /// <inheritdoc cref="GrantSkin"/>
    public bool GrantPet(string? petId, bool saveNow)
    {
        if (string.IsNullOrEmpty(petId) || CurrentDocumentFor(nameof(GrantPet)) is not { } data)
            return false;
        if (IsPetOwned(petId))
            return true;
        var undo = AddPet(data, petId);
        return !saveNow || TrySaveGrant(nameof(GrantPet), data, undo);
    }

    public bool GrantPetFromMenu(string? petId) =>
        !string.IsNullOrEmpty(petId)
        && HasDocumentFor(nameof(GrantPetFromMenu), out var data)
        && (IsPetOwned(petId) || TryWriteGrant(nameof(GrantPetFromMenu), data, AddPet(data, petId)));

    /// <summary>Pays with the gems in the slot. A skin that is owned costs nothing.</summary>
    public bool TryPurchaseSkin(string? skinId, int gemsCost) => TryBuySkin(nameof(TryPurchaseSkin), skinId, 0, gemsCost);

    public bool TryPurchaseSkinWithMoney(string? skinId, int moneyCost) =>
        TryBuySkin(nameof(TryPurchaseSkinWithMoney), skinId, moneyCost, 0);

    /// <summary>Chooses the skin and its class in the live document, and writes it. Ownership is the caller's matter.</summary>
    public bool SetSkin(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId) || _currentData is not { } data || !IsSlotActive)
            return false;
        if (ClassOfSkin(nameof(SetSkin), skinId) is not { } classId)
            return false;
        var before = (data.selectedSkinId, data.selectedCharacterId);
        if (before == (skinId, classId))
            return true;
        (data.selectedSkinId, data.selectedCharacterId) = (skinId, classId);
        return TrySaveGrant(nameof(SetSkin), data, undo: () => (data.selectedSkinId, data.selectedCharacterId) = before);
    }

    /// <summary>As <see cref="SetSkin"/>, for a slot that need not be loaded.</summary>
    public bool SetSkinFromMenu(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId))
            return false;
        if (IsGameplaySceneActive)
            return SetSkin(skinId);
        if (ClassOfSkin(nameof(SetSkinFromMenu), skinId) is not { } classId)
            return false;
        if (AccountSessionGuard.BlocksSaves || PeekSlotData(MainSlotId) is not { } stored)
        {
            Log.Warning("[SaveManager] SetSkinFromMenu: нет сейва");
            return false;
        }
        var live = _activeSlotId == MainSlotId && _slotDataLoaded ? _currentData : null;
        string? json = null;
        if (stored.selectedSkinId != skinId || stored.selectedCharacterId != classId)
        {
            (stored.selectedSkinId, stored.selectedCharacterId) = (skinId, classId);
            if (!TryWriteDocument(nameof(SetSkinFromMenu), GetSlotPath(MainSlotId), stored, out json))
                return false;
            live?.timestamp = stored.timestamp;
        }
        if (live is not null)
            (live.selectedSkinId, live.selectedCharacterId) = (skinId, classId);
        if (json is null)
            return true;
        PublishSlot(MainSlotId, json, fullRebuild: live is null);
        return true;
    }

    private static string? ClassOfSkin(string operation, string skinId)
    {
        if (SkinManager.ResolveClassId(skinId) is { Length: > 0 } classId)
            return classId;
        Log.Warning($"[SaveManager] {operation}: неизвестный скин '{skinId}'");
        return null;
    }

    private bool TryBuySkin(string grant, string? skinId, int money, int gems)
    {
        if (money < 0 || gems < 0 || string.IsNullOrEmpty(skinId) || !HasDocumentFor(grant, out var data))
            return false;
        if (IsSkinOwned(skinId))
            return true;
        if ((money > 0 && data.money < money) || data.gems < gems)
            return false;
        var balances = Balances.Of(data);
        data.money -= money;
        data.gems -= gems;
        data.ownedSkins.Add(skinId);
        return TryWriteGrant(
            grant,
            data,
            undo: () =>
            {
                balances.PutBack(data);
                data.ownedSkins.Remove(skinId);
            }
        );
    }

    private bool Grant(string grant, SaveData data, List<string> owned, string id, bool saveNow)
    {
        owned.Add(id);
        return !saveNow || TrySaveGrant(grant, data, undo: () => owned.Remove(id));
    }

    /// <summary>The first pet becomes the active one. Gives the way to take both back.</summary>
    private static Action AddPet(SaveData data, string petId)
    {
        var active = data.pet.activePetId;
        data.pet.ownedPetIds.Add(petId);
        if (active.Length == 0)
            data.pet.activePetId = petId;
        return () =>
        {
            data.pet.ownedPetIds.Remove(petId);
            data.pet.activePetId = active;
        };
    }

    /// <summary>Saves the world where there is one, and else writes the document as it is; or takes the change back.</summary>
    private bool TrySaveGrant(string grant, SaveData data, Action undo)
    {
        if (CanSaveNow && IsGameplaySceneActive)
        {
            if (Save())
                return true;
        }
        // The empty document that a failed load leaves must not take the place of the file.
        else if (HasLoadedSlotData && !AccountSessionGuard.BlocksSaves)
            return TryWriteGrant(grant, data, undo);
        undo();
        return false;
    }
}
