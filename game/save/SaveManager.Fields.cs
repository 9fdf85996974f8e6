/*
 * Carries state between single managers and the save document, field by field or through a
 * manager's own load and save calls. Each Apply method pushes stored values into the manager it is
 * given, and its Collect partner reads them back into the same fields, so a value added to one
 * half needs the other. The methods are static and keep nothing between calls, though the wallet
 * and the intro also look at a second manager. The character is only applied here, and the
 * missions are only collected.
 */
namespace Quarnby;

// The sections that are no single record.
public sealed partial class SaveManager
{
    private static void ApplyWallet(PlayerWallet wallet, SaveData data)
    {
        wallet.SetMoney(data.money);
        wallet.SetGems(data.gems);
        wallet.SetChips(data.chips);
        wallet.SetLifetimeEarned(data.lifetimeEarnedMoney);
    }

    private static void CollectWallet(PlayerWallet wallet, SaveData data)
    {
        // The stake of a fist fight under way is added to the wallet's money; without a fight
        // manager it is 0. The sum is made in long and capped: 2,000,000,000 in the wallet and a
        // stake of 500,000,000 are stored as 2,147,483,647, where int would wrap to a negative
        // number.
        data.money = (int)Math.Min(int.MaxValue, (long)wallet.Money + (FistFightManager.Instance?.StakeUnderWay ?? 0));
        data.gems = wallet.Gems;
        data.chips = wallet.Chips;
        data.lifetimeEarnedMoney = wallet.LifetimeEarned;
    }

    private static void ApplyLevel(PlayerLevelSystem levels, SaveData data) =>
        levels.LoadState(data.playerLevel, data.playerExp, data.skillPoints);

    private static void CollectLevel(PlayerLevelSystem levels, SaveData data) =>
        (data.playerLevel, data.playerExp, data.skillPoints) = (levels.Level, levels.CurrentExp, levels.SkillPoints);

    private static void ApplyGuide(FtueManager guide, SaveData data)
    {
        // Only step 0 with both flags false counts as a fresh slot, and then the guide gets none
        // of the stored values. A slot at step 0 whose intro is done still goes through the three
        // calls below.
        if (data is { ftueStepIndex: 0, ftueCompleted: false, introCompleted: false })
        {
            Log.Info("FTUE: свежий слот — рестор шага пропущен, старт через GameIntroFTUE → Begin()");
            return;
        }
        guide.SetElapsedFromSave(data.ftueElapsedSeconds);
        guide.SetSkipFloorFromSave(data.ftueSkipFloor, data.ftueVersion);
        guide.SetStepFromSave(data.ftueStepIndex, data.ftueCompleted, data.ftueVersion);
    }

    private static void CollectGuide(FtueManager guide, SaveData data)
    {
        data.ftueStepIndex = guide.GetCurrentStepIndex();
        data.ftueCompleted = guide.IsFtueCompleted();
        // Stamps the running program's version, not the loaded one, because the step and the floor
        // collected here are the guide's present ones. ApplyGuide hands the version back together
        // with both.
        data.ftueVersion = FtueManager.FtueVersion;
        data.ftueElapsedSeconds = guide.ElapsedSeconds;
        data.ftueSkipFloor = guide.SkipFloorIndex;
    }

    /// <summary>
    /// The intro is done by its own flag, or when the live guide stands past its Intro step. That
    /// step is read from the guide and not from the document, so a restored step counts only once
    /// ApplyGuide has run. Without a guide the flag decides alone.
    /// </summary>
    private static void ApplyIntro(GameIntroFTUE intro, SaveData data) =>
        intro.SetIntroCompleted(data.introCompleted || FtueManager.Instance is { CurrentStep: > FtueManager.Step.Intro });

    private static void CollectIntro(GameIntroFTUE intro, SaveData data) => data.introCompleted = intro.IsIntroCompleted();

    private static void ApplyTrailers(TrailerManager trailers, SaveData data) => trailers.LoadFromSave(data.trailers);

    private static void CollectTrailers(TrailerManager trailers, SaveData data) => data.trailers = trailers.BuildSaveData();

    private static void ApplyBuildingLevels(BuildingLevelManager levels, SaveData data) =>
        levels.LoadFromSave(data.houseLevel, data.buildingLevels);

    private static void CollectBuildingLevels(BuildingLevelManager levels, SaveData data) =>
        (data.houseLevel, data.buildingLevels) = (levels.GetHouseLevelForSave(), levels.GetSaveData());

    private static void ApplyRigLimit(OilRigLimitManager limit, SaveData data) => limit.LoadFromSave(data.rigLimitPeakLeague);

    private static void CollectRigLimit(OilRigLimitManager limit, SaveData data) => data.rigLimitPeakLeague = limit.GetPeakLeagueForSave();

    private static void ApplyCompany(CompanyManager company, SaveData data)
    {
        var own = company.Data;
        own.registrationNumber = data.companyRegistrationNumber;
        own.registrationDate = data.companyRegistrationDate;
        own.totalAssetValue = data.companyAssetValue;
        own.ownedRigsCount = data.companyRigsCount;
        own.ownedVehiclesCount = data.companyVehiclesCount;
        // The figures above are set for every slot, but name and logo go through LoadFromSave, and
        // only for a registered company.
        if (data.companyRegistered)
            company.LoadFromSave(data.companyName, data.companyLogoIndex);
    }

    private static void CollectCompany(CompanyManager company, SaveData data)
    {
        var own = company.Data;
        data.companyRegistrationNumber = own.registrationNumber;
        data.companyRegistrationDate = own.registrationDate;
        data.companyAssetValue = own.totalAssetValue;
        data.companyRigsCount = own.ownedRigsCount;
        data.companyVehiclesCount = own.ownedVehiclesCount;
        // Name and logo are stored even while nothing is registered; the flag stored with them
        // decides whether ApplyCompany uses them.
        data.companyName = own.companyName;
        data.companyLogoIndex = own.logoIndex;
        data.companyRegistered = own.isRegistered;
    }

    private static void ApplyCharacter(CharacterBonusManager bonuses, SaveData data)
    {
        // A null or empty id leaves the manager's character as it is. Nothing is collected in
        // return, since SetSkin and SetSkinFromMenu write the choice into the document themselves.
        if (data.selectedCharacterId is { Length: > 0 } id)
            bonuses.SetCharacterById(id);
    }

    private static void ApplyBarrels(BarrelWarehouse warehouse, SaveData data) => warehouse.LoadBarrelCount(data.barrelWarehouseCount);

    private static void CollectBarrels(BarrelWarehouse warehouse, SaveData data) => data.barrelWarehouseCount = warehouse.BarrelCount;

    private static void ApplyAutoCollector(WarehouseAutoCollector collector, SaveData data)
    {
        collector.LoadLevel(data.warehouseAutoCollectLevel);
        collector.LoadAutoCollectEnabled(data.warehouseAutoCollectEnabled);
    }

    private static void CollectAutoCollector(WarehouseAutoCollector collector, SaveData data)
    {
        data.warehouseAutoCollectLevel = collector.CurrentLevel;
        data.warehouseAutoCollectEnabled = collector.AutoCollectEnabled;
    }

    private static void ApplyProfessions(ProfessionManager professions, SaveData data) => professions.OnSaveLoaded(data);

    private static void CollectProfessions(ProfessionManager professions, SaveData data) => data.professions = professions.GetSaveData();

    private static void ApplyItemBuffs(ItemBuffManager buffs, SaveData data) => buffs.LoadFrom(data.itemBuffs);

    private static void CollectItemBuffs(ItemBuffManager buffs, SaveData data) => buffs.WriteTo(data.itemBuffs);

    private static void ApplyRestedBuff(RestedBuffManager rested, SaveData data) => rested.LoadFrom(data.home);

    /// <summary>
    /// The manager writes into the home record that is already there, so this method does not
    /// replace what else the record holds.
    /// </summary>
    private static void CollectRestedBuff(RestedBuffManager rested, SaveData data) => rested.WriteTo(data.home);

    private static void CollectMissions(MissionManager missions, SaveData data)
    {
        // Until the manager is initialized, the missions already in the document stay, so that a
        // save made too early does not overwrite them.
        if (missions.IsInitialized)
            data.missions = missions.GetSaveData();
    }
}
