/*
 * Writes a letter and follows its sending. Open starts a new Draft and clears the field;
 * RefreshState then decides, after each edit or change of availability, whether sending is
 * possible and what the feedback line says. Send passes the text to MailboxManager together with a
 * callback bound to its draft. OnSendResult compares that draft with the current one to choose
 * between the window and a toast.
 */
using static Quarnby.MailboxManager;

namespace Quarnby;

/// <summary>One letter to one resident.</summary>
public sealed partial class MailComposePanelUI : WindowPanel<MailComposePanelUI>
{
    public Label toText = null!;
    public TextInput inputField = null!;
    public Label counterText = null!;
    public Label feedbackText = null!;
    public Button sendButton = null!;
    public Button cancelButton = null!;
    public LetterKeys? letterKeys;

    /// <summary>A new one for each opening: a late answer must not touch a letter to somebody else.</summary>
    private sealed class Draft(string toUid, string toNick)
    {
        public string ToUid => toUid;
        public string ToNick => toNick;
        /// <summary>
        /// True between an accepted TrySend and its answer; it belongs to the draft, so a letter
        /// opened meanwhile isn't blocked by it.
        /// </summary>
        public bool IsSending { get; set; }
    }

    /// <summary>
    /// Blank until the first Open, so no code here has to check for null.
    /// </summary>
    private Draft _draft = new("", "");

    public Label titleText => window.title;

    private static MailboxManager? Mail => MailboxManager.Instance;

    protected override void Prepare()
    {
        Listen(cancelButton.Clicked, Close);
        Listen(sendButton.Clicked, Send);
        inputField.MaxLength = MaxTextLength;
        Listen(inputField.TextChanged, _ => RefreshState());
        Listen(inputField.Submitted, _ => sendButton.Click());
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Mail?.OnAvailabilityChanged, AvailabilityChanged);
        events.Listen(Input.DeviceChanged, OfferLetters);
    }

    /// <param name="toUnit">Below 1 for none.</param>
    public static void Show(string? toUid, string? toNick, int toUnit) => Ensure()?.Open(toUid, toNick, toUnit);

    public void Open(string? toUid, string? toNick, int toUnit)
    {
        // Replaced before anything is drawn: from here on an answer to the previous letter no
        // longer matches, and RefreshState reads the new draft.
        _draft = new(toUid ?? "", MailTexts.SanitizeName(toNick));
        ShowWindow();
        toText.Text = MailTexts.WithUnit(Loc.GetOr("mail_compose_to_fmt", "Кому: {0}", _draft.ToNick), toUnit);
        inputField.Text = "";
        RefreshState();
        StartKeysAt(inputField);
        inputField.Focus();
        // The event reports only changes of device, so the current one is applied by hand.
        OfferLetters(Input.Device);
    }

    private static void Toast(string message) => HudHintToastUI.Instance?.Show(message);

    private void OfferLetters(InputDevice device) => letterKeys?.Node.IsActive = device == InputDevice.Gamepad;

    private void AvailabilityChanged(bool isAvailable) => RefreshState();

    private void RefreshState()
    {
        counterText.Text = $"{inputField.Text.Length}/{MaxTextLength}";
        // The first obstacle wins. Null also proves that Mail exists, on which the text about
        // remaining letters relies. A blank letter is no obstacle: it disables the button but
        // leaves that text in place.
        SendResult? obstacle =
            Mail is not { IsAvailable: true } ? SendResult.Unavailable
            : _draft.IsSending ? SendResult.InProgress
            : Mail.RemainingToday < 1 ? SendResult.DailyLimit
            : null;
        sendButton.IsInteractable = obstacle is null && !string.IsNullOrWhiteSpace(inputField.Text);
        if (obstacle is { } reason)
            ShowFeedback(reason);
        else
            feedbackText.Show(
                Loc.GetOr(
                    "mail_compose_remaining_fmt",
                    "Осталось писем сегодня: {0}. Одному адресату — одно письмо в день",
                    Mail!.RemainingToday
                ),
                Theme.Text2
            );
    }

    private void ShowFeedback(SendResult result) =>
        feedbackText.Show(MailTexts.ResultMessage(result), result == SendResult.InProgress ? Theme.Text2 : Theme.Warning);

    private void Send()
    {
        if (Mail is not { } mail)
            return;
        // The callback keeps this draft, since _draft may be another one by the time the answer
        // comes.
        var draft = _draft;
        if (mail.TrySend(draft.ToUid, inputField.Text, out var error, result => OnSendResult(draft, result)))
        {
            // Set once TrySend has accepted, which relies on the answer arriving only after it
            // returns. A refusal gives its reason in error and leaves the draft unsent.
            draft.IsSending = true;
            RefreshState();
        }
        else
        {
            UISoundManager.PlayCancel();
            ShowFeedback(error);
        }
    }

    private void OnSendResult(Draft draft, SendResult result)
    {
        draft.IsSending = false;
        // Drafts are compared by reference, so a second letter to the same resident still counts
        // as a different one.
        var isInSight = IsOpen && draft == _draft;
        if (result == SendResult.Sent)
        {
            UISoundManager.PlayConfirm();
            Toast(Loc.GetOr("mail_sent_fmt", "Письмо для {0} отправлено", draft.ToNick));
            // The toast appears in either case, but a window that now holds another letter stays
            // open.
            if (isInSight)
                Close();
            return;
        }
        UISoundManager.PlayCancel();
        if (!isInSight)
        {
            Toast(MailTexts.ResultMessage(result));
            return;
        }
        ShowFeedback(result);
        // Set directly, because RefreshState would replace the reason just shown. After either
        // limit the button stays off; after other failures the same text can be sent again at
        // once.
        sendButton.IsInteractable = result is not (SendResult.DailyLimit or SendResult.RecipientLimit);
    }
}
