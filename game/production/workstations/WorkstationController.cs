namespace Quarnby;

/// <summary>
/// A belt machine. Packs ride to its process point and drop into a buffer; when that holds what the recipe takes, a cycle
/// runs, and its products ride to the belt's end. It sleeps while nothing moves.
/// </summary>
public sealed partial class WorkstationController : Component, ISaved<WorkstationSaveData>
{
    private const float ShortestCycle = 0.1f;
    private const float SaveDelay = 10;
    private const float SoundNear = 4,
        SoundFar = 30,
        SoundInterval = 0.1f,
        LoopVolume = 0.8f;

    private static readonly List<WorkstationController> s_all = [];

    /// <summary>Those that stand and are switched on.</summary>
    public static IReadOnlyList<WorkstationController> All => s_all;

    /// <summary>So many units were made, here or in the mini factory.</summary>
    public static Signal<ResourceType, int> OnResourceProduced { get; } = new();
    public static Signal<WorkstationController, ResourceType> OnInputAccepted { get; } = new();

    public WorkstationRecipe?[] recipeCatalog = [];
    public string titleKey = "ws_sawmill_title";

    /// <summary>Shown while a cycle runs.</summary>
    public Node? workingFx;
    public string workLoopSfxId = "workstation_loop";
    public string putSfxId = "conveyor_put";
    public string outputSfxId = "workstation_output";

    public Signal OnStateChanged { get; } = new();

    public string TitleKey => titleKey;
    public string Title => Loc.GetOr(titleKey, "Станок");
    public bool IsAwake { get; private set; }
    public bool IsProcessing { get; private set; }

    /// <summary>Products of the finished cycle that aren't on the belt yet.</summary>
    public int PendingOutputCount { get; private set; }

    public bool IsBusy => IsProcessing || InputCount > 0 || PendingOutputCount > 0;

    /// <summary>The buffer doesn't count.</summary>
    public bool IsBeltEmpty => !IsBusy && OutputCount == 0;
    public bool HasBufferedInputs => _buffer.Types.Count > 0;
    public bool IsOutputBlocked => PendingOutputCount > 0 && OutputCount >= OutputCapacity;

    public int ProductsPerCycle => Math.Max(1, SelectedRecipe?.outputAmount ?? 1);

    /// <summary>From an empty belt until it is full: those whose products find room, one that is finished and one that waits.</summary>
    public int PacksAtOnce => (OutputCapacity / ProductsPerCycle) + 2;

    /// <summary>What waits to be worked on will wait until somebody takes products off the belt's end.</summary>
    public bool TakesNoMore =>
        (InputCount > 0 || HasBufferedInputs) && OutputCount + PendingOutputCount + (IsProcessing ? ProductsPerCycle : 0) > OutputCapacity;

    /// <summary>So many more until the belt is full; one always finds room as long as it turns.</summary>
    public int PacksLeft => TakesNoMore ? 0 : Math.Max(1, PacksAtOnce - ((CountComing() + ProductsPerCycle - 1) / ProductsPerCycle));

    public ResourceType FrontOutputResource => OutputCount > 0 ? _outputs[0].Type : SelectedRecipe?.outputResource ?? ResourceType.Wood;

    public float ProcessProgress01 =>
        IsProcessing && _selectedRecipe is { } recipe ? Maths.Clamp01(_processElapsed / GetCycleSeconds(recipe)) : 0;

    private readonly ResourceCounts _buffer = new();

    /// <summary>Never none, and never changed, while the machine holds work.</summary>
    private WorkstationRecipe? _selectedRecipe;
    private float _processElapsed;
    private SoundSource? _workLoopAudio;

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        s_all.Clear();
    }

    protected override void Activated() => s_all.Add(this);

    protected override void Started()
    {
        if (!IsConfigured)
            Log.Warning($"[WorkstationController] '{Node.Name}': не заданы beltStart/beltEnd — лента не работает.", this);
        // One that was switched off during the load, or is built only now.
        if (!IsLoaded)
            TryLoadFromCurrentSave();
        Listen(GameLoop.Slept, CountSleepAsAway);
    }

    protected override void Frame()
    {
        if (!IsAwake)
            return;
        SettleTimeAway();
        IsAwake = IsConfigured && Simulate(Time.Delta);
    }

    protected override void Deactivated()
    {
        s_all.Remove(this);
        ShowWork(false);
    }

    public static void NotifyProduced(ResourceType type, int amount)
    {
        if (amount > 0)
            OnResourceProduced.Raise(type, amount);
    }

    public static float GetCycleSeconds(WorkstationRecipe? recipe) => recipe is null ? 0 : MathF.Max(ShortestCycle, recipe.craftSeconds);

    /// <summary>What is on the belt, and what will come of all that was laid there.</summary>
    public int CountComing() => OutputCount + CountInWork();

    /// <summary>Without those that were made already.</summary>
    public int CountInWork() =>
        PendingOutputCount
        + (
            SelectedRecipe is { } recipe
                ? ProductsPerCycle * (GetBufferCount(recipe.PrimaryInput) + InputCount + (IsProcessing ? 1 : 0))
                : 0
        );

    public int GetBufferCount(ResourceType type) => _buffer[type];

    public void WakeSimulation() => IsAwake = true;

    /// <summary>True if anything changed.</summary>
    private bool Simulate(float seconds)
    {
        var step = seconds * beltSpeed;
        var changed = Advance(_outputs, BeltLength, step);
        changed |= TryAbsorbInput();
        changed |= _selectedRecipe is { } recipe && Work(recipe, seconds);
        return Advance(_inputs, ProcessDistance, step) | changed;
    }

    private bool TryAbsorbInput()
    {
        if (InputCount == 0 || _inputs[0].Travelled < ProcessDistance - ArrivalMargin)
            return false;
        AbsorbFrontInput();
        OnStateChanged.Raise();
        return true;
    }

    private void AbsorbFrontInput()
    {
        var item = _inputs[0];
        _inputs.RemoveAt(0);
        item.Pack.Live?.Node.Destroy();
        _buffer.Add(item.Type, 1);
    }

    private bool Work(WorkstationRecipe recipe, float seconds)
    {
        if (PendingOutputCount > 0)
        {
            if (IsOutputBlocked)
                return false;
            if (OutputCount == 0 || _outputs[^1].Travelled >= ProcessDistance + packSpacing)
                EmitProduct(recipe);
            return true;
        }
        if (!IsProcessing)
        {
            if (!TryBeginCycle(recipe))
                return false;
            AnnounceCycle();
        }
        else if ((_processElapsed += seconds) >= GetCycleSeconds(recipe))
        {
            EndCycle(recipe);
            AnnounceCycle();
            RequestSave();
        }
        return true;
    }

    private bool TryBeginCycle(WorkstationRecipe recipe)
    {
        for (var i = 0; i < recipe.InputCount; i++)
        {
            recipe.GetInput(i, out var resource, out _);
            if (_buffer[resource] < recipe.RequiredAmount(resource))
                return false;
        }
        foreach (var (resource, amount) in recipe.InputLines)
            _buffer.Take(resource, amount);
        (IsProcessing, _processElapsed) = (true, 0);
        return true;
    }

    private void EndCycle(WorkstationRecipe recipe) =>
        (IsProcessing, _processElapsed, PendingOutputCount) = (false, 0, Math.Max(1, recipe.outputAmount));

    private void AnnounceCycle()
    {
        ShowWork(IsProcessing);
        OnStateChanged.Raise();
    }

    private void EmitProduct(WorkstationRecipe recipe)
    {
        PlaceProduct(recipe, ProcessDistance);
        PlaySfx(outputSfxId, "rig_barrel_spawn", ProcessPos);
        if (PendingOutputCount == 0)
            RequestSave();
        OnStateChanged.Raise();
    }

    /// <summary>It is reported last: whoever hears of it may save, and must find it in one place only.</summary>
    private void PlaceProduct(WorkstationRecipe recipe, float travelled)
    {
        var type = recipe.outputResource;
        PendingOutputCount--;
        var pack = CreatePack(type);
        if (pack is null)
            ResourceWarehouse.Instance?.AddResource(type, 1);
        else
            _outputs.Add(PutOnBelt(pack, travelled));
        FireProduced(recipe, pack?.Units ?? 1);
    }

    /// <summary>Tells of the units and gives their experience, also for the mini factory.</summary>
    internal static void FireProduced(WorkstationRecipe recipe, int units)
    {
        NotifyProduced(recipe.outputResource, units);
        if (recipe.useXpProfession)
            PlayerLevelSystem.Instance?.AddExp(units, recipe.xpProfession);
        else
            PlayerLevelSystem.Instance?.AddExp(units, recipe.outputResource);
    }

    private static void RequestSave() => SaveManager.Instance?.RequestDeferredSave(SaveDelay);

    private void ShowWork(bool isWorking)
    {
        workingFx.Live?.IsActive = isWorking;
        if (!isWorking)
        {
            _workLoopAudio.Live?.Stop();
            return;
        }
        var id = GameSfx.KnownOr(workLoopSfxId, "build_loop");
        _workLoopAudio ??= GameSfx.CreateLoop3D(id, processPoint ?? Node, LoopVolume, SoundNear, SoundFar, playNow: false);
        if (_workLoopAudio is { IsPlaying: false })
            _workLoopAudio.Play();
    }

    private static void PlaySfx(string id, string fallbackId, Vector3 position) =>
        GameSfx.Play3D(GameSfx.KnownOr(id, fallbackId), position, 1, SoundNear, SoundFar, SoundInterval);
}
