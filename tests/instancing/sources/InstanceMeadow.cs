/*
 * Builds the land on which the detail tests grow and stream their instances. Data describes the
 * land, Add puts it into the bench's scene with a registerer, and Grow reads the instances of one
 * patch without playing a frame. Heights are 65 * 65 samples 4 m apart that rise by 0.4 m each
 * toward +x.
 */
namespace Quarnby.Tests;

/// <summary>A slope of 256 m with one tuft in each cell of 2 m and a few trees, on a bench without a window.</summary>
internal sealed class InstanceMeadow : IDisposable
{
    public const int Cells = 128;

    private static readonly Model Spike = Model.Of(InstanceBench.Spike());

    public InstanceBench Bench { get; }
    public Node Camera { get; }
    /// <summary>
    /// Goes up each time the Sow callback of any data made here runs.
    /// </summary>
    public int Sowings { get; private set; }

    public InstanceMeadow(Action<KelvaneInstancedRendererConfig>? configure = null)
    {
        Bench = new(config =>
        {
            (config.initialPoolCapacity, config.maxPoolRefsPerChunk) = (4096, 128);
            // Runs last, so a test can override the pool sizes set above.
            configure?.Invoke(config);
        });
        Camera = Bench.Run.Scene.Add("camera").Add<Camera>().Node;
    }

    /// <summary>
    /// Makes a new prototype with a new template node at each read; only the model is shared.
    /// </summary>
    public static DetailPrototype Tuft =>
        new()
        {
            Template = Template(),
            IsInstanced = true,
            UsesDensityScaling = true,
            PositionJitter = 1,
        };

    /// <summary>
    /// The node is not added to a scene here. Data also uses it for trees, behind a null prototype
    /// that the fifth of the ten trees refers to.
    /// </summary>
    public static Node Template()
    {
        var template = new Node("spike");
        template.Add<ModelRenderer>(static renderer => renderer.Model = Spike);
        return template;
    }

    /// <summary>
    /// The default patch covers x from 64 to 96 and z from 32 to 64, which is cells 32 to 47 and 16
    /// to 31. The hole takes cells 32 to 39 of it.
    /// </summary>
    public static List<InstanceData> Grow(TerrainKelvaneRegisterer terrain, int patchX = 2, int patchZ = 1)
    {
        var instances = new List<InstanceData>();
        terrain.ExtractPatchInstances((patchX, patchZ), instances);
        return instances;
    }

    /// <summary>It rises by a metre in ten toward the east. The hole is the west half of the patch that <see cref="Grow"/> takes.</summary>
    public LandscapeData Data(
        DetailPrototype? detail = null,
        byte value = 1,
        bool hasHole = false,
        DetailScatterMode mode = DetailScatterMode.InstanceCount
    ) =>
        new()
        {
            Size = new(256, 40, 256),
            Heights = new(default, 4, 65, 65, [.. Enumerable.Range(0, 65 * 65).Select(static i => 0.4f * (i % 65))]),
            DetailResolution = Cells,
            ScatterMode = mode,
            DetailPrototypes = [detail ?? Tuft],
            Sow = () =>
            {
                Sowings++;
                return
                [
                    [.. Enumerable.Repeat(value, Cells * Cells)],
                ];
            },
            HolesResolution = hasHole ? Cells : 0,
            IsSolid =
            [
                .. Enumerable
                    .Range(0, hasHole ? Cells * Cells : 0)
                    .Select(static i => (i % Cells, i / Cells) is not (>= 32 and < 40, >= 16 and < 32)),
            ],
            TreePrototypes = [null, Template()],
            Trees =
            [
                .. Enumerable.Range(0, 10).Select(static i => new TreeInstance(new(i * 0.37f % 1, 0, i / 10f), Prototype: i == 4 ? 0 : 1)),
            ],
        };

    public TerrainKelvaneRegisterer Add(
        LandscapeData data,
        Action<TerrainKelvaneRegisterer>? configure = null,
        Vector3 at = default,
        float density = 1
    )
    {
        var node = Bench.Run.Scene.Add("meadow");
        // The land is filled in before the registerer joins it on the same node.
        node.Add<Landscape>(land =>
        {
            land.Data = data;
            land.Position = at;
            // The streaming tests reckon with these 40 m.
            land.DetailDistance = 40;
            land.DetailDensity = density;
        });
        return node.Add<TerrainKelvaneRegisterer>(terrain =>
        {
            terrain.treeChunkSize = 128;
            // Comes after the default chunk size, so a test can replace that too.
            configure?.Invoke(terrain);
        });
    }

    public void Dispose() => Bench.Dispose();
}
