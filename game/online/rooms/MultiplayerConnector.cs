namespace Quarnby;

[Pending]
public sealed partial class MultiplayerConnector : Manager<MultiplayerConnector>
{
    public const int MaxNickLength = 24;

    /// <summary>Also that of panels built in code.</summary>
    public Font? nameplateFont;
    public Node? nameplatePrefab;
    public Node? chatBubblePrefab;
    public Node? voiceIndicatorPrefab;
    public MapPOIData? playerPoiData;
    public bool partyAuraHudIcons;
    public float ghostVisibleDistance = 300;
    public float nameplateVisibleDistance = 60;

    public Font? NameplateFont => nameplateFont;
    public Node? NameplatePrefab => nameplatePrefab;
    public Node? ChatBubblePrefab => chatBubblePrefab;
    public Node? VoiceIndicatorPrefab => voiceIndicatorPrefab;
    public MapPOIData? PlayerPoiData => playerPoiData;
    public bool PartyAuraHudIcons => partyAuraHudIcons;
    public float GhostVisibleDistance => ghostVisibleDistance;
    public float NameplateVisibleDistance => nameplateVisibleDistance;

    public event Action? OnRoomJoined;
    public event Action? OnRoomJoinFailed;

    public bool IsOnline => false;
    public string CurrentRoomName => "";
    public int RoomPlayerCount => 0;
    public int RoomMaxPlayers => 0;
    public int RemotePlayerCount => 0;
    public bool IsInPrivateRoom => false;
    public bool HasPendingGive => false;

    public static bool CanConnect() => false;

    public void SwitchRoom() => (IsOnline ? OnRoomJoined : OnRoomJoinFailed).Raise();

    public void PushPropsNow() { }

    public void SetPassengerOf(int driverActorNumber) { }

    public void DisconnectForSceneExit() { }
}
