namespace Quarnby.Content;

/// <summary>The ground of the game: one surface for driving, drawing and placing. Made once in a process, then only read.</summary>
public static class Land
{
    private static readonly Lazy<HeightGrid> Made = new(static () => GroundShape.Make(WorldMap.Plan, RoadLayout.Plan));

    public static HeightGrid Heights => Made.Value;

    [Resource("world/heights")]
    private static HeightGrid HeightsForGame() => Heights;

    /// <summary>The point of the ground below or above a place.</summary>
    public static Vector3 On(float x, float z) => new(x, Heights.HeightAt(x, z), z);
}
