/*
 * Shows one popup at a time on its panel and passes the player's choice to the callback given with
 * it. Show, ShowConfirm and ShowCelebration all go through Present, which resets what the previous
 * showing left behind; the other two then add their own parts. A button leads to Answer, which
 * closes the panel before it calls back. Close forgets both callbacks, stops the counting and lets
 * the HUD return, so closing by any other way answers nothing.
 */
namespace Quarnby;

/// <summary>A message, a question or a sum to celebrate, over everything else. Each showing is answered at most once.</summary>
public sealed class FtuePopupPanel : WindowPanel
{
    /// <summary>
    /// Holds the active panels, open or not; IsAnyOpen sees no others.
    /// </summary>
    private static readonly List<FtuePopupPanel> All = [];

    public Label continueButtonText = null!;
    public Button? cancelButton;
    public Label? cancelButtonText;
    public Node focusDimmer = null!;

    /// <summary>Hidden while it is open, and during the guide's camera shots.</summary>
    public AlphaGroup[] canvasGroupsToHide = [];
    public int focusSortingOrder = 500;
    public Color amountColor = new(1, 0.85f, 0.3f),
        nextGoalColor = new(0.6f, 0.82f, 1);
    public float amountCountUpSeconds = 0.9f;

    private Action? _onContinue,
        _onCancel;
    private Tween? _amountTween;

    /// <summary>The guide has one, the dealer another.</summary>
    public static bool IsAnyOpen => All.Exists(static popup => popup.IsOpen);

    public Label messageText => window.title;
    public Button continueButton => closeButton;
    public bool HasCancelButton => cancelButton is not null;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => All.Clear();

    /// <summary>
    /// The field is read at the press, so one listener serves each later question.
    /// </summary>
    protected override void Prepare() => Listen(cancelButton?.Clicked, () => Answer(_onCancel));

    protected override void Activated() => All.Add(this);

    protected override void Deactivated()
    {
        All.Remove(this);
        StopCounting();
    }

    /// <summary>
    /// The continue button is the window's own close button, so its press arrives here as the yes.
    /// </summary>
    protected override void CloseAsked() => Answer(_onContinue);

    public static void EnsureTopmost(Node? node, int order)
    {
        if (node.Live is not { IsActive: true } shown)
            return;
        var canvas = shown.GetOrAdd<Canvas>();
        (canvas.HasOwnOrder, canvas.Order) = (true, order);
    }

    public void Show(string message, string buttonText, Action? onContinue, bool dimBackground)
    {
        GameSfx.Play2D("ftue_popup", 1, 0.2f);
        Present(message, buttonText, onContinue, dimBackground);
    }

    public void ShowConfirm(string message, string yesText, string noText, Action? onYes, Action? onNo)
    {
        // Must come first: Present clears _onCancel, hides the cancel button and gives the close
        // role to the continue button, which the lines below then change.
        Show(message, yesText, onYes, dimBackground: true);
        _onCancel = onNo;
        cancelButtonText?.Text = noText;
        cancelButton?.Node.IsActive = true;
        // Escape never says yes.
        window.modal.CloseButton = cancelButton;
    }

    public void ShowCelebration(string? title, int amount, string? body, string? nextGoal, string buttonText, Action? onContinue)
    {
        // The first text already holds the full sum; the count then rewrites it from 0 upwards. A
        // sum of 0 or less gets no line, no count and no sound.
        Present(Compose(title, amount > 0 ? amount : null, body, nextGoal), buttonText, onContinue, dimBackground: true);
        messageText.Rect.Punch(0.06f, 0.45f);
        if (amount <= 0)
            return;
        GameSfx.StartUiLoop("ui_counter_tick", 0.7f);
        _amountTween = Tween.Start(this, "amount", 0, amount, Math.Max(0, amountCountUpSeconds), Count);
        _amountTween.Then(EndCount);

        void Count(float value) => messageText.Text = Compose(title, Maths.Round(value), body, nextGoal);

        void EndCount()
        {
            // Ends the ticking loop before the closing sound, and clears the tween so that a later
            // stop does nothing.
            StopCounting();
            GameSfx.Play2D("money_gain_big");
        }
    }

    /// <summary>Without an answer.</summary>
    public void ForceClose()
    {
        if (IsOpen)
            Close();
    }

    public override void Close()
    {
        (_onContinue, _onCancel) = (null, null);
        // Also needed here because a count cut short never reaches EndCount, and its loop would
        // tick on.
        StopCounting();
        base.Close();
        // Only after base.Close, since SetHudHidden releases nothing while IsOpen is true.
        SetHudHidden(false);
    }

    /// <summary>The HUD doesn't come back while the popup is open.</summary>
    public void SetHudHidden(bool hidden)
    {
        foreach (var group in canvasGroupsToHide)
        {
            if (hidden)
                FtueHudHide.Hide(group, FtueHudHide.OwnerPopup, 0);
            else if (!IsOpen)
                FtueHudHide.Release(group, FtueHudHide.OwnerPopup, 0);
        }
    }

    private void Present(string message, string buttonText, Action? onContinue, bool dimBackground)
    {
        // A count left from an earlier celebration would write its sum over the new message.
        StopCounting();
        (_onContinue, _onCancel) = (onContinue, null);
        (messageText.Text, continueButtonText.Text) = (message, buttonText);
        cancelButton?.Node.IsActive = false;
        window.modal.CloseButton = continueButton;
        focusDimmer.IsActive = dimBackground;
        SetHudHidden(true);
        ShowWindow();
        // After ShowWindow, because EnsureTopmost passes over a node that isn't active.
        EnsureTopmost(panelRoot, focusSortingOrder);
        StartKeysAt(continueButton);
    }

    /// <summary>
    /// Null or empty parts leave no line, but an amount of 0 does, as the count begins there. The
    /// next goal is set off by a blank line if anything precedes it: a title and a goal give title,
    /// blank, goal.
    /// </summary>
    private string Compose(string? title, int? amount, string? body, string? nextGoal)
    {
        List<string> lines = [];
        if (!string.IsNullOrEmpty(title))
            lines.Add($"<size=115%><b>{title}</b></size>");
        if (amount is not null)
            lines.Add($"<size=170%><b><color=#{amountColor.ToHex()}>+${amount:N0}</color></b></size>");
        if (!string.IsNullOrEmpty(body))
            lines.Add(body);
        if (!string.IsNullOrEmpty(nextGoal))
            lines.Add($"{(lines.Count > 0 ? "\n" : "")}<color=#{nextGoalColor.ToHex()}>{nextGoal}</color>");
        return Loc.Join("\n", lines);
    }

    private void Answer(Action? answer)
    {
        // Closes first, so that the callback may open the next popup on this same panel; the other
        // way round, Close would shut that one and drop its callbacks. The answer was passed in as
        // an argument, so it outlives the clearing of the fields.
        Close();
        answer?.Invoke();
    }

    /// <summary>
    /// The tween stands for the loop too: while it is null, this leaves the shared UI loop alone,
    /// so it can be called at any time.
    /// </summary>
    private void StopCounting()
    {
        if (_amountTween is null)
            return;
        _amountTween.Stop();
        _amountTween = null;
        GameSfx.StopUiLoop();
    }
}
