namespace Quarnby.Content;

/// <summary>What finds the next place to go to, and the way there.</summary>
internal static class MapGuidance
{
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var guidance = scene.Add("MapGuidance");
        guidance.Add<MapNavPathProvider>(static route => route.spawnWorldPathRenderer = true);
        guidance.Add<MapFtueIntegration>();
        guidance.Add<MapMissionIntegration>();
        // A thin band isn't seen from a cab, and the road is drawn a little above the ground that is driven on.
        scene
            .Add("WorldRoutePath")
            .Add<WorldRoutePathRenderer>(static ribbon =>
            {
                (ribbon.style, ribbon.lineWidth, ribbon.yOffset) = (RouteStyle.Dashes, 0.7f, 0.15f);
                ribbon.lineColor = new(0.25f, 0.68f, 1, 0.85f);
                // Into the yard, up to the vehicle that has all but arrived.
                (ribbon.minPathLength, ribbon.endTrim) = (12, 1);
            });
    }
}
