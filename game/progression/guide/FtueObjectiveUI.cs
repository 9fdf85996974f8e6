/*
 * Shows the current task and guards the skip button with a question. The guide sets the text
 * through SetTask; a first press runs AskToConfirm, which swaps in the question, and a second
 * press while that routine runs makes FtueManager skip the step. When it runs out, the task's text
 * returns.
 */
namespace Quarnby;

/// <summary>The card with the task of the guide's step. Its skip button has to be pressed twice.</summary>
public sealed class FtueObjectiveUI : Manager<FtueObjectiveUI>
{
    private const float FlashSeconds = 0.9f;

    public Node root = null!;
    public Label text = null!;
    public Button skipButton = null!;
    public Image doneFlash = null!;
    public float confirmWindowSeconds = 3;

    /// <summary>Runs while a second press would skip.</summary>
    private Routine? _restoreCo;

    protected override void Created()
    {
        Wiring.Check(this);
        Listen(skipButton.Clicked, OnSkipClicked);
    }

    // In the chat its key erases or sends.
    protected override void LateFrame() => skipButton.Node.IsActive = ChatPanelUI.Instance is not { IsOpen: true };

    public void SetTask(string task)
    {
        // Ends a pending question along with the old task, or its routine would write to the label
        // later.
        _restoreCo?.Stop();
        (root.IsActive, text.Text) = (true, task);
    }

    public void Hide()
    {
        _restoreCo?.Stop();
        // Finishes a running flash at once, so it isn't left half faded.
        Tween.CompleteAll(doneFlash);
        root.IsActive = false;
    }

    public void FlashDone() => doneFlash.FadeTo(0, FlashSeconds, from: 0.8f).With(Ease.InQuad);

    public void OnSkipClicked()
    {
        if (FtueManager.Instance is not { } guide)
            Log.Warning("[FtueObjectiveUI] FtueManager.Instance == null, невозможно пропустить шаг.");
        else if (_restoreCo is { IsDone: false })
        {
            _restoreCo.Stop();
            guide.SkipCurrentStep();
        }
        else
            _restoreCo = Run(AskToConfirm(guide));
    }

    private IEnumerator<Wait> AskToConfirm(FtueManager guide)
    {
        text.Text = Loc.GetOr("ftue5_task_skip_confirm", "Ещё раз — пропустить шаг");
        // Real seconds, so slowed game time doesn't stretch the window; a setting of 0 still gives
        // 1 second.
        yield return Wait.RealSeconds(Math.Max(1, confirmWindowSeconds));
        // Read only now, since the task may have changed meanwhile; an empty one leaves the label
        // alone.
        if (guide.CurrentTaskText.Length > 0)
            text.Text = guide.CurrentTaskText;
    }
}
