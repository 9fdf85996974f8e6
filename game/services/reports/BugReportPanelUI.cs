/*
 * Shows the bug report form and follows a report from typing to its answer. Open takes the context
 * snapshot, resets the fields and hides the HUD; Close brings the HUD back and releases the
 * picture. OnSendClicked hands the fields to the manager, and OnSendDone shows the outcome,
 * closing the form shortly after a success. Both Open and Close raise _form, so an answer to an
 * earlier form can't change the present one.
 */
namespace Quarnby;

/// <summary>The form of a bug report. It shows the picture that <see cref="BugReportManager"/> holds as it opens, if any.</summary>
public sealed class BugReportPanelUI : WindowPanel<BugReportPanelUI>
{
    private const float ThanksSeconds = 1;

    public TabBar categoryButtons = null!;
    public TextInput textInput = null!;
    public Label lengthText = null!;
    public TextInput tgInput = null!;
    public LetterKeys letterKeys = null!;
    public Node screenshotRow = null!;
    public Image screenshotPreview = null!;
    public Switch attachToggle = null!;
    public Label contextText = null!;
    public Label destinationText = null!;
    public Label statusText = null!;
    public Button sendButton = null!;
    public Label sendButtonLabel = null!;

    /// <summary>By their names.</summary>
    public string[] hudRootsToDisable = [];

    private readonly List<Node> _hiddenHud = [];
    private Routine? _autoCloseRoutine;
    /// <summary>
    /// Belongs to the present form and is reset with it. The manager keeps its own flag, so a form
    /// reopened during a write is still refused.
    /// </summary>
    private bool _sending;

    /// <summary>Counts openings and closings, by which a late answer knows that its form is gone.</summary>
    private int _form;

    public Label titleText => window.title;

    private static BugReportManager? Reports => BugReportManager.Instance;

    protected override void Prepare()
    {
        Listen(sendButton.Clicked, OnSendClicked);
        Listen(textInput.TextChanged, _ => ShowLength());
        tgInput.MaxLength = BugReportManager.MaxTgLength;
    }

    protected override void Frame()
    {
        if (!IsOpen || TextInput.Focused is not { } field)
            return;
        // Without a focused field the method has returned already, so the keys keep their last
        // target.
        letterKeys.Choose(field);
        letterKeys.Node.IsActive = Input.Device == InputDevice.Gamepad;
    }

    /// <summary>
    /// The &amp;= can only hide the keys: a change to the gamepad doesn't show them until Frame
    /// finds a focused field.
    /// </summary>
    protected override void ListenWhileOpen(Subscriptions events) =>
        events.Listen(Input.DeviceChanged, device => letterKeys.Node.IsActive &= device == InputDevice.Gamepad);

    public void Open()
    {
        // Must come before ShowContext, which reads the day and level stored by it.
        Reports?.CaptureContextSnapshot();
        ForgetSending();
        DisableHud();
        ShowWindow();
        (textInput.MaxLength, textInput.Text) = (Reports?.MaxTextLength ?? 0, "");
        tgInput.Text = BugReportManager.CachedTgContact;
        letterKeys.Choose(textInput);
        letterKeys.Node.IsActive = false;
        SelectCategory((int)BugReportManager.Category.Bug);
        // Needs the text and its limit set first. Without a manager the limit is 0 and the counter
        // stays empty.
        ShowLength();
        ShowScreenshot();
        ShowContext();
        // Null clears what the last form said. The remaining seconds are written once, not counted
        // down.
        SetStatus(Reports?.CooldownText, Theme.Warning);
        StartKeysAt(textInput);
    }

    public override void Close()
    {
        base.Close();
        ForgetSending();
        RestoreHud();
        // The preview lets go of the sprite before the manager destroys it.
        screenshotPreview.Sprite = null;
        Reports?.ReleaseScreenshot();
    }

    public void SelectCategory(int index) => categoryButtons.Select(Math.Clamp(index, 0, BugReportManager.CategoryCount - 1));

    private void ShowLength() => lengthText.Text = textInput.MaxLength > 0 ? $"{textInput.Text.Length}/{textInput.MaxLength}" : "";

    private void ShowScreenshot()
    {
        screenshotRow.IsActive = Reports is { HasPendingShot: true };
        screenshotPreview.Sprite = Reports?.PendingShotTexture;
        // On even without a picture; Send then attaches nothing, because it also asks
        // HasPendingShot.
        attachToggle.IsOn = true;
    }

    private void ShowContext()
    {
        contextText.Text = Reports is { } reports
            ? Loc.GetOr("bugreport_context", "День {0} · Уровень {1} · v{2}", reports.ContextDay, reports.ContextLevel, DeviceFacts.Version)
            : "";
        // Said before the player has written a page for nobody.
        destinationText.Text =
            Reports is not { IsAvailable: true } ? BugReportManager.OfflineText
            : ServerLink.IsOwnServer ? Loc.Get("bugreport_stays_here")
            : "";
    }

    private void OnSendClicked()
    {
        if (_sending)
            return;
        if (Reports is not { } reports)
        {
            SetStatus(BugReportManager.OfflineText, Theme.CannotPay);
            return;
        }
        // Copied to a local, for _form may have moved on when the answer comes.
        var form = _form;
        _sending = true;
        SetSendInteractable(false);
        SetStatus(BugReportManager.SendingText, Theme.Text2);
        // A refusal calls OnSendDone before Send returns, so the flag, button and status had to be
        // set first; otherwise they would overwrite its result.
        reports.Send(categoryButtons.Selected, textInput.Text, tgInput.Text, attachToggle.IsOn, (ok, error) => OnSendDone(form, ok, error));
    }

    private void OnSendDone(int form, bool ok, string? error)
    {
        var outcome = ok ? Loc.GetOr("bugreport_sent", "Спасибо! Репорт отправлен.") : error;
        // A report sent from form 3 is late once closing has raised the count to 4.
        var isLate = form != _form || IsDestroyed;
        // A success is toasted in either case, as the form is about to close; a failure only when
        // no form is left to show it.
        if (ok || isLate)
            HudHintToastUI.Instance?.Show(outcome);
        if (isLate)
            return;
        _sending = false;
        SetStatus(outcome, ok ? Theme.Good : Theme.CannotPay);
        // After a success the button stays disabled, so the same text can't be sent again while
        // the thanks are shown.
        if (ok)
            _autoCloseRoutine = Run(CloseAfterDelay(ThanksSeconds));
        else
            SetSendInteractable(true);
    }

    private IEnumerator<Wait> CloseAfterDelay(float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        // Cleared before Close, whose ForgetSending would otherwise stop the very routine that is
        // running it.
        _autoCloseRoutine = null;
        Close();
    }

    private void ForgetSending()
    {
        _form++;
        _autoCloseRoutine?.Stop();
        (_autoCloseRoutine, _sending) = (null, false);
        SetSendInteractable(true);
    }

    private void SetSendInteractable(bool value)
    {
        sendButton.IsInteractable = value;
        sendButtonLabel.Text = value ? Loc.GetOr("bugreport_send", "Отправить") : BugReportManager.SendingText;
    }

    private void SetStatus(string? message, Color color) => (statusText.Text, statusText.Color) = (message ?? "", color);

    /// <summary>What is hidden already isn't found, and so isn't shown again on closing.</summary>
    private void DisableHud()
    {
        // OfType drops the nulls of names that weren't found.
        foreach (var part in hudRootsToDisable.Select(static name => Scenes.FindNamed(name)).OfType<Node>())
        {
            part.IsActive = false;
            _hiddenHud.Add(part);
        }
    }

    private void RestoreHud()
    {
        foreach (var part in _hiddenHud)
            part.Live?.IsActive = true;
        // Emptied so that a later closing doesn't show parts which something else has hidden
        // since.
        _hiddenHud.Clear();
    }
}
