/*
 * Keeps the talents' effects as ready numbers, so that frequent reads need no walk over the
 * skills. Recompute rebuilds them: it resets the fields, works out the cap's scale and the
 * suppressed milestones, lets ApplySkill fold in the skills, then notes the active options and
 * hybrids. The static readers go through Instance and answer with a neutral value when there is no
 * manager. A change to points, choices or the active set reaches the stored numbers only with
 * another Recompute.
 */
namespace Quarnby;

// What the game reads, in every cycle, hit and step: values that only Recompute works out.
public sealed partial class TalentManager
{
    /// <summary>
    /// Slots are indexed by CharacterBonusType. GetBusMult answers 1 for a type outside the range,
    /// but a write from ApplySkill would throw, so the types written there must stay below this.
    /// </summary>
    public const int BusSize = 16;
    private const float LeastFactor = 0.05f;
    private const int DeepDrillingTier = 4;

    /// <summary>
    /// A new array holds 0, not the neutral 1, until the first Recompute, which therefore has to
    /// come before any read.
    /// </summary>
    private readonly float[] _bus = new float[BusSize];
    private readonly float[] _carrySpeed = new float[ProfessionCount];
    private readonly float[] _harvestSpeed = new float[ProfessionCount];
    private readonly float[] _respawnSpeed = new float[ProfessionCount];
    private readonly float[] _toolWear = new float[ProfessionCount];
    private readonly float[] _extraPack = new float[ProfessionCount];
    private readonly HashSet<string> _optionOn = [];
    private readonly HashSet<string> _hybridOn = [];
    private float _rigWearMult;
    private float _doubleBarrel;
    private long _offlineCapBonusSec;
    private float _nuggetBonus;
    private float _oneHit;

    public static float RigWearMult => Instance?._rigWearMult ?? 1;
    public static float DoubleBarrelChance => Instance?._doubleBarrel ?? 0;
    public static long OfflineCapBonusSeconds => Instance?._offlineCapBonusSec ?? 0;
    public static float NuggetChanceBonus => Instance?._nuggetBonus ?? 0;

    /// <summary>
    /// The set only tells whether the option is on; the number comes from Balance at each read and
    /// isn't scaled by EffectScale.
    /// </summary>
    public static int ExtraRigSlots => HasOption(TalentCatalog.OilWide) ? Balance.talentWideRigSlots : 0;
    public static float RigBuildCostMult => HasOption(TalentCatalog.OilWide) ? Balance.talentWideBuildCostMult : 1;
    public static float RigBuildTimeMult => HasOption(TalentCatalog.OilWide) ? Balance.talentWideBuildTimeMult : 1;
    public static float RigUpgradeMoneyMult => HasOption(TalentCatalog.OilDeep) ? Balance.talentDeepMoneyMult : 1;
    public static float RigRepairMult => HasHybrid("ow") ? Balance.talentRigwrightRepairMult : 1;
    public static float BuildingMaterialMult => HasHybrid("mw") ? Balance.talentContractorMaterialMult : 1;

    public static bool OilFountainActive => HasOption(TalentCatalog.OilFountain);
    public static bool OilDispatcherActive => HasOption(TalentCatalog.OilDispatcher);
    public static bool MineBlasterActive => HasOption(TalentCatalog.MineBlaster);
    public static bool MineCartActive => HasOption(TalentCatalog.MineCart);
    public static bool MineGoldVeinActive => HasOption(TalentCatalog.MineGoldVein);
    public static bool WoodSeriesActive => HasOption(TalentCatalog.WoodSeries);
    public static bool WoodSkidderActive => HasOption(TalentCatalog.WoodSkidder);
    public static bool WoodFellingActive => HasOption(TalentCatalog.WoodFelling);

    /// <summary>The talents' share of <see cref="CharacterBonusManager.GetMult"/>.</summary>
    public static float GetBusMult(CharacterBonusType type) => (uint)type < BusSize ? Instance?._bus[(int)type] ?? 1 : 1;

    /// <summary>
    /// A barrel counts before a pack; empty or missing hands give 1.
    /// </summary>
    public static float CarrySpeedMult(PlayerCarry? hands) =>
        hands is { HasBarrel: true } ? ForResource(Instance?._carrySpeed, ResourceType.Oil, 1)
        : hands?.CarriedPack is { } pack ? ForResource(Instance?._carrySpeed, pack.resourceType, 1)
        : 1;

    public static float HarvestSpeedMult(ResourceType zoneResource) => ForResource(Instance?._harvestSpeed, zoneResource, 1);

    public static float RespawnSpeedMult(ResourceType zoneResource) => ForResource(Instance?._respawnSpeed, zoneResource, 1);

    public static float ExtraPackChance(ResourceType zoneResource) => ForResource(Instance?._extraPack, zoneResource, 0);

    public static float ToolWearMult(ProfessionType profession) =>
        ProfessionUtil.IsValid(profession) ? Instance?._toolWear[(int)profession] ?? 1 : 1;

    public static float OneHitChance(ResourceType zoneResource) =>
        ProfessionUtil.TryFromResource(zoneResource, out var profession) && profession == ProfessionType.Wood ? Instance?._oneHit ?? 0 : 0;

    public static float RigTierSpeedMult(int rigTier) =>
        rigTier >= DeepDrillingTier && HasOption(TalentCatalog.OilDeep) ? Balance.talentDeepTier4SpeedMult : 1;

    /// <summary>For upgrades, tiers and tanks.</summary>
    public static float RigMaterialMult(ResourceType material)
    {
        var factor = HasOption(TalentCatalog.OilDeep) ? Balance.talentDeepMaterialMult : 1;
        // Without its hybrid a material falls through to the plain factor. Factors of 0.8 and 0.5
        // give stone 0.4, with which ApplyMaterial still asks for 1 where 1 was needed; the 0 for
        // wood makes it ask for none.
        return material switch
        {
            ResourceType.Stone or ResourceType.Metal when HasHybrid("om") => factor * Balance.talentIndustrialistMaterialMult,
            ResourceType.Wood when HasHybrid("ow") => 0,
            _ => factor,
        };
    }

    /// <summary>What is needed of a material: never less than one, unless a talent saves it whole.</summary>
    public static int ApplyMaterial(int amount, float factor) => amount < 1 || factor <= 0 ? 0 : Math.Max(1, Maths.Round(amount * factor));

    /// <summary>
    /// The order matters. ApplySkill multiplies and adds onto what it finds, so without the reset a
    /// second call would count the skills twice. UpdateScale sets the cap and the fraction that
    /// UpdateSuppression and EffectScale read, so it has to precede both.
    /// </summary>
    public void Recompute()
    {
        ResetEffects();
        UpdateScale();
        UpdateSuppression();
        // With 100 points spent under a cap of 80 the scale is 0.8, so rank 5 at 2 per point is
        // worth 8, not 10.
        foreach (var node in TalentCatalog.Nodes)
            if (GetRank(node.id) is > 0 and var rank)
                ApplySkill(node, node.perPoint * rank * EffectScale);
        _optionOn.UnionWith(TalentCatalog.Milestones.SelectMany(m => new[] { m.a.id, m.b.id }).Where(IsOptionActive));
        _hybridOn.UnionWith(TalentCatalog.Hybrids.Where(IsHybridActive).Select(h => h.id));
        // Multiplies on top of the respawn skills: 1.2 from a skill and 1.5 from the hybrid give
        // 1.8.
        if (IsHybridActive("wf"))
        {
            _respawnSpeed[(int)ProfessionType.Wood] *= Balance.talentForestryRespawnMult;
            _respawnSpeed[(int)ProfessionType.Farm] *= Balance.talentForestryRespawnMult;
        }
    }

    private static bool HasOption(string optionId) => Instance?._optionOn.Contains(optionId) ?? false;

    private static bool HasHybrid(string hybridId) => Instance?.IsHybridActive(hybridId) ?? false;

    /// <summary>
    /// Callers pass 1 for factors and 0 for chances: the answer without a manager, or for a
    /// resource that belongs to no profession.
    /// </summary>
    private static float ForResource(float[]? byProfession, ResourceType resource, float neutral) =>
        byProfession is not null && ProfessionUtil.TryFromResource(resource, out var profession) ? byProfession[(int)profession] : neutral;

    /// <summary>
    /// Factors go back to 1, chances and sums to 0, which is why _extraPack is left out of the
    /// list.
    /// </summary>
    private void ResetEffects()
    {
        foreach (var factors in (float[][])[_bus, _carrySpeed, _harvestSpeed, _respawnSpeed, _toolWear])
            Array.Fill(factors, 1);
        Array.Clear(_extraPack);
        _rigWearMult = 1;
        _doubleBarrel = 0;
        _offlineCapBonusSec = 0;
        _nuggetBonus = 0;
        _oneHit = 0;
        _optionOn.Clear();
        _hybridOn.Clear();
    }

    /// <summary>
    /// The cases take the value as percent, save for OfflineCapMinutes, which takes it as minutes
    /// and ignores the share.
    /// </summary>
    private void ApplySkill(TalentNode node, float value)
    {
        var (profession, share) = ((int)node.profession, value / 100);
        // A value of 20 gives 1.2 up and 0.8 down. From 95 on, down stays at 0.05, so wear or fuel
        // use can't become zero or negative.
        var (up, down) = (1 + share, Math.Max(LeastFactor, 1 - share));
        switch (node.effect)
        {
            case TalentEffect.RigSpeedPct:
                _bus[(int)CharacterBonusType.OilProductionSpeed] *= up;
                break;
            case TalentEffect.RigWearPct:
                _rigWearMult *= down;
                break;
            case TalentEffect.DoubleBarrelPct:
                // Chances add up and stop at 1, while factors multiply: skills of 20 and 10
                // percent give 0.3 here, but 1.32 as a speed.
                _doubleBarrel = Maths.Clamp01(_doubleBarrel + share);
                break;
            case TalentEffect.CarrySpeedPct:
                _carrySpeed[profession] *= up;
                break;
            case TalentEffect.RigFuelPct:
                _bus[(int)CharacterBonusType.RigFuelConsumption] *= down;
                break;
            case TalentEffect.OfflineCapMinutes:
                // 2.5 minutes add 150 seconds; the cast drops any fraction of a second.
                _offlineCapBonusSec += (long)(value * 60);
                break;
            case TalentEffect.HarvestSpeedPct:
                _harvestSpeed[profession] *= up;
                break;
            case TalentEffect.ToolWearPct:
                _toolWear[profession] *= down;
                break;
            case TalentEffect.ExtraPackPct:
                _extraPack[profession] = Maths.Clamp01(_extraPack[profession] + share);
                break;
            case TalentEffect.RespawnPct:
                _respawnSpeed[profession] *= up;
                break;
            case TalentEffect.NuggetChancePct:
                _nuggetBonus += share;
                break;
            case TalentEffect.OneHitPct when node.profession == ProfessionType.Wood:
                _oneHit = Maths.Clamp01(_oneHit + share);
                break;
        }
    }
}
