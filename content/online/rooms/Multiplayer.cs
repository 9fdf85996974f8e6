namespace Quarnby.Content;

internal static class Multiplayer
{
    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene
            .Add("MultiplayerConnector")
            .Add<MultiplayerConnector>(static connector =>
            {
                connector.nameplatePrefab = GhostOverlays.Nameplate();
                connector.chatBubblePrefab = GhostOverlays.ChatBubble();
                connector.playerPoiData = GhostOverlays.MapPoint();
                connector.partyAuraHudIcons = true;
            });
}
