namespace Quarnby;

/// <summary>The last lines of the world chat on the HUD, as many as its box holds. It opens the chat's window.</summary>
public sealed class ChatMiniWidgetUI : Widget
{
    private const float LineHeightShare = 1.25f;

    /// <summary>The visible part. It is only as high as its lines; the node of the widget is the box.</summary>
    public Node widgetRoot = null!;
    public Column linesContainer = null!;
    public RowList<Label> lines = null!;
    public Label emptyHintText = null!;
    public Button openButton = null!;
    public int maxVisibleLines = 6;
    public float gateCheckInterval = 5;

    private ChatManager? _chat;
    private Shown<int> _fit;
    private double _nextCheck;
    private bool _isStale;

    public bool IsQuiet => lines.Count == 0;

    public float LineHeight => MathF.Ceiling(lines.Template.FontSize * LineHeightShare);

    /// <summary>One line at least, however low the box is.</summary>
    public int FittingLines
    {
        get
        {
            var (padding, spacing) = (linesContainer.Padding.Top + linesContainer.Padding.Bottom, linesContainer.Spacing);
            return Math.Clamp((int)((spacing + Node.Rect.Height - padding) / (spacing + LineHeight)), 1, maxVisibleLines);
        }
    }

    protected override void Prepare()
    {
        lines.Template.Height(LineHeight);
        Listen(openButton.Clicked, OpenPanel);
    }

    protected override void Activated()
    {
        (_chat, _nextCheck) = (null, 0);
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Outdate);
    }

    // Written once a frame at most: the history comes as fifty messages at a time.
    protected override void LateFrame()
    {
        if (Time.RealNow >= _nextCheck)
            CheckGate();
        if (widgetRoot.IsActive && _fit.Changes(FittingLines) | _isStale)
            ShowLines();
    }

    /// <summary>The chat, or the sign-in, may come after the widget.</summary>
    private void CheckGate()
    {
        _nextCheck = Time.RealNow + Math.Max(1, gateCheckInterval);
        if (_chat.Live is null && ChatManager.Instance is { } chat)
            Subscribe(chat);
        ShowIf(_chat.Live is { IsAvailable: true });
    }

    private void Subscribe(ChatManager chat)
    {
        (_chat, _isStale) = (chat, true);
        WhileActive.Listen(chat.OnMessageAdded, Outdate);
        WhileActive.Listen(chat.OnUserBlocked, Outdate);
        WhileActive.Listen(chat.OnHistoryCleared, Outdate);
        WhileActive.Listen(chat.OnAvailabilityChanged, ShowIf);
    }

    private void Outdate() => _isStale = true;

    private void Outdate(object cause) => _isStale = true;

    private void ShowIf(bool isAvailable)
    {
        widgetRoot.IsActive = isAvailable;
        if (isAvailable)
            FtueHudLock.Apply(widgetRoot, locked: false);
    }

    private void ShowLines()
    {
        _isStale = false;
        if (_chat.Live is not { } chat)
            return;
        var newest = chat.Messages.Where(message => !chat.IsBlocked(message.u)).TakeLast(FittingLines);
        lines.Show(newest, (line, message) => line.Text = ChatMarkup.Line(message, chat));
        emptyHintText.Node.IsActive = lines.Count == 0;
    }

    private static void OpenPanel()
    {
        if (ChatPanelUI.Instance is { } panel)
            panel.Open();
        else
            Log.Warning("[ChatMiniWidgetUI] ChatPanelUI не найдена в сцене!");
    }
}
