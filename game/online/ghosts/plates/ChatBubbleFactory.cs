namespace Quarnby;

public static class ChatBubbleFactory
{
    /// <summary>A hidden bubble: of the scene's layout, or else the plain one.</summary>
    public static IChatBubble Create(Node parent, Font? font)
    {
        if (MultiplayerConnector.Instance?.ChatBubblePrefab is not { } template)
            return GhostChatBubble.Create(parent, font);
        if (template.Get<ChatBubbleUI>() is not null)
            return template.Copy(parent, isAsleep: true).Get<ChatBubbleUI>()!;
        Log.Warning("[ChatBubbleFactory] The bubble's template has no ChatBubbleUI; the plain bubble is used instead.");
        return GhostChatBubble.Create(parent, font);
    }
}
