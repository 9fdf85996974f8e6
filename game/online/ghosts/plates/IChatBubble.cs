namespace Quarnby;

/// <summary>Shows what somebody said above their head, for a few seconds.</summary>
public interface IChatBubble
{
    bool IsVisible { get; }
    Node Root { get; }

    /// <summary>A new message replaces the last one; an empty one is passed over.</summary>
    void Show(string? text);
}
