/*
 * Holds the tools in _slots, one place for each kind, and applies chopping to them. SpeedMult is
 * asked as a chop starts and may take fuel; OnChopCompleted then burns fuel and wears the tool. A
 * change to a slot ends in Changed, which rebuilds the cached prompt texts, raises Version and
 * signals the listeners, followed by a save at once or a deferred one. Loading calls Changed
 * without saving.
 */
namespace Quarnby;

/// <summary>The player's axe and pickaxe: one of each at most, with its wear and its fuel.</summary>
public sealed partial class ToolManager : Manager<ToolManager>, ISaved<ToolSaveData>
{
    private const float SaveDelay = 10;
    private const float FuelHintPause = 20;

    private static readonly HarvestToolKind[] Kinds = Enum.GetValues<HarvestToolKind>();

    public sealed class ToolInstance(ToolDef def, int durability, int fuel = 0)
    {
        public readonly ToolDef def = def;
        public int durability = durability;

        /// <summary>Chops left on the unit of fuel that was last put in.</summary>
        public int fuel = fuel;

        public bool IsBroken => durability < 1;
        public int MaxDurability => ToolCatalog.MaxDurability(def.tier);
    }

    /// <summary>Rises with every change of a tool or of the language: displays compare it to know when to redraw.</summary>
    public static int Version { get; private set; }

    public Signal OnToolsChanged { get; } = new();
    public Signal<ToolInstance> OnToolBroken { get; } = new();

    public float BrokenSpeedMult => Balance.toolBrokenSpeedMult;
    /// <summary>
    /// At least 1, or TryRefuel would spend a unit and leave the tool empty.
    /// </summary>
    public int ChopsPerFuel => Math.Max(1, Balance.toolPoweredChopsPerFuel);
    public bool AnyBroken => Array.Exists(_slots, static tool => tool is { IsBroken: true });

    private readonly ToolInstance?[] _slots = new ToolInstance?[ToolCatalog.KindCount];
    /// <summary>
    /// Ready texts, so PromptSuffix needs no formatting when a prompt asks. They hold translated
    /// words, hence the rebuild on a change of language.
    /// </summary>
    private readonly string?[] _suffix = new string?[ToolCatalog.KindCount];
    private readonly double[] _nextFuelHint = new double[ToolCatalog.KindCount];

    private static GameBalanceConfig Balance => GameBalanceConfig.Instance;

    protected override void Activated() => WhileActive.Listen(LocalizationManager.OnLanguageChanged, RebuildSuffixes);

    protected override void Started()
    {
        Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, GrantOnPermit);
        ScheduleStarterCheck();
    }

    /// <summary>
    /// Gives null for an empty slot and also for a kind outside the array.
    /// </summary>
    public ToolInstance? GetTool(HarvestToolKind kind) => _slots.ElementAtOrDefault((int)kind);

    /// <summary>What a node's prompt says about the tool.</summary>
    public static string PromptSuffix(HarvestToolKind kind) => Instance?._suffix.ElementAtOrDefault((int)kind) ?? "";

    public static int FuelInWarehouse(ToolDef? def) => def is { UsesFuel: true } ? ResourceWarehouse.Instance?.GetAmount(def.fuel) ?? 0 : 0;

    /// <summary>
    /// Goes through SpeedMult, so it may spend fuel; use PreviewSpeedMult for display. Without a
    /// manager it gives 1, the same as with no tool.
    /// </summary>
    public static float SpeedMultStatic(HarvestToolKind kind) => Instance?.SpeedMult(kind) ?? 1;

    /// <summary>For a chop that starts now: an empty powered tool takes fuel from the warehouse.</summary>
    public float SpeedMult(HarvestToolKind kind)
    {
        var tool = GetTool(kind);
        // A broken tool takes no fuel, since its speed would stay at BrokenSpeedMult anyway.
        if (tool is { IsBroken: false } && !TryRefuel(tool))
            HintNoFuel(tool);
        return PreviewSpeedMult(tool);
    }

    /// <summary>Takes nothing and says nothing.</summary>
    public float PreviewSpeedMult(ToolInstance? tool) =>
        tool switch
        {
            null => 1,
            { IsBroken: true } => BrokenSpeedMult,
            { def.UsesFuel: true, fuel: < 1 } when FuelInWarehouse(tool.def) < 1 => ToolCatalog.SpeedMult(ToolTier.Steel),
            _ => ToolCatalog.SpeedMult(tool.def.tier),
        };

    /// <summary>True also for a tool that needs none.</summary>
    public bool TryRefuel(ToolInstance tool)
    {
        // A new unit is taken only at 0, so what is left of the last one isn't lost when fuel is
        // set to ChopsPerFuel.
        if (!tool.def.UsesFuel || tool.fuel > 0)
            return true;
        if (ResourceWarehouse.Instance?.TrySpendResource(tool.def.fuel, 1) != true)
            return false;
        tool.fuel = ChopsPerFuel;
        ChangedAndSaveSoon();
        return true;
    }

    public static void NotifyChop(HarvestToolKind kind) => Instance?.OnChopCompleted(kind);

    public void OnChopCompleted(HarvestToolKind kind)
    {
        if (GetTool(kind) is not { } tool)
            return;
        // Both are settled before anything is changed. Fuel burns even in a broken tool, while
        // wear needs an unbroken one and a hit from Chance.Of.
        var burns = tool is { def.UsesFuel: true, fuel: > 0 };
        var wears = !tool.IsBroken && Chance.Of(TalentManager.ToolWearMult(ToolCatalog.ProfessionOf(kind)));
        if (burns)
            tool.fuel--;
        // The decrement runs only if wears is true, so durability starts at 1 or more and can't
        // fall below 0. Going from 1 to 0 announces the break once; later chops find the tool
        // broken and don't wear it.
        if (wears && --tool.durability == 0)
            AnnounceBroken(tool);
        if (burns || wears)
            ChangedAndSaveSoon();
    }

    public void DebugBreakAll()
    {
        foreach (var tool in _slots)
            if (tool is { IsBroken: false })
            {
                tool.durability = 0;
                AnnounceBroken(tool);
            }
        ChangedAndSaveNow();
    }

    private void HintNoFuel(ToolInstance tool)
    {
        // A ref into the array, so the assignment below moves the time for this kind. Without the
        // pause, the hint would come with every chop made without fuel.
        ref var next = ref _nextFuelHint[(int)tool.def.kind];
        if (Time.RealNow < next)
            return;
        next = Time.RealNow + FuelHintPause;
        var fuel = ResourceWarehouse.NameOf(tool.def.fuel);
        Announce(
            Loc.GetOr("tool_toast_no_fuel", "{0}: нет топлива ({1}) на складе — работает как стальной", ToolCatalog.Title(tool.def), fuel)
        );
    }

    /// <summary>
    /// Runs with durability already at 0 but before Changed, so listeners of OnToolBroken still see
    /// the old Version and prompt suffix.
    /// </summary>
    private void AnnounceBroken(ToolInstance tool)
    {
        AnalyticsManager.Track("tool_break", AnalyticsParam.Of("tool", tool.def.id));
        OnToolBroken.Raise(tool);
        var title = ToolCatalog.Title(tool.def);
        Announce(Loc.GetOr("tool_toast_broken", "Инструмент сломался: {0}. Работа вдвое медленнее — почините его в инвентаре", title));
    }

    private void RebuildSuffixes()
    {
        foreach (var kind in Kinds)
            _suffix[(int)kind] = GetTool(kind) switch
            {
                null => "",
                { IsBroken: true } tool => Loc.GetOr("tool_prompt_broken", "  ·  {0} сломан (×0.5)", ToolCatalog.Title(tool.def)),
                var tool => Loc.GetOr(
                    "tool_prompt_suffix",
                    "  ·  {0} {1}/{2}",
                    ToolCatalog.Title(tool.def),
                    tool.durability,
                    tool.MaxDurability
                ),
            };
        // Raised after the texts are rebuilt, so a display that sees the new number reads finished
        // suffixes.
        Version++;
    }

    private void Changed()
    {
        // Suffixes come before the signal, because listeners may read them at once.
        RebuildSuffixes();
        OnToolsChanged.Raise();
    }

    /// <summary>
    /// For chops and fuel, which change too often for a save each time.
    /// </summary>
    private void ChangedAndSaveSoon()
    {
        Changed();
        SaveManager.Instance?.RequestDeferredSave(SaveDelay);
    }

    /// <summary>
    /// For changes that were paid for, so that the payment and its result are saved together.
    /// </summary>
    private void ChangedAndSaveNow()
    {
        Changed();
        SaveManager.Instance?.QuickSave();
    }

    /// <summary>A tool comes, wears out or breaks while the player does something else.</summary>
    private static void Announce(string text) => HudHintToastUI.Instance?.ShowNext(text);
}
