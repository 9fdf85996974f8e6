/*
 * Opens the chat window, follows the chat while it is open, and sends what the player writes. Open
 * and a change of availability both lead to ShowAll, which sets up the line and rebuilds the rows,
 * and to OfferKeys, which picks between the letter keys and the text line. Send clears the line as
 * soon as the chat accepts a text; TakeBack and LetGo correct the line if word of its fate comes
 * later. ReplyTarget and its bar change together in SetReplyTarget.
 */
namespace Quarnby;

/// <summary>The window of the world chat: its history, and a line to write in.</summary>
public sealed partial class ChatPanelUI : WindowPanel<ChatPanelUI>
{
    public Label statusText = null!;
    public Label feedbackText = null!;
    public TextInput inputField = null!;
    public Label charCounterText = null!;
    public Button sendButton = null!;
    public LetterKeys letterKeys = null!;
    public Node replyBarRoot = null!;
    public Label replyBarText = null!;
    public Button replyCancelButton = null!;

    public Label titleText => window.title;
    public ChatManager.ChatMessage? ReplyTarget { get; private set; }

    private static ChatManager? Chat => ChatManager.Instance;
    private static bool IsAvailable => Chat is { IsAvailable: true };

    protected override void Prepare()
    {
        Listen(sendButton.Clicked, Send);
        Listen(replyCancelButton.Clicked, CancelReply);
        Listen(inputField.Submitted, _ => Send());
        Listen(inputField.Cancelled, Close);
        Listen(inputField.TextChanged, _ => ShowCount());
    }

    protected override void Frame()
    {
        if (TextInput.Focused != inputField)
            return;
        // The ways out of the line for who has no mouse in hand: Escape would close the window.
        if (Input.Take(Key.Up))
            LeaveLineFor(_rows.Count > 0 ? _rows[^1].rowButton : closeButton);
        else if (Input.Take(Key.Down))
            LeaveLineFor(sendButton);
    }

    /// <summary>
    /// The window can go without Close being called, and the chat must still learn that it is no
    /// longer open.
    /// </summary>
    protected override void Destroyed() => Chat?.SetPanelOpen(false);

    public void Open()
    {
        ShowWindow();
        Chat?.SetPanelOpen(true);
        ShowFeedback(null);
        ShowAll();
        OfferKeys(Input.Device);
    }

    public void OpenAtMessage(string? key)
    {
        // An open window is not rebuilt for a key, only scrolled. Without a key, Open runs in
        // either case and leaves the list at the bottom.
        if (!IsOpen || string.IsNullOrEmpty(key))
            Open();
        ShowFeedback(null);
        if (string.IsNullOrEmpty(key) || FocusMessage(key))
            return;
        ScrollToBottom();
        if (IsAvailable)
            ShowFeedback(Loc.GetOr("chat_msg_gone", "Сообщение уже не в истории чата"));
    }

    public void Toggle() => Toggle(Open);

    public override void Close()
    {
        CancelReply();
        base.Close();
        Chat?.SetPanelOpen(false);
    }

    public void BeginReply(ChatManager.ChatMessage? target)
    {
        if (target is null)
            return;
        SetReplyTarget(target);
        OfferKeys(Input.Device);
    }

    public void CancelReply()
    {
        if (ReplyTarget is not null)
            SetReplyTarget(null);
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(Chat?.OnMessageAdded, Append);
        events.Listen(Chat?.OnHistoryCleared, ShowAll);
        events.Listen(Chat?.OnAvailabilityChanged, FollowSwitch);
        events.Listen(Chat?.OnUserBlocked, HideAuthor);
        events.Listen(Input.DeviceChanged, FollowDevice);
    }

    private void FollowSwitch(bool isAvailable)
    {
        ShowAll();
        OfferKeys(Input.Device);
    }

    private void FollowDevice(InputDevice device)
    {
        // While the chat is available this acts only when the gamepad is taken up or put down, so
        // a change between other devices leaves the focus alone.
        if (letterKeys.Node.IsActive != (device == InputDevice.Gamepad))
            OfferKeys(device);
    }

    private void ShowAll()
    {
        inputField.IsInteractable = sendButton.IsInteractable = IsAvailable;
        // Set before ShowCount, which prints the limit.
        inputField.MaxLength = Chat?.MaxMessageLength ?? 200;
        ShowCount();
        RebuildRows();
    }

    private void OfferKeys(InputDevice device)
    {
        // There are three outcomes: letter keys for a gamepad, the focused line for other devices,
        // or no focus at all while the chat is unavailable.
        letterKeys.Node.IsActive = IsAvailable && device == InputDevice.Gamepad;
        if (letterKeys.Node.IsActive)
            letterKeys.TakeOver();
        else if (IsAvailable)
        {
            StartKeysAt(inputField);
            inputField.Focus();
        }
        else
            inputField.Blur();
    }

    private void LeaveLineFor(Control next)
    {
        inputField.Blur();
        Interface.Selected = next;
    }

    private void Send()
    {
        if (Chat is not { } chat)
            return;
        // Kept in locals for the two callbacks, which may run after the line has been emptied, a
        // new reply begun or the window destroyed; Live covers the last case.
        var (text, target) = (inputField.Text, ReplyTarget);
        if (chat.TrySend(text, target, out var reason, () => this.Live?.TakeBack(text, target), () => this.Live?.LetGo(text)))
        {
            inputField.Text = "";
            CancelReply();
        }
        // A refused text stays in the line with the reason shown; a null reason clears the old
        // feedback.
        ShowFeedback(reason);
        if (!letterKeys.Node.IsActive)
            inputField.Focus();
    }

    private void TakeBack(string text, ChatManager.ChatMessage? target)
    {
        Complain(ChatManager.SendFailedText);
        // Newer typing is not overwritten: the lost text is put back only into an empty line.
        if (inputField.Text.Length > 0)
            return;
        var wasTyping = TextInput.Focused == inputField;
        inputField.Blur();
        inputField.Text = text;
        // Focused anew, it has the caret behind the text.
        if (wasTyping)
            inputField.Focus();
        if (IsOpen && ReplyTarget is null)
            SetReplyTarget(target);
    }

    /// <summary>It has arrived after all, and would be said twice.</summary>
    private void LetGo(string text)
    {
        // Only an untouched returned text is removed; once edited, it counts as a new message and
        // stays.
        if (inputField.Text != text)
            return;
        inputField.Text = "";
        CancelReply();
        ShowFeedback(null);
    }

    private void Complain(string failure)
    {
        if (IsOpen)
            ShowFeedback(failure);
        else
            HudHintToastUI.Instance?.Show(failure);
    }

    private void SetReplyTarget(ChatManager.ChatMessage? target)
    {
        ReplyTarget = target;
        ShowBelowList(replyBarRoot, target is not null);
        if (target is null)
            return;
        var name = ChatMarkup.Name(target.ShownName, Chat?.IsOwn(target) == true ? ChatColors.Self : ChatColors.Of(target.u));
        // The snippet is made from the plain text and escaped after; Name escapes the author's
        // name by itself.
        var snippet = ChatManager.EscapeRichText(ChatManager.MakeReplySnippet(target.ShownText));
        replyBarText.Text = Loc.Line($"{Loc.GetOr("chat_reply_bar", "Ответ для {0}", name)}: <color=#BBBBBB>{snippet}</color>");
    }

    private void ShowFeedback(string? text)
    {
        feedbackText.Text = text ?? "";
        ShowBelowList(feedbackText.Node, !string.IsNullOrEmpty(text));
    }

    private void ShowCount() => charCounterText.Text = $"{inputField.Text.Length}/{inputField.MaxLength}";
}
