namespace Quarnby;

/// <summary>What all bubbles do: cut a long message, and stay for as long as it takes to read it.</summary>
public abstract class ChatBubbleBase : Component, IChatBubble
{
    public const int MaxChars = 90;
    public const float ShowSecondsBase = 4;
    private const float ShowSecondsPerChar = 0.04f,
        ShowSecondsMax = 8;

    public int maxChars = MaxChars;
    public float showSecondsBase = ShowSecondsBase;

    private double _hideAt;

    public bool IsVisible => Node.IsActive;
    public Node Root => Node;

    protected override void Frame()
    {
        if (Time.RealNow >= _hideAt)
            Node.IsActive = false;
    }

    public void Show(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return;
        var shown = maxChars > 3 && text.Length > maxChars ? text.Cut(maxChars - 1) + "…" : text;
        if (!Write(shown))
            return;
        _hideAt =
            Time.RealNow + MathF.Max(showSecondsBase, MathF.Min(showSecondsBase + (ShowSecondsPerChar * shown.Length), ShowSecondsMax));
        Node.IsActive = true;
    }

    /// <summary>False when there is nothing to write on.</summary>
    protected abstract bool Write(string message);
}
