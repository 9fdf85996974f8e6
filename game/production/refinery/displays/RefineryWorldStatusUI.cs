using static Quarnby.RefineryController;

namespace Quarnby;

/// <summary>The sign of the crude tank or of one line.</summary>
public sealed class RefineryWorldStatusUI : RefinerySign
{
    public enum SignMode
    {
        Crude = 0,
        Product = 1,
    }

    public RefineryController? refinery;
    public SignMode mode = SignMode.Product;
    public ResourceType product = ResourceType.Gasoline;
    public Label? titleText,
        statusText,
        countersText;
    public Node? progressRoot;
    public Image? progressFill;
    public bool hideBarWhenIdle = true;
    public Color workingColor = Color.Hex("#F2C14E"),
        blockedColor = Color.Hex("#E86A5C");

    protected override RefineryController? Source => refinery.Live;

    protected override void Created()
    {
        base.Created();
        refinery ??= this.FindOwner<RefineryController>("табличка пустая");
    }

    protected override void Refresh()
    {
        if (Source is not { } plant)
            return;
        titleText.Show(ResourceWarehouse.NameOf(mode == SignMode.Crude ? ResourceType.Oil : product));
        if (mode == SignMode.Crude)
            Show(CrudeStatus(plant), $"{plant.CrudeUnits}/{plant.CrudeCapacity}", hasBar: true);
        else if (plant.GetLine(product) is { } line)
            Show(
                LineStatus(plant, line),
                $"{plant.GetLineReadyUnits(line)}/{plant.GetLineDisplayCapacity(line)}",
                hasBar: !hideBarWhenIdle || plant.GetLineState(line) == LineState.Running
            );
        else
            Show(("", idleColor), "", hasBar: false);
    }

    protected override void RefreshLive()
    {
        if (Source is not { } plant)
            return;
        var share =
            mode == SignMode.Crude ? RefineryEconomy.Share(plant.CrudeUnits, plant.CrudeCapacity)
            : plant.GetLine(product) is { } line ? plant.GetLineProgress01(line)
            : 0;
        progressFill.Live?.FillAmount = MathF.Round(share, 2);
    }

    /// <summary>What a line that is not locked is doing.</summary>
    internal static string TextOf(LineState state, RefineryController plant, RefineryLine line) =>
        state switch
        {
            LineState.Closed => Loc.GetOr("refinery_sign_closed", "Задвижка закрыта"),
            LineState.NoCrude => Loc.GetOr("refinery_sign_no_crude", "Нужно нефти: {0}", line.recipe.inputAmount),
            LineState.Running => Loc.GetOr("refinery_sign_working", "Переработка…"),
            LineState.Full when line.stored >= plant.ProductCapacity => Loc.GetOr("refinery_sign_full", "Резервуар полон — забери"),
            // A batch comes whole.
            LineState.Full => Loc.Get(
                "refinery_sign_no_room",
                line.IsBlockedByPending ? line.pendingOutput : plant.GetLineBatchOutput(line)
            ),
            _ => "",
        };

    private void Show((string Text, Color Color) status, string counters, bool hasBar)
    {
        statusText.Show(status.Text, status.Color);
        countersText.Show(counters);
        progressRoot.Live?.IsActive = hasBar;
    }

    private (string, Color) CrudeStatus(RefineryController plant) =>
        plant switch
        {
            { IsRunning: true } => (Loc.GetOr("refinery_sign_crude_running", "Работает линий: {0}", plant.RunningLineCount), workingColor),
            { CrudeUnits: < 1 } => (Loc.GetOr("refinery_sign_crude_empty", "Нет нефти — привези"), blockedColor),
            { CrudeNeededToStart: < 1 } => (Loc.GetOr("refinery_sign_crude_idle", "Открой задвижку"), idleColor),
            _ => (Loc.GetOr("refinery_sign_crude_low", "Мало нефти: нужно {0}", plant.CrudeNeededToStart), blockedColor),
        };

    private (string, Color) LineStatus(RefineryController plant, RefineryLine line)
    {
        var state = plant.GetLineState(line);
        var text = TextOf(state, plant, line);
        return state switch
        {
            LineState.Locked when plant.GetLockReason(line.recipe, out var level) == LockReason.Level => (
                Loc.GetOr("conveyor_locked_prompt", "Нужен уровень {0}", level),
                idleColor
            ),
            LineState.Locked => (Loc.GetOr("refinery_sign_locked_research", "Нужно исследование"), idleColor),
            LineState.Running when plant.IsBoostActive => (
                Loc.Line($"{text} {Loc.GetOr("refinery_sign_boost_mark", "×1.5")}"),
                workingColor
            ),
            LineState.Running => (text, workingColor),
            LineState.NoCrude => (text, blockedColor),
            LineState.Full => (text, readyColor),
            _ => (text, idleColor),
        };
    }
}
