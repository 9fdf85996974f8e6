/*
 * Paints one refinery line as a row of the panel and passes its two buttons on to the controller
 * and the panel. Setup binds the row and has to come before a tap, because the button handlers use
 * the controller, the panel and Line without a null check. Refresh then repaints the whole row
 * from the controller, and ends in RefreshLive, which can also be called alone to move just the
 * progress bar and the time. The row keeps no production state: apart from the bound references it
 * remembers only the time it last wrote.
 */
using static Quarnby.RefineryController;

namespace Quarnby;

/// <summary>The row of one line in the refinery's panel.</summary>
public sealed class RefineryRecipeItemUI : Widget
{
    public Image iconImage = null!,
        inputIcon = null!,
        outputIcon = null!;
    public Label titleText = null!,
        inputText = null!,
        outputText = null!;
    public Label priceText = null!,
        batchValueText = null!,
        ratioText = null!;

    /// <summary>Shown while the line is unlocked, and while it is not.</summary>
    public Node workRoot = null!,
        lockOverlay = null!;
    public Label lockReasonText = null!;
    public Button researchButton = null!;

    public Image statusChip = null!,
        progressFill = null!,
        storedFill = null!;
    public Label statusText = null!,
        cycleTimeText = null!,
        storedText = null!,
        hubText = null!;

    /// <summary>The valve.</summary>
    public Button startButton = null!;
    public Label startButtonText = null!;

    public Color runningColor = new(0.42f, 0.6f, 0.31f),
        closedColor = new(0.55f, 0.56f, 0.58f),
        noCrudeColor = new(0.95f, 0.65f, 0.2f),
        fullColor = Theme.InkBad;

    private RefineryController _controller = null!;
    private RefineryPanelUI _panel = null!;
    /// <summary>
    /// What cycleTimeText shows now, or null to force the next write. The flag belongs to the key
    /// because 30 seconds left and a cycle of 30 seconds have different wording.
    /// </summary>
    private (bool IsRunning, int Seconds)? _shownTime;

    public RefineryLine? Line { get; private set; }

    protected override void Prepare()
    {
        Listen(startButton.Clicked, ValveTapped);
        // The lambda reads _panel and Line at the tap, not when Prepare runs, so it follows a
        // later Setup to another line.
        Listen(researchButton.Clicked, () => _panel.OpenResearch(Line!.Product));
    }

    public void Setup(RefineryLine line, RefineryController controller, RefineryPanelUI panel)
    {
        (Line, _controller, _panel) = (line, controller, panel);
        startButton.Node.Name = "Valve_" + line.Product;
        // The recipe's own icon wins; the general picture of the product stands in when the recipe
        // has none.
        iconImage.ShowOrHide(line.recipe.icon ?? ResourcePictures.Of(line.Product));
        inputIcon.ShowOrHide(ResourcePictures.Of(line.recipe.inputResource));
        outputIcon.ShowOrHide(ResourcePictures.Of(line.Product));
        Refresh();
    }

    public void Refresh()
    {
        // Before Setup there is nothing to show, so an early call leaves the row untouched.
        if (Line is not { } line)
            return;
        titleText.Text = ResourceWarehouse.NameOf(line.Product);
        inputText.Text = $"{line.recipe.inputAmount}";
        outputText.Text = $"{_controller.GetLineBatchOutput(line)}";
        ShowLock(line);
        ShowValve(line);
        ShowValue(line);
        ShowStock(line);
        ShowStatus(line);
        // Without this reset RefreshLive would skip the text whenever the seconds are unchanged,
        // even if the wording should now differ.
        _shownTime = null;
        RefreshLive();
    }

    /// <summary>Only progress and time.</summary>
    public void RefreshLive()
    {
        if (Line is not { } line)
            return;
        // Two decimals make the bar move in steps of a hundredth: progress of 0.123 and 0.124 both
        // give 0.12.
        progressFill.FillAmount = MathF.Round(_controller.GetLineProgress01(line), 2);
        var isRunning = _controller.IsLineRunning(line);
        // A running line counts down what is left, rounded up, so 0.2 seconds still reads as 1 and
        // 0 appears only when nothing remains. An idle line shows the length of a whole cycle
        // instead.
        var seconds = isRunning
            ? (int)MathF.Ceiling(_controller.GetLineRemainingRealSeconds(line))
            : Maths.Round(_controller.GetCycleSeconds(line.recipe));
        // RefreshLive may run far more often than the second changes: 12.4 and 12.1 seconds both
        // round up to 13, and the text is built once. A null _shownTime equals no pair, so it
        // always passes on to the write.
        if (_shownTime == (isRunning, seconds))
            return;
        _shownTime = (isRunning, seconds);
        cycleTimeText.Text = isRunning
            ? Loc.GetOr("refinery3_time_left", "До конца партии: {0}", RefineryEconomy.Clock(seconds))
            : Loc.GetOr("refinery3_cycle_time", "Партия за {0}", RefineryEconomy.Clock(seconds));
    }

    private void ShowLock(RefineryLine line)
    {
        // The level is used only for LockReason.Level. Any other reason gets the research text,
        // and so does None, where the overlay that goes with it is switched off.
        var reason = _controller.GetLockReason(line.recipe, out var level);
        (workRoot.IsActive, lockOverlay.IsActive) = (reason == LockReason.None, reason != LockReason.None);
        startButton.IsInteractable = reason == LockReason.None;
        researchButton.Node.IsActive = reason == LockReason.Research;
        lockReasonText.Text =
            reason == LockReason.Level
                ? Loc.GetOr("refinery_recipe_lock_level", "Требуется уровень {0}", level)
                : Loc.GetOr("refinery3_lock_research", "Продукт не изучен. Исследуй его в лаборатории — линия достроится.");
    }

    private void ShowValve(RefineryLine line)
    {
        // The button names what a tap will do, not the present state: an open valve reads "close"
        // and takes the idle colour.
        startButtonText.Text = line.valveOpen
            ? Loc.GetOr("refinery_row_valve_close", "Закрыть")
            : Loc.GetOr("refinery_row_valve_open", "Открыть");
        startButton.BaseColor = line.valveOpen ? Theme.Idle : Theme.Go;
    }

    private void ShowValue(RefineryLine line)
    {
        var price = RefineryEconomy.UnitPrice(line.Product);
        var value = RefineryEconomy.BatchValue(_controller, line);
        var ratio = RefineryEconomy.ValueRatio(_controller, line);
        // A price below 1 blanks both the unit price and the batch value. The ratio is judged by
        // itself: 0 or less hides its wording, 0.8 is shown in the bad colour, and 1 or more in
        // the good one.
        priceText.Text = price < 1 ? "" : Loc.GetOr("refinery3_price_unit", "{0} за ед.", RefineryEconomy.Money(price));
        batchValueText.Text = price < 1 ? "" : Loc.GetOr("refinery3_batch_value", "Партия: {0}", RefineryEconomy.Money(value));
        ratioText.Show(
            ratio > 0 ? Loc.GetOr("refinery3_ratio", "×{0} к продаже нефти сырьём", $"{ratio:0.0}") : "",
            ratio >= 1 ? Theme.InkGood : Theme.InkBad
        );
    }

    private void ShowStock(RefineryLine line)
    {
        var (ready, capacity) = (_controller.GetLineReadyUnits(line), _controller.GetLineDisplayCapacity(line));
        // A missing hub counts as holding 0, and 0 passes null to hubText, so the row mentions the
        // hub only when some of this product lies there.
        var inHub = _controller.Hub?.GetAmount(line.Product) ?? 0;
        storedText.Text = $"{ready} / {capacity}";
        storedFill.FillAmount = RefineryEconomy.Share(ready, capacity);
        hubText.ShowOrHide(inHub > 0 ? Loc.GetOr("refinery3_in_hub", "В цистерне: {0}", inHub) : null);
    }

    private void ShowStatus(RefineryLine line)
    {
        var state = _controller.GetLineState(line);
        statusText.Text = RefineryWorldStatusUI.TextOf(state, _controller, line);
        // States other than the three named here share closedColor, so a new LineState looks
        // closed until it gets an arm of its own.
        statusChip.Color = state switch
        {
            LineState.Running => runningColor,
            LineState.NoCrude => noCrudeColor,
            LineState.Full => fullColor,
            _ => closedColor,
        };
    }

    private void ValveTapped()
    {
        // On a refusal the method stops after the error notice, with no punch of the button.
        if (!_controller.ToggleValve(Line))
        {
            _panel.ShowNotification(Loc.GetOr("refinery_recipe_lock_research", "Требуется исследование"), isError: true);
            return;
        }
        var name = ResourceWarehouse.NameOf(Line!.Product);
        startButton.Node.Rect.Punch(0.08f, 0.25f);
        // valveOpen is read after the toggle, so the notice names the new position. The row is not
        // repainted here; its label follows with the next Refresh.
        _panel.ShowNotification(
            Line.valveOpen
                ? Loc.GetOr("refinery_notify_valve_opened", "Задвижка открыта: {0}", name)
                : Loc.GetOr("refinery_notify_valve_closed", "Задвижка закрыта: {0}", name),
            isError: false
        );
    }
}
