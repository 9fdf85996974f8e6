namespace Quarnby;

// The sections of the document and the managers that own them, in the order in which they are applied. A section without a
// line here keeps what the file holds.
public sealed partial class SaveManager
{
    private sealed record Section(string Name, Action<SaveData> Apply, Action<SaveData> Collect);

    private static readonly Section[] Sections =
    [
        new("PlayerWallet", ApplyWallet, CollectWallet),
        new("PlayerLevelSystem", ApplyLevel, CollectLevel),
        // Read by the professions themselves, once all else is applied.
        new(
            "Professions",
            static _ => { },
            static data => data.professions = ProfessionManager.Instance?.GetSaveData() ?? data.professions
        ),
        new("CharacterBonus", ApplyCharacter, static _ => { }),
        // Before the vehicles: what no longer fits into one goes to the warehouse.
        new(
            "ResourceWarehouse",
            static data => ResourceWarehouse.Instance?.LoadFromSave(data.resourceWarehouse),
            static data => data.resourceWarehouse = ResourceWarehouse.Instance?.GetSaveData() ?? data.resourceWarehouse
        ),
        new("Garage", ApplyVehicles, CollectVehicles),
        new(
            "VehicleConditions",
            static data => VehicleConditionManager.Instance?.LoadFromSave(data.vehicleConditions),
            static data => data.vehicleConditions = VehicleConditionManager.Instance?.GetSaveData() ?? data.vehicleConditions
        ),
        new(
            "VehiclePaints",
            static data => VehiclePaintManager.Instance?.LoadFromSave(data.vehiclePaints),
            static data => data.vehiclePaints = VehiclePaintManager.Instance?.GetSaveData() ?? data.vehiclePaints
        ),
        new("Player", ApplyPlayer, CollectPlayer),
        new("Rigs", ApplyRigs, CollectRigs),
        new("LooseGoods", ApplyLooseGoods, CollectLooseGoods),
        new(
            "RigLimit",
            static data => OilRigLimitManager.Instance?.LoadFromSave(data.rigLimitPeakLeague),
            static data => data.rigLimitPeakLeague = OilRigLimitManager.Instance?.GetPeakLeagueForSave() ?? data.rigLimitPeakLeague
        ),
        new(
            "GameTime",
            static data => GameTimeManager.Instance?.LoadFromSave(data.gameTime),
            static data => data.gameTime = GameTimeManager.Instance?.GetSaveData() ?? data.gameTime
        ),
    ];

    // What could not be applied is not collected either: its manager holds defaults, the document the player's progress.
    private readonly HashSet<string> _unappliedSections = [];

    private void ApplySaveData(SaveData data)
    {
        _unappliedSections.Clear();
        foreach (var section in Sections)
        {
            try
            {
                section.Apply(data);
            }
            catch (Exception failure)
            {
                _loadHadErrors = true;
                _unappliedSections.Add(section.Name);
                Log.Error($"[SaveManager] ApplySaveData: секция '{section.Name}' упала: {failure.Message}\n{failure.StackTrace}");
            }
        }
    }

    /// <summary>One failing manager costs its own news, not those of all others: its section stays as it was.</summary>
    private void CollectSaveData(SaveData data)
    {
        foreach (var section in Sections)
        {
            if (_unappliedSections.Contains(section.Name))
                continue;
            try
            {
                section.Collect(data);
            }
            catch (Exception failure)
            {
                Log.Error($"[SaveManager] CollectSaveData: секция '{section.Name}' упала: {failure.Message}\n{failure.StackTrace}");
            }
        }
        (data.market, data.skillTree) = (new(), new());
    }

    private static void ApplyWallet(SaveData data)
    {
        if (PlayerWallet.Instance is not { } wallet)
            return;
        wallet.SetMoney(data.money);
        wallet.SetGems(data.gems);
        wallet.SetChips(data.chips);
        wallet.SetLifetimeEarned(data.lifetimeEarnedMoney);
    }

    private static void CollectWallet(SaveData data)
    {
        if (PlayerWallet.Instance is not { } wallet)
            return;
        (data.money, data.gems, data.chips, data.lifetimeEarnedMoney) = (wallet.Money, wallet.Gems, wallet.Chips, wallet.LifetimeEarned);
    }

    private static void ApplyLevel(SaveData data) =>
        PlayerLevelSystem.Instance?.LoadState(data.playerLevel, data.playerExp, data.skillPoints);

    private static void CollectLevel(SaveData data)
    {
        if (PlayerLevelSystem.Instance is { } levels)
            (data.playerLevel, data.playerExp, data.skillPoints) = (levels.Level, levels.CurrentExp, levels.SkillPoints);
    }

    private static void ApplyCharacter(SaveData data)
    {
        if (data.selectedCharacterId is { Length: > 0 } id)
            CharacterBonusManager.Instance?.SetCharacterById(id);
    }
}
