namespace Quarnby;

/// <summary>Beside a terrain's registerer and collider: a left click fells the trees around it, a right click plants one.</summary>
public sealed class TerrainTreeChopper : Component
{
    private const float kPickDistance = 5000;

    public float destroyRange = 5;
    public float plantMinScale = 0.8f;
    public float plantMaxScale = 1.2f;
    public bool randomColor = true;

    /// <summary>None takes the main camera.</summary>
    public Camera? pickCamera;

    private readonly Dictionary<ChunkLink, List<TreeRecord>> _chunkRecords = [];
    private readonly Dictionary<ChunkLink, Bounds> _chunkBounds = [];
    private readonly List<PlantProto> _plantProtos = [];
    private TerrainKelvaneRegisterer _registerer = null!;
    private Landscape _terrain = null!;
    private bool _protosRegistered;

    /// <summary>Of the registration that the records and prototypes belong to.</summary>
    private uint _version;

    private readonly record struct TreeRecord(Vector3 pos, InstanceLink link);

    private readonly record struct PlantProto(int signatureIndex, Vector3 baseScale);

    private KelvaneRegistrationTracker Tracker => _registerer.Registration;

    protected override void Activated()
    {
        if (Get<TerrainKelvaneRegisterer>() is not { } registerer || Get<Landscape>() is not { Data: not null } terrain)
        {
            Log.Error("TerrainTreeChopper: requires a TerrainKelvaneRegisterer and a Terrain with data.", this);
            IsEnabled = false;
            return;
        }
        (_registerer, _terrain) = (registerer, terrain);
        foreach (var id in registerer.TreeChunkIds)
            BuildChunkRecords(new(id), registerer.GetChunkOwnedTrees(id));
        WhileActive.Listen(registerer.OnTreeChunkWritten, BuildChunkRecords);
    }

    protected override void Frame()
    {
        var fells = Input.WasPressed(Key.MouseLeft);
        if (!(fells || Input.WasPressed(Key.MouseRight)) || Interface.IsPointerOver() || PickTerrain() is not { } point)
            return;
        ForgetWhatIsGone();
        if (_chunkBounds.Count == 0)
            return;
        var chunk = ChunkAt(point);
        if (fells)
            Fell(chunk, point);
        else if (Tracker.IsRegistered && EnsurePlantProtos())
            Plant(chunk, point);
    }

    protected override void Deactivated()
    {
        if (_protosRegistered && Tracker.RegistrationVersion == _version)
            _plantProtos.ForEach(proto => Tracker.UnregisterRenderSignature(proto.signatureIndex));
        ForgetAll();
    }

    private void BuildChunkRecords(ChunkLink chunk, ReadOnlyMemory<int> treeIndices)
    {
        ForgetWhatIsGone();
        if (treeIndices.IsEmpty || _registerer.CachedTreeInstanceData is not { } trees)
            return;
        var records = _chunkRecords[chunk] = [];
        for (var i = 0; i < treeIndices.Length; i++)
            if (Tracker.GetInstanceLink(chunk, i) is { IsValid: true } link && treeIndices.Span[i] < trees.Length)
                records.Add(new(_terrain.Position + (trees[treeIndices.Span[i]].Position * _terrain.Data!.Size), link));
        RecomputeChunkBounds(chunk, records);
    }

    private void RecomputeChunkBounds(ChunkLink chunk, List<TreeRecord> records)
    {
        if (records.Count == 0)
            _chunkBounds.Remove(chunk);
        else
            _chunkBounds[chunk] = records.Aggregate(Bounds.None, static (box, record) => box.With(record.pos));
    }

    /// <summary>The registerer may have been switched off and on, or have read its trees anew.</summary>
    private void ForgetWhatIsGone()
    {
        if (_version != Tracker.RegistrationVersion)
            ForgetAll();
        _version = Tracker.RegistrationVersion;
        foreach (var chunk in _chunkRecords.Keys.Where(static chunk => !chunk.IsAlive))
        {
            _chunkRecords.Remove(chunk);
            _chunkBounds.Remove(chunk);
        }
    }

    private void ForgetAll()
    {
        _chunkRecords.Clear();
        _chunkBounds.Clear();
        _plantProtos.Clear();
        _protosRegistered = false;
    }

    private Vector3? PickTerrain()
    {
        if ((pickCamera.Live ?? Camera.Main) is not { } camera)
            return null;
        var (from, direction) = camera.RayThrough(Input.MousePosition);
        return Physics.Raycast(from, direction, out var hit, kPickDistance) && hit.Node == Node ? hit.Point : null;
    }

    /// <summary>The first whose box holds the point, seen from above; else the one whose middle is nearest.</summary>
    private ChunkLink ChunkAt(Vector3 point) =>
        _chunkBounds
            .MinBy(chunk => chunk.Value.Contains(point with { Y = chunk.Value.Min.Y }) ? -1 : FlatDistance(chunk.Value.Centre, point))
            .Key;

    private void Fell(ChunkLink chunk, Vector3 point)
    {
        foreach (var record in _chunkRecords[chunk].Where(IsNear))
            Tracker.StageRemove(record.link);
        _chunkRecords[chunk].RemoveAll(IsNear);

        bool IsNear(TreeRecord record) => FlatDistance(record.pos, point) <= destroyRange;
    }

    private void Plant(ChunkLink chunk, Vector3 point)
    {
        var proto = Chance.Pick(_plantProtos);
        var position = point with { Y = _terrain.HeightAt(point) };
        var scale = Chance.Range(plantMinScale, plantMaxScale) * proto.baseScale;
        var rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Chance.Range(0, MathF.Tau));
        if (Tracker.AddInstance(chunk, new(position, rotation, scale, proto.signatureIndex)) is not { IsValid: true } link)
        {
            Log.Warning("TerrainTreeChopper: AddInstance failed (pool full?).", this);
            return;
        }
        if (randomColor)
            _registerer.StageColor(link, ExampleRandom.AnyColor());
        _chunkRecords[chunk].Add(new(position, link));
        _chunkBounds[chunk] = _chunkBounds[chunk].With(position);
    }

    private bool EnsurePlantProtos()
    {
        if (_protosRegistered)
            return _plantProtos.Count > 0;
        _protosRegistered = true;
        foreach (var template in _registerer.ResolveTreeTemplates())
            if (template.Live is { } live && Tracker.RegisterRenderSignatureFromTemplate(live) is >= 0 and var index)
                _plantProtos.Add(new(index, live.LocalScale));
        if (_plantProtos.Count == 0)
            Log.Warning("TerrainTreeChopper: no plantable tree prototypes on this terrain.", this);
        return _plantProtos.Count > 0;
    }

    private static float FlatDistance(Vector3 a, Vector3 b) => Vector3.Distance(a, b with { Y = a.Y });
}
