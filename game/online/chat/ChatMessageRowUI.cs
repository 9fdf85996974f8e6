/*
 * Fills one row of the chat list from a message and runs the buttons on it. SetData must come
 * first: it stores the message, the flags and the caller's callbacks, picks the resting colour and
 * returns the row to its plain state, so a row can be filled again when its author gets blocked.
 * The button handlers use what it stored, call ChatManager for reports and blocks, and hand
 * replies, quote taps and failures to the callbacks. The background returns to the resting colour
 * after a flash.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>One message in the chat's window. Pressed, that of another player unfolds what can be done about it.</summary>
public sealed class ChatMessageRowUI : Widget
{
    private const float FlashSeconds = 0.35f,
        FlashFadeSeconds = 0.6f;

    public Image background = null!;
    public Button rowButton = null!;
    public Node contentRoot = null!;
    public Label nameText = null!;
    public Label timeText = null!;
    public Label messageText = null!;
    public Rectangle? vipBadge;

    /// <summary>Stands in for the content when the author is blocked.</summary>
    public Label hiddenText = null!;

    public Node quoteRoot = null!;
    public Button quoteButton = null!;
    public Image quoteAccent = null!;
    public Label quoteText = null!;

    public Node actionBar = null!;
    public Button replyButton = null!;
    public Button reportButton = null!;
    public Label reportButtonLabel = null!;
    public Button blockButton = null!;

    public Color normalColor = new(1, 1, 1, 0.05f),
        selfColor = ChatColors.Self.WithAlpha(0.2f),
        replyToMeColor = new(1, 0.95f, 0.75f),
        flashColor = ChatColors.Self;

    private bool _isSelf,
        _isHidden;
    private Color _restingColor;
    private Routine? _flash;
    private Action<ChatMessageRowUI>? _onActionsToggled;
    private Action<ChatManager.ChatMessage>? _onReply;
    private Action<string>? _onQuoteTap,
        _onFailed;

    public ChatManager.ChatMessage? Message { get; private set; }
    public bool HasVipBadge => vipBadge is not null;

    protected override void Prepare()
    {
        Listen(rowButton.Clicked, ToggleActions);
        Listen(replyButton.Clicked, Reply);
        Listen(reportButton.Clicked, Report);
        Listen(blockButton.Clicked, Block);
        Listen(quoteButton.Clicked, () => _onQuoteTap?.Invoke(Message!.rk));
    }

    protected override void Deactivated() => StopFlash();

    /// <param name="onFailed">Hears what to tell the player when his report was not filed.</param>
    public void SetData(
        ChatManager.ChatMessage msg,
        bool isSelf,
        bool isHidden,
        Action<ChatMessageRowUI>? onActionsToggled,
        Action<ChatManager.ChatMessage>? onReply = null,
        Action<string>? onQuoteTap = null,
        Action<string>? onFailed = null
    )
    {
        (Message, _isSelf, _isHidden) = (msg, isSelf, isHidden);
        (_onActionsToggled, _onReply, _onQuoteTap, _onFailed) = (onActionsToggled, onReply, onQuoteTap, onFailed);
        var myUid = ChatManager.Instance?.MyUid ?? "";
        // The first match wins: a hidden row stays plain even if it answers the player, and the
        // player's own message keeps its own tint even if he answered himself.
        _restingColor =
            isHidden ? normalColor
            : isSelf ? selfColor
            : msg.IsReplyTo(myUid) ? replyToMeColor
            : normalColor;
        // Has to follow the choice above, since it paints the background with the resting colour
        // as well as ending a flash.
        StopFlash();
        HideActions();
        ShowReported(false);
        (contentRoot.IsActive, hiddenText.Node.IsActive) = (!isHidden, isHidden);
        // A hidden row needs no name, quote or text, as its content is inactive; the labels keep
        // whatever they held before.
        if (isHidden)
            return;
        ShowName(msg);
        ShowQuote(msg, myUid);
        (messageText.Text, timeText.Text) = (msg.ShownText, TimeOf(msg.ts));
    }

    /// <summary>True when it had none.</summary>
    public bool EnsureVipBadge(Sprite? sprite = null)
    {
        if (HasVipBadge)
            return false;
        vipBadge = VipBadge.CreateNamePlaque(nameText, sprite);
        return true;
    }

    public void Flash()
    {
        StopFlash();
        if (IsActiveAndEnabled)
            _flash = Run(FlashSteps());
    }

    public void HideActions() => actionBar.IsActive = false;

    /// <summary>
    /// Zero, negative and too large stamps give an empty label, because FromUnixTimeMilliseconds
    /// throws beyond the range of DateTimeOffset. A stamp of 46,800,000 reads 13:00 where local
    /// time is UTC.
    /// </summary>
    private static string TimeOf(long unixMs) =>
        unixMs > 0 && unixMs <= DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()
            ? DateTimeOffset.FromUnixTimeMilliseconds(unixMs).ToLocalTime().ToString("HH:mm", CultureInfo.InvariantCulture)
            : "";

    private void ShowName(ChatManager.ChatMessage message)
    {
        var isVip = message.IsVip && VipBadge.Visible;
        nameText.Text = _isSelf ? Loc.GetOr("chat_self_suffix", "{0} (ты)", message.ShownName) : message.ShownName;
        nameText.Color =
            _isSelf ? ChatColors.Self
            : isVip ? VipBadge.Gold
            : ChatColors.Of(message.u);
        // The plaque must exist before the indent below is worked out from its right edge. For
        // anyone else an existing plaque is hidden and the indent goes back to 0.
        if (isVip)
            EnsureVipBadge();
        vipBadge?.Node.IsActive = isVip;
        VipBadge.ApplyNameIndent(nameText, vipBadge, baseLeft: 0, isVip);
    }

    private void ShowQuote(ChatManager.ChatMessage message, string myUid)
    {
        quoteRoot.IsActive = message.IsReply;
        if (!message.IsReply)
            return;
        var (name, color) = _isSelf ? (ChatManager.ShowName(message.rn), ChatColors.Of(message.ru)) : ChatMarkup.Addressee(message, myUid);
        // Escaping comes last, so that the filter works on plain words and a player's tags take no
        // effect in a label that reads markup.
        var snippet = ChatManager.EscapeRichText(ChatProfanityFilter.Censor(DisplayNameSanitizer.Clean(message.rt, 0)));
        (quoteAccent.Color, quoteText.Text) = (color, Loc.Line($"{ChatMarkup.Name(name, color)}  {snippet}"));
    }

    private void ToggleActions()
    {
        if (_isSelf || _isHidden || Message is null)
            return;
        actionBar.IsActive = !actionBar.IsActive;
        if (!actionBar.IsActive)
            return;
        _onActionsToggled?.Invoke(this);
        if (Interface.Selected == rowButton)
            Interface.Selected = replyButton;
    }

    private void Reply()
    {
        HideActions();
        _onReply?.Invoke(Message!);
    }

    private void Report()
    {
        // Without a ChatManager the call yields null, which counts as a refusal just like false.
        // The lost callback may run later, when the row is already destroyed, hence the check
        // through Live.
        if (ChatManager.Instance?.Report(Message, lost: () => this.Live?.ReportLost()) != true)
        {
            _onFailed?.Invoke(ChatManager.OfflineText);
            return;
        }
        // The selection has to leave before the button stops being interactable, or arrows and
        // gamepad would be left on a disabled control.
        MoveSelectionFrom(reportButton);
        ShowReported(true);
    }

    private void ReportLost()
    {
        ShowReported(false);
        _onFailed?.Invoke(ChatManager.SendFailedText);
    }

    private void ShowReported(bool isReported)
    {
        reportButton.IsInteractable = !isReported;
        reportButtonLabel.Text = isReported
            ? Loc.GetOr("chat_action_reported", "Жалоба отправлена")
            : Loc.GetOr("chat_action_report", "Пожаловаться");
    }

    private void Block()
    {
        // Done first, because the panel answers a block by refilling this row, which hides the bar
        // with the button in it.
        MoveSelectionFrom(blockButton);
        ChatManager.Instance?.BlockUser(Message!.u);
    }

    /// <summary>Arrows and gamepad go on from the row when a button is done with.</summary>
    private void MoveSelectionFrom(Button action)
    {
        if (Interface.Selected == action)
            Interface.Selected = rowButton;
    }

    private IEnumerator<Wait> FlashSteps()
    {
        background.Color = flashColor;
        yield return Wait.RealSeconds(FlashSeconds);
        // Counted in real time; 0.3 seconds into the fade the colour is halfway. The loop ends
        // before the share reaches 1, so the line after it sets the exact resting colour.
        for (var faded = 0f; faded < FlashFadeSeconds; faded += Time.RealDelta)
        {
            background.Color = Color.Lerp(flashColor, _restingColor, faded / FlashFadeSeconds);
            yield return Wait.Frame;
        }
        background.Color = _restingColor;
    }

    private void StopFlash()
    {
        _flash?.Stop();
        background.Color = _restingColor;
    }
}
