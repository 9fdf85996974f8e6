namespace Quarnby;

// What the scene gives to ghosts and panels; their models, made in advance; the chat's bubbles.
public sealed partial class MultiplayerConnector
{
    /// <summary>Older messages are history, and get no bubble.</summary>
    private const long BubbleFreshWindowMs = 20_000;

    /// <summary>Also that of panels built in code.</summary>
    public Font? nameplateFont;
    public Node? nameplatePrefab;
    public Node? chatBubblePrefab;
    public Node? voiceIndicatorPrefab;
    public MapPOIData? playerPoiData;
    public bool partyAuraHudIcons;
    public float ghostVisibleDistance = 300;
    public float nameplateVisibleDistance = 60;
    public bool prewarmGhostTemplates = true;
    public bool chatBubbles = true;

    private ChatManager? _heardChat;
    private LocalChatBubbleRig? _localBubble;

    public Font? NameplateFont => nameplateFont;
    public Node? NameplatePrefab => nameplatePrefab;
    public Node? ChatBubblePrefab => chatBubblePrefab;
    public Node? VoiceIndicatorPrefab => voiceIndicatorPrefab;
    public MapPOIData? PlayerPoiData => playerPoiData;
    public bool PartyAuraHudIcons => partyAuraHudIcons;
    public float GhostVisibleDistance => ghostVisibleDistance;
    public float NameplateVisibleDistance => nameplateVisibleDistance;

    /// <summary>Shows a fresh message above its sender, if they are in the room.</summary>
    public void OnChatMessageForBubble(ChatManager.ChatMessage message)
    {
        if (!chatBubbles || string.IsNullOrEmpty(message.u) || string.IsNullOrEmpty(message.t) || !IsFresh(message.ts))
            return;
        var chat = ChatManager.Instance;
        if (message.u == chat?.MyUid)
            (_localBubble = _localBubble.Live ?? LocalChatBubbleRig.Create(nameplateFont)).Show(message.ShownText);
        else if (chat?.IsBlocked(message.u) != true)
            RemoteAvatarView.Active.FirstOrDefault(view => view.Live?.MatchesUid(message.u) == true)?.ShowChatBubble(message.ShownText);
    }

    /// <summary>One a frame, so that the first ghosts of a room are plain copies.</summary>
    private IEnumerator<Wait> PrewarmGhostTemplatesRoutine()
    {
        GhostModelFactory.PrewarmCharacterTemplate();
        yield return Wait.Frame;
        foreach (var vehicle in GarageManager.Instance?.vehicleCatalog ?? [])
        {
            GhostModelFactory.PrewarmVehicleTemplate(vehicle.vehicleId);
            yield return Wait.Frame;
        }
        foreach (var trailer in TrailerManager.Instance?.trailerCatalog ?? [])
        {
            GhostModelFactory.PrewarmTrailerTemplate(trailer.trailerId);
            yield return Wait.Frame;
        }
        foreach (var pack in CargoPackCatalog.Instance.entries.Where(static entry => entry.packPrefab is not null))
        {
            GhostModelFactory.PrewarmPackTemplate(pack.resourceType);
            yield return Wait.Frame;
        }
        Note("Прогрев шаблонов призраков завершён.");
    }

    /// <summary>The chat may come after the connector.</summary>
    private void TrySubscribeChat()
    {
        if (ChatManager.Instance is not { } chat || chat == _heardChat)
            return;
        _heardChat = chat;
        Listen(chat.OnMessageAdded, OnChatMessageForBubble);
    }

    private static bool IsFresh(long unixMs) => unixMs > 0 && Math.Abs(ServerLink.UnixMilliseconds - unixMs) <= BubbleFreshWindowMs;
}
