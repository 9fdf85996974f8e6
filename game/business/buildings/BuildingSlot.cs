/*
 * Carries one lot from empty through construction to built. StartConstruction pays and notes the
 * start time, Frame derives progress from the clock, and ForceComplete ends the work, whether time
 * ran out or gems were paid. SetState is the usual way to change state and refreshes the visuals
 * before it raises its signal; LoadFromSave writes the fields directly. The slot registers itself
 * with ConstructionManager, which also supplies the data for a building that stands from the
 * start.
 */
namespace Quarnby;

/// <summary>A lot for one building. It grows by the game's clock: sleep brings it on, time away doesn't.</summary>
public sealed partial class BuildingSlot : Component
{
    private const float HeardFrom = 8,
        HeardTo = 55,
        LeastSpeed = 0.01f;

    /// <summary>Its key in the save.</summary>
    public string slotId = "";

    /// <summary>None: any kind.</summary>
    public BuildingType allowedBuildingType;
    public BuildingType preBuiltBuilding;
    public float gemsPerMinute = 1;

    /// <summary>
    /// In minutes on the same scale as Now, so the two can be subtracted.
    /// </summary>
    private float _constructionStartTime;
    /// <summary>
    /// LoadFromSave handles the pre-built building itself, so Started leaves a loaded slot alone.
    /// </summary>
    private bool _loadedFromSave;

    public Signal<BuildingSlot, BuildingState> OnStateChanged { get; } = new();
    public Signal<BuildingSlot, BuildingType> OnConstructionCompleted { get; } = new();

    public string SlotId => slotId;
    public BuildingType AllowedBuildingType => allowedBuildingType;
    public BuildingState State { get; private set; }
    public BuildingType BuildingType { get; private set; }

    /// <summary>None also for a saved kind that the catalog lacks.</summary>
    public BuildingData? BuildingData { get; private set; }
    public float ConstructionProgress { get; private set; }

    public bool IsEmpty => State == BuildingState.Empty;
    public bool IsBuilding => State == BuildingState.InProgress;
    public bool IsBuilt => State == BuildingState.Built;

    /// <summary>
    /// What is left of the full time: 30 minutes at progress 0.4 leave 18.
    /// </summary>
    public float RemainingMinutes =>
        IsBuilding && BuildingData is { } data ? MathF.Max(0, MinutesFor(data) * (1 - ConstructionProgress)) : 0;

    public int SpeedUpGemCost => IsBuilding ? GemSpeedUpHelper.GetSpeedUpPrice(RemainingMinutes, gemsPerMinute) : 0;

    /// <summary>
    /// Minutes on one running scale: day 2 at 3:30 is 2880 + 180 + 30 = 3090. Without a game clock,
    /// the engine's time in seconds is turned into minutes.
    /// </summary>
    private static float Now =>
        GameTimeManager.Instance is { } clock
            ? (clock.CurrentDay * 1440) + (clock.CurrentHour * 60) + clock.CurrentMinute
            : (float)(Time.Now / 60);

    protected override void Created()
    {
        if (slotId.Length == 0)
            slotId = $"slot_{Node.Name}_{GetHashCode()}";
        ConstructionManager.Instance?.RegisterSlot(this);
        // Does nothing while the manager is missing; Started tries again.
        ApplyPreBuiltIfNeeded();
    }

    protected override void Started()
    {
        // The manager may have come after the slot.
        ConstructionManager.Instance?.RegisterSlot(this);
        // True only if the building was placed just now. One already placed in Created gives
        // false, and the unlocks aren't refreshed from here.
        if (!_loadedFromSave && ApplyPreBuiltIfNeeded())
            ConstructionManager.Instance?.RefreshUnlocks();
        Listen(LocalizationManager.OnLanguageChanged, UpdateVisuals);
        UpdateVisuals();
    }

    protected override void Frame()
    {
        if (!IsBuilding || BuildingData is not { } data)
            return;
        var total = MinutesFor(data);
        // Measured from the start rather than added up, so a jump of the clock counts in a single
        // frame. The full time is asked for anew too: 30 of 60 minutes is 0.5, but if the speed
        // bonus doubles, 30 of 30 ends the work. A time of 0 finishes at once and avoids a
        // division by zero.
        ConstructionProgress = total <= 0 ? 1 : Maths.Clamp01((Now - _constructionStartTime) / total);
        ShowProgress();
        if (ConstructionProgress >= 1)
            ForceComplete();
    }

    protected override void Destroyed() => ConstructionManager.Instance?.UnregisterSlot(this);

    /// <summary>Pays and begins. Others go through <see cref="ConstructionManager.StartConstruction"/>, which also announces and saves it.</summary>
    public bool StartConstruction(BuildingData? data)
    {
        // All refusals come before the payment, so an occupied lot or a wrong kind costs nothing.
        if (data is null || !IsEmpty || (allowedBuildingType != BuildingType.None && allowedBuildingType != data.buildingType))
            return false;
        if (!data.TrySpendResources())
            return false;
        // Building and start time are set before SetState, whose visuals and listeners already
        // read them.
        Hold(data, progress: 0);
        _constructionStartTime = Now;
        SetState(BuildingState.InProgress);
        GameSfx.Play3D("build_start", Node.Position, 1, HeardFrom, HeardTo);
        return true;
    }

    public void ForceComplete()
    {
        // Makes a second call do nothing, so the capacity bonus and the news of completion come
        // once per construction.
        if (!IsBuilding)
            return;
        ConstructionProgress = 1;
        SetState(BuildingState.Built);
        // Only here: the warehouse saves its capacity itself.
        if (BuildingData is { warehouseCapacityBonus: > 0 and var bonus })
            ResourceWarehouse.Instance?.AddCapacity(bonus);
        GameSfx.Play3D("build_complete", Node.Position, 0.5f, HeardFrom, HeardTo);
        OnConstructionCompleted.Raise(this, BuildingType);
        ConstructionManager.Instance?.NotifyConstructionCompleted(this);
    }

    /// <summary>True when the question has opened.</summary>
    public bool TrySpeedUpWithGems()
    {
        if (!IsBuilding || BuildingData is not { } data)
            return false;
        // Kept for a refund, because SpeedUpGemCost is 0 once the building stands.
        var charged = SpeedUpGemCost;
        return GemSpeedUpHelper.RequestSpeedUp(
            Loc.Get("build_speedup_title"),
            Loc.Get("build_speedup_desc", Loc.Get(data.displayName)),
            RemainingMinutes,
            () => FinishOrRefund(charged),
            gemsPerMinute,
            "construction"
        );
    }

    /// <summary>Without cost, effects or news of a completion.</summary>
    public void SetBuilt(BuildingData? data)
    {
        // Null leaves the slot as it was, and ApplyPreBuiltIfNeeded relies on that for a kind
        // missing from the catalog.
        if (data is null)
            return;
        Hold(data, progress: 1);
        SetState(BuildingState.Built);
    }

    public void Clear()
    {
        Hold(null, progress: 0);
        SetState(BuildingState.Empty);
    }

    private static float MinutesFor(BuildingData data)
    {
        // Speed divides time: 60 minutes at 1.5 take 40. The lower bound keeps a multiplier of 0
        // or less from giving an endless or negative time.
        var usual =
            data.constructionTimeMinutes / MathF.Max(CharacterBonusManager.GetMult(CharacterBonusType.ConstructionSpeed), LeastSpeed);
        // A negative answer means no override. Otherwise it can only shorten the time, and 0 makes
        // the construction immediate.
        var guided = FtueGates.ConstructionTimeOverrideMinutes(data.buildingType);
        return guided >= 0 ? MathF.Min(guided, usual) : usual;
    }

    private void Hold(BuildingData? data, float progress)
    {
        // Leaves State alone, so callers follow up with SetState.
        BuildingData = data;
        BuildingType = data?.buildingType ?? BuildingType.None;
        ConstructionProgress = progress;
    }

    private void FinishOrRefund(int gems)
    {
        // The confirmation arrives later, and the lot may have been finished, cleared or destroyed
        // in the meantime. The gems then go back.
        if (!IsDestroyed && IsBuilding)
        {
            ForceComplete();
            return;
        }
        PlayerWallet.Instance?.AddGems(gems);
        Log.Warning($"[BuildingSlot] Здание уже достроено к моменту подтверждения ускорения — возврат {gems} слитков");
    }

    private void SetState(BuildingState state)
    {
        // Setting the same state again neither redraws nor signals.
        if (State == state)
            return;
        State = state;
        UpdateVisuals();
        OnStateChanged.Raise(this, state);
    }

    private bool ApplyPreBuiltIfNeeded()
    {
        // A built lot keeps its building, even one of another kind. A lot that is empty or under
        // construction is turned into the pre-built one.
        if (preBuiltBuilding == BuildingType.None || IsBuilt || ConstructionManager.Instance is not { } manager)
            return false;
        var data = manager.GetBuildingData(preBuiltBuilding);
        if (data is null)
            Log.Warning(
                $"[BuildingSlot:{slotId}] Pre-built {preBuiltBuilding} нет в buildingCatalog ConstructionManager — слот остаётся {State}"
            );
        SetBuilt(data);
        return data is not null;
    }

    public void LoadFromSave(BuildingSlotSaveData saved, BuildingData? data)
    {
        _loadedFromSave = true;
        // The kind comes from the save, not from data, so one that the catalog lacks survives and
        // is written back by GetSaveData.
        BuildingType = saved.buildingType;
        BuildingData = data;
        ConstructionProgress = saved.constructionProgress;
        _constructionStartTime = saved.constructionStartTime;
        // Assigned directly, so restoring the state raises no OnStateChanged. That is why the
        // visuals are updated by hand below.
        State = saved.state;
        ApplyPreBuiltIfNeeded();
        UpdateVisuals();
    }

    public BuildingSlotSaveData GetSaveData() =>
        new()
        {
            slotId = slotId,
            state = State,
            buildingType = BuildingType,
            constructionProgress = ConstructionProgress,
            constructionStartTime = _constructionStartTime,
        };
}
