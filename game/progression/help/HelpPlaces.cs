namespace Quarnby;

/// <summary>The place that a hint or an answer talks about. There is none without a map to show it on.</summary>
internal static class HelpPlaces
{
    private const float Zoom = 1.2f;

    public static MapPOI? Of(FaqCatalog.Question? question) => question is { HasMapTarget: true } ? Nearest(question.MapTarget) : null;

    public static MapPOI? Nearest(MapPOIType type) =>
        FullMapPanelUI.Instance is not null && MapManager.Instance is { } map ? map.GetNearestPOI(map.PlayerWorldPosition, type) : null;

    public static void ShowOnMap(MapPOI place) => FullMapPanelUI.Instance?.OpenFocusedOn(place.WorldPosition, Zoom);
}
