namespace Quarnby;

// A new game. What was bought for real money outlives the old one.
public sealed partial class SaveManager
{
    private const string BundledTrailersRepairedMarker = "p07_bundled_trailers_repaired";

    private const int StartingCapacity = 100;

    /// <summary>Starts a new game in the main slot and writes it; a failure to write reaches the caller.</summary>
    public void CreateNewSlot(string skinId, string playerName)
    {
        _activeSlotId = MainSlotId;
        _slotDataLoaded = false;
        _appliedWorld = null;
        WipedSlotsThisSession.Remove(MainSlotId);
        var file = FileOf(MainSlotId);
        var previous = PeekSlotData(MainSlotId);
        _slotIsUnreadable = previous is null && file.Exists;
        var classId = SkinManager.ResolveClassId(skinId);
        _currentData = new SaveData
        {
            wipeGeneration = CurrentWipeGeneration,
            selectedCharacterId = classId.Length > 0 ? classId : skinId,
            selectedSkinId = skinId,
            ownedSkins = SkinsForNewGame(skinId, previous),
            purchasedIapBundles = BundlesForNewGame(previous),
            processedIapTransactions = [.. previous?.processedIapTransactions ?? []],
            pet = PetsForNewGame(previous),
            playerName = playerName,
            money = GameBalanceConfig.Instance.startMoney,
            gems = GameBalanceConfig.Instance.startGems,
            timestamp = DeviceUnix,
            worldLeftUnix = GameClock.UtcNowUnix,
            resourceWarehouse = CreateStartingWarehouse(),
            bundledTrailersRepaired = true,
            tractorPriceRefunded = true,
            ftueVersion = FtueManager.FtueVersion,
        };
        IAPManager.AppendDeviceDeliveredTransactionKeys(_currentData.processedIapTransactions);
        var hadVehicles = ApplyPendingIapVehicles(writeFile: false);
        var json = RecordJson.Write(_currentData, pretty: true);
        KeepUnreadableSlot();
        file.Write(SaveEnvelope.Wrap(json));
        // Only now: a queue emptied before a failed write would lose vehicles that were paid for.
        if (hadVehicles)
            IapVehicleLedger.Clear();
        _slotDataLoaded = true;
        PublishSlot(MainSlotId, json);
    }

    /// <summary>Sold in the store and not bought on this device: to choose it for a new game doesn't give it.</summary>
    public static bool IsUnownedIapSkin(string? skinId)
    {
        if (string.IsNullOrEmpty(skinId) || IapSkinLedger.IsOwned(skinId))
            return false;
        return SkinCatalog.Instance?.GetById(skinId)?.IsIap
            ?? CharacterBonusManager.Instance?.GetCharacterById(skinId) is { gemPrice: > 0, iapProductId.Length: > 0 };
    }

    private static List<string> SkinsForNewGame(string skinId, SaveData? previous)
    {
        List<string> skins = IsUnownedIapSkin(skinId) ? [] : [skinId];
        foreach (var owned in previous?.ownedSkins ?? [])
            if (owned.Length > 0 && !skins.Contains(owned))
                skins.Add(owned);
        IapSkinLedger.AppendTo(skins);
        return skins;
    }

    private static List<string> BundlesForNewGame(SaveData? previous)
    {
        List<string> bundles = [.. previous?.purchasedIapBundles ?? []];
        if (!bundles.Contains(BundledTrailersRepairedMarker))
            bundles.Add(BundledTrailersRepairedMarker);
        if (VipWelcomeGems.LedgerDone && !bundles.Contains(VipWelcomeGems.Marker))
            bundles.Add(VipWelcomeGems.Marker);
        return bundles;
    }

    private static PetSaveData PetsForNewGame(SaveData? previous)
    {
        var old = previous?.pet ?? new();
        var pet = new PetSaveData
        {
            ownedPetIds = [.. old.ownedPetIds],
            petName = old.petName,
            activePetId = old.activePetId,
        };
        PetLedger.AppendTo(pet.ownedPetIds);
        if (pet.activePetId.Length == 0)
            pet.activePetId = pet.ownedPetIds.FirstOrDefault("");
        return pet;
    }

    private static ResourceWarehouseSaveData CreateStartingWarehouse()
    {
        var balance = GameBalanceConfig.Instance;
        ResourceAmountData[] start =
        [
            new() { type = ResourceType.Wood, amount = balance.startWood },
            new() { type = ResourceType.Stone, amount = balance.startStone },
            new() { type = ResourceType.Metal, amount = balance.startMetal },
        ];
        return new() { capacity = StartingCapacity, resources = [.. start.Where(static s => s.amount > 0)] };
    }
}
