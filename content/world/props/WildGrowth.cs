namespace Quarnby.Content;

/// <summary>
/// The land's trees, bushes, stones and grass, as a landscape for the instanced renderer. What the first start works out of it is kept in
/// a file, which spares all later ones the sowing.
/// </summary>
internal sealed class WildGrowth : Component
{
    /// <summary>The ground lies between −9 and 151 metres.</summary>
    private const float Floor = -10,
        Height = 164;

    /// <summary>Trees are part of the view from farther away than other things.</summary>
    private const float TreeDrawDistances = 4;

    // Just beyond where the largest of them has vanished by itself.
    private const float TreeReach = 1100,
        GrassReach = 66;

    private static readonly Lazy<byte[][]> Sown = new(GrassLayers.Sow);
    private static KelvaneExtractedTerrainData? s_baked;

    /// <summary>Any change to the content may move a tree.</summary>
    public static string FilePath => OtherFile ?? TerrainBaker.PathOf("land", $"{typeof(WildGrowth).Module.ModuleVersionId:N}");

    /// <summary>For a test that spoils the file: the usual one is shared with other processes.</summary>
    internal static string? OtherFile { get; set; }

    private static Vector3 Corner => new(Land.Heights.Corner.X, Floor, Land.Heights.Corner.Y);
    private static Vector3 Size => new(WorldMap.Plan.Edge, Height, WorldMap.Plan.Edge);

    protected override void Started()
    {
        if (Get<TerrainKelvaneRegisterer>() is { ExtractedTerrainData: null, Registration.IsRegistered: true } registerer)
            TerrainBaker.Write(FilePath, TerrainBaker.Bake(registerer));
    }

    protected override void LateFrame() =>
        TerrainKelvaneRegisterer.TreeRenderDistance = Math.Min(float.MaxValue, TreeDrawDistances * GraphicsSettings.DrawDistance);

    public static void Prepare()
    {
        s_baked = TerrainBaker.Read(FilePath);
        if (s_baked is null)
            _ = Sown.Value;
    }

    public static void AddTo(Node land, (Prop Prop, Spot Spot)[] plants, Material grass)
    {
        var kinds = plants.Select(static plant => plant.Prop).Distinct().ToList();
        var data = new LandscapeData
        {
            Size = Size,
            Heights = Land.Heights,
            Floor = Floor,
            DetailResolution = Land.Heights.Columns - 1,
            ScatterMode = DetailScatterMode.InstanceCount,
            DetailPrototypes = GrassLayers.Prototypes(grass),
            Sow = static () => Sown.Value,
            TreePrototypes = [.. kinds.Select(PropTemplates.Of)],
            Trees =
            [
                .. plants.Select(plant => new TreeInstance(
                    (plant.Spot.Position - Corner) / Size,
                    kinds.IndexOf(plant.Prop),
                    plant.Spot.Heading * Maths.ToRadians
                )),
            ],
        };
        land.Add<Landscape>(landscape =>
        {
            (landscape.Data, landscape.Position, landscape.PreservesTreeLayers) = (data, Corner, true);
            (landscape.TreeDistance, landscape.DetailDistance) = (TreeReach, GrassReach);
        });
        land.Add<TerrainKelvaneRegisterer>(static registerer => registerer.ExtractedTerrainData = s_baked);
        land.Add<WildGrowth>();
        PropGroup.AddFootings(land, plants.Select(static plant => (plant.Prop, new Placement(plant.Spot.Position, plant.Spot.Heading))));
    }
}
