/*
 * Adds the MultiplayerConnector to the scene and gives it what it needs to show other players: the
 * overlays from GhostOverlays and a map point.
 */
namespace Quarnby.Content;

internal static class Multiplayer
{
    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene
            .Add("MultiplayerConnector")
            .Add<MultiplayerConnector>(static connector =>
            {
                // The four objects are built here once, as patterns for the connector; a change to
                // one of them concerns every player shown, not a single one.
                connector.nameplatePrefab = GhostOverlays.Nameplate();
                connector.chatBubblePrefab = GhostOverlays.ChatBubble();
                connector.voiceIndicatorPrefab = GhostOverlays.VoiceBadge();
                connector.playerPoiData = PlayerPoint();
                connector.partyAuraHudIcons = true;
            });

    /// <summary>Without a colour, for each player tints it.</summary>
    private static MapPOIData PlayerPoint() =>
        new()
        {
            poiType = MapPOIType.Custom,
            displayName = "hud_players",
            icon = Icons.Get("person").OnDisc(Color.Hex("#B4B4B4")),
            minimapIconSize = 20,
            fullmapIconSize = 26,
            clampToMinimapEdge = false,
            showInLegend = false,
        };
}
