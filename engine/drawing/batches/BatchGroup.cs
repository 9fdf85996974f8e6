namespace Quarnby.Engine;

/// <summary>
/// Copies that are culled on the graphics device. The group gives numbers to meshes, materials and batches, and asks its owner
/// for the indirect draws of every view. No number is 0, and none is given twice.
/// </summary>
public sealed class BatchGroup : IDisposable
{
    private static readonly List<BatchGroup> Groups = [];
    private readonly Dictionary<int, Mesh> _meshes = [];
    private readonly Dictionary<int, Material> _materials = [];
    private readonly Dictionary<int, Batch> _batches = [];
    private readonly Answer[] _answers = [new(), new()];
    private readonly CullingCallback _cull;
    private int _lastId;

    /// <summary>Fills the output, at once or in the job that it answers.</summary>
    public delegate JobHandle CullingCallback(BatchGroup group, CullingContext context, CullingOutput output);

    private sealed class Answer
    {
        public CullingOutput Output { get; } = new();
        public JobHandle Job { get; set; }
        public int Layers { get; set; }
    }

    /// <summary>Where in a batch's buffer the colour words of the slots begin; 0 when there are none.</summary>
    public int ColorRegionByteOffset { get; set; }

    public int MeshCount => _meshes.Count;
    public int BatchCount => _batches.Count;

    public BatchGroup(CullingCallback cull)
    {
        _cull = cull;
        Groups.Add(this);
    }

    public int RegisterMesh(Mesh mesh) => Add(_meshes, mesh);

    public void UnregisterMesh(int id) => _meshes.Remove(id);

    public int RegisterMaterial(Material material) => Add(_materials, material);

    public void UnregisterMaterial(int id) => _materials.Remove(id);

    /// <summary>A buffer and its regions. A matrix lies in it as the three rows of an <see cref="Instance"/>.</summary>
    public int AddBatch(GraphicsBuffer buffer, ReadOnlySpan<BatchRegion> regions)
    {
        int matrices = 0,
            harmonics = -1;
        foreach (var region in regions)
        {
            if (region.Content == BatchContent.ObjectToWorld)
                matrices = region.ByteOffset;
            else if (region.Content == BatchContent.SphericalHarmonics)
                harmonics = region.ByteOffset;
        }
        return Add(_batches, new(this, buffer, matrices, harmonics));
    }

    public void RemoveBatch(int id) => _batches.Remove(id);

    public void Dispose() => Groups.Remove(this);

    /// <summary>Asks every group what the view shows.</summary>
    internal static void CullAll(CullingContext context)
    {
        for (var i = 0; i < Groups.Count; i++)
            Groups[i].Cull(context);
    }

    /// <summary>Waits for the answers and adds those for one split.</summary>
    internal static void AddAllTo(DrawList list, CullingViewKind kind, int split)
    {
        foreach (var group in Groups)
            group.AddTo(list, kind, split);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Groups.Clear();

    private int Add<T>(Dictionary<int, T> known, T thing)
    {
        known.Add(++_lastId, thing);
        return _lastId;
    }

    private void Cull(CullingContext context)
    {
        var answer = _answers[(int)context.Kind];
        answer.Output.Clear();
        answer.Layers = context.Layers;
        try
        {
            answer.Job = _cull(this, context, answer.Output);
        }
        catch (Exception failure)
        {
            Log.Exception(failure, this);
            answer.Output.Clear();
        }
    }

    private void AddTo(DrawList list, CullingViewKind kind, int split)
    {
        var answer = _answers[(int)kind];
        answer.Job.Complete();
        foreach (var range in answer.Output.Ranges)
        {
            var isShown = kind == CullingViewKind.Camera ? range.Shadows != ShadowMode.ShadowsOnly : range.Shadows != ShadowMode.Off;
            if (!isShown || (answer.Layers & (1 << range.Layer)) == 0)
                continue;
            for (var i = range.First; i < range.First + range.Count; i++)
                if (answer.Output.Commands[i] is var command && (command.Splits & (1 << split)) != 0)
                    AddTo(list, command, range.Shadows == ShadowMode.TwoSided);
        }
    }

    /// <summary>A command whose things were taken away since it was made draws nothing.</summary>
    private void AddTo(DrawList list, in IndirectCommand command, bool isTwoSided)
    {
        if (
            _meshes.TryGetValue(command.Mesh, out var mesh)
            && _materials.TryGetValue(command.Material, out var material)
            && _batches.TryGetValue(command.Batch, out var batch)
            && command is { Visibility: { IsDisposed: false } visibility, Arguments: { IsDisposed: false } arguments }
        )
            list.Batches.Add(
                new(
                    mesh,
                    material,
                    batch,
                    visibility,
                    arguments,
                    command.ArgumentsByteOffset,
                    command.Flags,
                    isTwoSided,
                    command.SortingDistance
                )
            );
    }
}
