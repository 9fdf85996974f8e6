namespace Quarnby;

/// <summary>A bubble from a layout. It is no wider than its message, and grows to three times the layout's height.</summary>
public sealed class ChatBubbleUI : ChatBubbleBase
{
    private const float MostHeights = 3,
        NarrowestText = 10;

    /// <summary>None: the first text below the bubble.</summary>
    public Label? messageText;
    public bool autoHeight = true;

    private bool _initialized;
    private Vector2 _authoredSize,
        _padding;

    public void Init()
    {
        if (_initialized)
            return;
        _initialized = true;
        messageText ??= Node.GetInChildren<Label>(evenInactive: true);
        if (messageText is null)
        {
            Log.Warning("[ChatBubbleUI] The bubble has no text, and will show nothing.", this);
            return;
        }
        _authoredSize = Node.Rect.ExtraSize;
        _padding = Vector2.Max(_authoredSize - messageText.Rect.Size, Vector2.Zero);
    }

    protected override bool Write(string message)
    {
        Init();
        if (messageText is null)
            return false;
        messageText.Verbatim().Text = message;
        if (!autoHeight || _authoredSize.Y <= 1)
            return true;
        var size = messageText.MeasureText(MathF.Max(_authoredSize.X - _padding.X, NarrowestText)) + _padding;
        Node.Rect.ExtraSize = Vector2.Clamp(size + Vector2.One, new(_authoredSize.Y), _authoredSize * new Vector2(1, MostHeights));
        return true;
    }
}
