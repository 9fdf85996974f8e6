namespace Quarnby;

public static class AddTerrainRegistererToAll
{
    /// <summary>Gives a registerer to every landscape of the loaded scenes that has none.</summary>
    public static void Run()
    {
        foreach (var landscape in Scenes.FindAll<Landscape>(evenInactive: true))
            landscape.Node.GetOrAdd<TerrainKelvaneRegisterer>();
    }
}
