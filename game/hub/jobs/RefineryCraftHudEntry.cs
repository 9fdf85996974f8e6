namespace Quarnby;

/// <summary>A line of the refinery with its batch, which may be finished and wait for room.</summary>
public sealed class RefineryCraftHudEntry : TimedJobEntry
{
    public Image recipeIcon = null!;
    public Label recipeNameText = null!,
        statusText = null!,
        inputOutputText = null!,
        outputAmountText = null!;
    public Color craftingColor = Theme.Good,
        waitingColor = new(1, 0.7f, 0.2f);

    private Shown<bool> _lastWaiting;

    public RefineryController Controller { get; private set; } = null!;
    public RefineryLine Line { get; private set; } = null!;
    public override bool IsActive => Controller.Live is { } refinery && refinery.IsLineRunning(Line);

    protected override float Progress => Line.IsBlockedByPending ? 1 : Controller.GetLineProgress01(Line);
    protected override float Remaining => Line.IsBlockedByPending ? 0 : Controller.GetLineRemainingRealSeconds(Line);

    public void Setup(RefineryController controller, RefineryLine line)
    {
        (Controller, Line) = (controller, line);
        Redraw();
    }

    public override void Refresh()
    {
        base.Refresh();
        if (!_lastWaiting.Changes(Line.IsBlockedByPending))
            return;
        if (Line.IsBlockedByPending)
            statusText.Show(Loc.GetOr("refinery_status_waiting", "Ждёт места"), waitingColor);
        else
            statusText.Show(Loc.GetOr("refinery_status_crafting", "Переработка"), craftingColor);
        progressFill.Color = statusText.Color;
    }

    protected override void ShowAnew()
    {
        base.ShowAnew();
        _lastWaiting = default;
        var recipe = Line.recipe;
        var product = ResolveResourceName(recipe.outputResource);
        recipeIcon.ShowOrHide(recipe.icon ?? ContractBoardUtil.ResourceIcon(recipe.outputResource));
        recipeNameText.Text = recipe.displayName.Length > 0 ? recipe.displayName : product;
        inputOutputText.Text = Loc.Line($"{recipe.inputAmount} {ResolveResourceName(recipe.inputResource)} → {product}");
        outputAmountText.Text = $"+{Controller.GetLineBatchOutput(Line)}";
    }

    private static string ResolveResourceName(ResourceType type) =>
        ResourceWarehouse.Instance?.GetDisplayName(type) ?? Loc.GetOr($"res_{type}".ToLowerInvariant(), type.ToString());
}
