/*
 * Decides whether a new tool may enter its slot, and puts it there. EvaluateCraft compares the
 * wanted tool with the owned one, and AddTool acts on that verdict, fills the slot through
 * PutFresh, announces and saves. TryBuyBasic takes the money before it calls AddTool. Starter
 * tools are granted by GrantStarterTools, which runs a frame after start or load and again when a
 * permit is unlocked; _starterGranted keeps a kind from being granted twice.
 */
namespace Quarnby;

// Where tools come from: the factory, the seller's shop, and his gift with the first permit.
public sealed partial class ToolManager
{
    private const string StarterSource = "starter";

    /// <summary>The first three allow crafting.</summary>
    public enum CraftVerdict
    {
        NewTool,
        Upgrade,
        Replace,
        BlockedIntact,
        BlockedBetterOwned,
        Unknown,
    }

    /// <summary>
    /// Indexed by HarvestToolKind and saved with the tools. A flag also goes up when the slot was
    /// already filled and nothing was handed out.
    /// </summary>
    private readonly bool[] _starterGranted = new bool[ToolCatalog.KindCount];
    private Routine? _starterRoutine;

    private static string SameIntactText => Loc.GetOr("tool_err_same_intact", "Такой инструмент у вас уже есть и ещё цел");

    public CraftVerdict EvaluateCraft(string? toolId)
    {
        if (ToolCatalog.Get(toolId) is not { } def)
            return CraftVerdict.Unknown;
        // Tier is compared before wear, so a broken Steel tool still blocks a Basic one, and a
        // Powered one is an Upgrade over an intact Steel one. Being broken matters only between
        // equal tiers.
        return GetTool(def.kind) switch
        {
            null => CraftVerdict.NewTool,
            var owned when owned.def.tier < def.tier => CraftVerdict.Upgrade,
            var owned when owned.def.tier > def.tier => CraftVerdict.BlockedBetterOwned,
            { IsBroken: true } => CraftVerdict.Replace,
            _ => CraftVerdict.BlockedIntact,
        };
    }

    /// <summary>
    /// Without a manager there is no owned tool to compare with, so a known id counts as NewTool.
    /// </summary>
    public static CraftVerdict EvaluateCraftStatic(string? toolId) =>
        Instance?.EvaluateCraft(toolId) ?? (ToolCatalog.Get(toolId) is null ? CraftVerdict.Unknown : CraftVerdict.NewTool);

    public static bool IsCraftAllowed(CraftVerdict verdict) =>
        verdict is CraftVerdict.NewTool or CraftVerdict.Upgrade or CraftVerdict.Replace;

    public static bool CanCraftStatic(string? toolId) => IsCraftAllowed(EvaluateCraftStatic(toolId));

    public static string CraftBlockText(CraftVerdict verdict) =>
        verdict switch
        {
            CraftVerdict.BlockedBetterOwned => Loc.GetOr("tool_craft_better_owned", "у вас инструмент лучше"),
            CraftVerdict.BlockedIntact => Loc.GetOr("tool_craft_wait_intact", "ждёт: такой инструмент ещё цел"),
            _ => "",
        };

    public static string CraftRowNote(CraftVerdict verdict) =>
        verdict switch
        {
            CraftVerdict.Upgrade => Loc.GetOr("tool_craft_row_upgrade", "Улучшит ваш инструмент"),
            CraftVerdict.Replace => Loc.GetOr("tool_craft_row_replace", "Заменит сломанный"),
            CraftVerdict.BlockedIntact => Loc.GetOr("tool_craft_row_wait", "Такой уже есть — скуётся, когда сломается"),
            _ => "",
        };

    /// <summary>Saves at once: whatever paid for the tool must be gone before. None if it was refused.</summary>
    public ToolInstance? AddTool(string? toolId, string source, bool replaceIntact = false)
    {
        if (ToolCatalog.Get(toolId) is not { } def)
        {
            Log.Warning($"[ToolManager] Неизвестный инструмент '{toolId}'.");
            return null;
        }
        var verdict = EvaluateCraft(toolId);
        // replaceIntact lifts only the block on an equal tier: a better owned tool still refuses
        // the new one.
        if (replaceIntact && verdict == CraftVerdict.BlockedIntact)
            verdict = CraftVerdict.Replace;
        if (!IsCraftAllowed(verdict))
        {
            Announce(
                verdict == CraftVerdict.BlockedBetterOwned
                    ? Loc.GetOr("tool_err_better_owned", "У вас уже есть инструмент лучше")
                    : SameIntactText
            );
            return null;
        }
        // Fetched before PutFresh overwrites the slot, because the fuel and the message below
        // depend on the old tool.
        var old = GetTool(def.kind);
        // Leftover fuel passes on only to a tool of the same def; an upgrade starts with none.
        var tool = PutFresh(def, fuel: old?.def == def ? old.fuel : 0);
        AnalyticsManager.Track(
            "tool_add",
            AnalyticsParam.Of("tool", def.id),
            AnalyticsParam.Of("source", source),
            AnalyticsParam.Of("kind", verdict.ToString())
        );
        // GrantStarterTools shows its own message for a starter tool, so a second one is held back
        // here.
        if (source != StarterSource)
            Announce(AddedText(verdict, old, ToolCatalog.Title(def)));
        ChangedAndSaveNow();
        return tool;
    }

    public int ShopPrice(HarvestToolKind kind) => Balance.toolShopPriceBasic;

    /// <summary>
    /// Returns false with an empty error when the kind has no basic tool, so a caller can't rely on
    /// there being a text.
    /// </summary>
    public bool TryBuyBasic(HarvestToolKind kind, out string error)
    {
        error = "";
        if (ToolCatalog.Basic(kind) is not { } def)
            return false;
        var price = ShopPrice(kind);
        // The slot is checked before the wallet, so a refusal for an owned tool costs nothing. A
        // missing wallet counts as too little money.
        if (GetTool(kind) is not null)
            error = SameIntactText;
        else if (PlayerWallet.Instance?.TrySpendMoney(price) != true)
            error = Loc.GetOr("tool_err_no_money", "Не хватает денег");
        if (error != "")
            return false;
        AnalyticsManager.Track("tool_buy", AnalyticsParam.Of("tool", def.id), AnalyticsParam.Of("price", price));
        // The slot was found empty above, so AddTool judges this as NewTool and doesn't refuse
        // after the payment.
        return AddTool(def.id, "shop") is not null;
    }

    /// <summary>
    /// Skips EvaluateCraft, so it can also put a lower tier in place of a better tool.
    /// </summary>
    public void DebugSetTool(string id)
    {
        if (ToolCatalog.Get(id) is not { } def)
            return;
        PutFresh(def, fuel: 0);
        ChangedAndSaveNow();
    }

    public void DebugResetStarters()
    {
        Array.Clear(_starterGranted);
        GrantStarterTools();
    }

    /// <summary>
    /// Makes a new instance at full durability instead of refilling the old one. Whoever still
    /// holds the old instance gets false from IsInSlot.
    /// </summary>
    private ToolInstance PutFresh(ToolDef def, int fuel) => _slots[(int)def.kind] = new(def, ToolCatalog.MaxDurability(def.tier), fuel);

    /// <summary>
    /// Upgrade is tested first, so a better tool that takes the place of a broken one is reported
    /// as an upgrade. An intact tool replaced through replaceIntact gets the plain text of a new
    /// tool.
    /// </summary>
    private static string AddedText(CraftVerdict verdict, ToolInstance? old, string title) =>
        verdict == CraftVerdict.Upgrade ? Loc.GetOr("tool_toast_upgraded", "Инструмент улучшен: {0}", title)
        : old is { IsBroken: true } ? Loc.GetOr("tool_toast_replaced", "Новый инструмент взамен сломанного: {0}", title)
        : Loc.GetOr("tool_toast_added", "Новый инструмент: {0}", title);

    /// <summary>A frame later, when the warehouse and the permits have loaded too.</summary>
    private void ScheduleStarterCheck()
    {
        // Loading may come while the manager is inactive; Started schedules the check again.
        if (!IsActiveAndEnabled)
            return;
        // Started and LoadFromSave both come here, and stopping the waiting routine leaves a
        // single check.
        _starterRoutine?.Stop();
        _starterRoutine = Run(Check());

        IEnumerator<Wait> Check()
        {
            yield return Wait.Frames(1);
            _starterRoutine = null;
            FlushSpareRefund();
            GrantStarterTools();
        }
    }

    private void GrantOnPermit(string unlockId)
    {
        // The permit only triggers the check. Which kinds it opens is decided by
        // ToolCatalog.IsKindPermitted.
        if (unlockId is SystemUnlockManager.LoggingPermit or SystemUnlockManager.QuarryPermit or SystemUnlockManager.MinePermit)
            GrantStarterTools();
    }

    private void GrantStarterTools()
    {
        foreach (var kind in Kinds)
        {
            if (_starterGranted[(int)kind] || !ToolCatalog.IsKindPermitted(kind) || ToolCatalog.Basic(kind) is not { } def)
                continue;
            // Set before AddTool, because AddTool saves at once: set later, the flag would be
            // missing from the save that already holds the tool.
            _starterGranted[(int)kind] = true;
            if (GetTool(kind) is not null)
                ChangedAndSaveSoon();
            else if (AddTool(def.id, StarterSource) is not null)
                Announce(Loc.GetOr("tool_toast_starter", "К разрешению выдали: {0}. Смотрите в инвентаре", ToolCatalog.Title(def)));
        }
    }
}
