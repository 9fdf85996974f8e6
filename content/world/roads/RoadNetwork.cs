namespace Quarnby.Content;

/// <summary>The lanes of the game's land. The game's rules get them by name: <c>Resources.Load&lt;RoadNet&gt;("world/lanes")</c>.</summary>
public static class RoadNetwork
{
    private static readonly Lazy<RoadNet> Made = new(static () => LaneBuilder.Make(RoadLayout.Plan, Land.Heights));

    public static RoadNet Lanes => Made.Value;

    [Resource("world/lanes")]
    private static RoadNet ForGame() => Lanes;
}
