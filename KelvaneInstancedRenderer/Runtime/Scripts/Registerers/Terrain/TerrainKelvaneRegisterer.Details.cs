/*
 * Starts and ends the terrain's detail layers, and gives each detail prototype the index that the
 * renderer draws it by. InitializeDetails checks the terrain, lays the chunk grid, registers the
 * prototypes, caches the terrain data and then loads all patches or leaves them to the streaming.
 * Registering also gathers how far details reach from their pivots. ShutdownDetails undoes this in
 * an order that matters, and both go by the array that maps a layer to its index.
 */
namespace Quarnby;

// The start and the end of the details, and their prototypes.
public sealed partial class TerrainKelvaneRegisterer
{
    private const string kDetailLog = "TerrainKelvaneRegisterer[Details]: ";

    private LandscapeData _terrainData = null!;
    private DetailPrototype[]? _cachedDetailPrototypes;
    private bool _detailsInitialized,
        _skipKelvaneUploadActive;

    /// <summary>−1 where a layer isn't drawn.</summary>
    private int[] _detailLayerToGlobalProto = [];

    // How far any detail reaches from its pivot along the axes, and against them.
    private Vector3 _detailProtrusionPos = Vector3.One,
        _detailProtrusionNeg = Vector3.One;

    /// <summary>The template that each layer is drawn with; none for texture grass.</summary>
    public Node?[] ResolveDetailTemplates() =>
        Array.ConvertAll(
            _cachedDetailPrototypes ?? Terrain?.Data?.DetailPrototypes ?? [],
            static prototype =>
                !prototype.UsesMesh ? null
                : prototype.Template?.Get<KelvaneTerrainDetailOverride>() is { IsEnabled: true, overrideTemplate: { } other } ? other
                : prototype.Template
        );

    private void InitializeDetails()
    {
        if (Terrain is not { Data: { } data } terrain)
        {
            Log.Error($"{kDetailLog}Cannot initialize - the terrain or its terrain data is null", this);
            return;
        }
        _terrainData = data;
        _firstUpdate = true;
        // Kept for this run, because the mapping holds other numbers while uploads are skipped,
        // and the shutdown has to read it the same way even if the setting has changed since.
        _skipKelvaneUploadActive = debugSkipKelvaneUpload;
        if (!CanHaveDetails(terrain, data))
            return;
        _grid = new(terrain.Position, data.Size, data.DetailPatchCount, detailChunkSize);
        _detailDistance = terrain.DetailDistance;
        // Must come before the layer configs are cached, for CacheLayerConfig copies its index out
        // of the mapping filled here.
        BuildPrototypeData(_cachedDetailPrototypes!);
        CacheTerrainData(terrain, _cachedDetailPrototypes!);

        var generation = _cacheGeneration;
        if (!useStreaming)
            LoadAllPatches();
        // When the cache generation moves during the load, this start is out of date, so it
        // neither sets the flag nor joins the streaming.
        if (_cacheGeneration != generation)
            return;
        _detailsInitialized = true;
        JoinStreaming();
    }

    private bool CanHaveDetails(Landscape terrain, LandscapeData data)
    {
        if (_cachedDetailPrototypes is null)
            Log.Error($"{kDetailLog}Failed to cache detail prototypes - the terrain data's detail prototype list came back null", this);
        else if (data.DetailResolution <= 0)
            Log.Warning($"{kDetailLog}The detail resolution is 0, skipping detail init", this);
        else if (data.DetailPatchCount < 1)
            Log.Warning($"{kDetailLog}The detail patch count is 0, skipping detail init", this);
        else if (terrain.DetailDistance <= 0)
            Log.Info($"{kDetailLog}Terrain detail object distance is 0, skipping detail init", this);
        else
            return true;
        return false;
    }

    private void ShutdownDetails()
    {
        LeaveStreaming();
        FlushPendingJobs();
        DisposeTerrainDataCache();
        // Goes round the unload queue and its budget, on a copy of the keys, so a release may
        // change the dictionary.
        foreach (var chunk in _detailChunkKelvaneChunkIds.Keys.ToArray())
            ReleaseDetailChunk(chunk);
        // While uploads are skipped the entries are layer numbers and not the renderer's, so there
        // is nothing to unregister.
        foreach (var index in _skipKelvaneUploadActive ? [] : _detailLayerToGlobalProto)
            UnregisterRenderSignature(index);
        _detailLayerToGlobalProto = [];
        // Comes after the unregistering, since the last release of a material removes its
        // prototype if the renderer counts no more uses.
        ReleaseGrassEntries();
        ClearQueues();
        _detailsInitialized = false;
    }

    private void BuildPrototypeData(DetailPrototype[] prototypes)
    {
        _detailLayerToGlobalProto = [.. Enumerable.Repeat(-1, prototypes.Length)];
        _detailProtrusionPos = _detailProtrusionNeg = Vector3.One;
        foreach (var (i, template) in ResolveDetailTemplates().Index())
        {
            if (_skipKelvaneUploadActive)
            {
                // Nothing is registered here, so the layer's own number marks it as drawable: a
                // mesh template at layer 2 gives 2. Texture grass stays −1.
                _detailLayerToGlobalProto[i] = template is not null && MeasureOnly(template, prototypes[i]) ? i : -1;
                continue;
            }
            var index = template is null ? BuildTextureGrassPrototype(prototypes[i]) : RegisterMeshPrototype(template);
            _detailLayerToGlobalProto[i] = index;
            if (KelvaneSystem!.GetPrototype(index) is { } signature)
                AccumulateDetailProtrusion(signature, prototypes[i]);
        }
    }

    private bool MeasureOnly(Node template, DetailPrototype prototype)
    {
        if (ExtractRenderSignature(template) is not { } signature)
            return false;
        KelvaneSystem!.ReleaseSignatureCombinedMeshes(signature);
        AccumulateDetailProtrusion(signature, prototype);
        return true;
    }

    /// <summary>
    /// A signature cached for the same template and layer is used again. On a miss the overrides
    /// are made before the registering, so that it sees them, and the index is cached for the next
    /// layer.
    /// </summary>
    private int RegisterMeshPrototype(Node template)
    {
        var layer = (Config.preserveDetailPrototypeLayers ? template : Node).Layer;
        if (TryRetainCachedSignature(template, layer, detail: true, out var index) is not null)
            return index;
        if (ExtractRenderSignature(template) is not { } signature)
            return -1;
        if (!Config.preserveDetailPrototypeLayers)
            signature.OverrideLayer(layer);
        if (!Config.terrainDetailObjectMotionVectors)
            signature.OverrideMotionVectorMode(MotionVectorMode.Camera);
        index = RegisterExtractedRenderSignature(signature);
        CacheRegisteredSignature(template, layer, detail: true, index);
        return index;
    }

    private void AccumulateDetailProtrusion(RenderSignature signature, DetailPrototype prototype)
    {
        for (var lod = 0; lod < signature.LODCount; lod++)
            if (signature.GetLODMesh(lod) is { } mesh)
                AccumulateDetailProtrusion(mesh.Bounds, prototype);
    }

    /// <summary>
    /// Widens the running reach by one mesh at its largest scale. A box from (−1, 0, −1) to (1, 2,
    /// 1) with widths 0.5 to 2 has radius √2, so aside is 2.83; heights 0.5 to 1.5 give the ends 0,
    /// 1, 0 and 3, so up is 3 and down is 0. With AlignToGround above 0 all three become √(8 + 9) ≈
    /// 4.12.
    /// </summary>
    private void AccumulateDetailProtrusion(Bounds box, DetailPrototype p)
    {
        var aside = RadiusOf(box) * Math.Max(Math.Abs(p.MinWidth), Math.Abs(p.MaxWidth));
        // Both heights are tried with both ends, since the box may reach below the pivot and a
        // negative height turns it over.
        ReadOnlySpan<float> ends = [box.Min.Y * p.MinHeight, box.Max.Y * p.MinHeight, box.Min.Y * p.MaxHeight, box.Max.Y * p.MaxHeight];
        var (up, down) = (0f, 0f);
        foreach (var end in ends)
            (up, down) = (Math.Max(up, end), Math.Max(down, -end));
        // What leans with the ground may point anywhere.
        if (p.AlignToGround > 0)
            aside = up = down = new Vector2(aside, Math.Max(up, down)).Length();
        // The reach starts from one in BuildPrototypeData, so it doesn't fall below 1, and
        // MaxNumber passes over a NaN.
        _detailProtrusionPos = Vector3.MaxNumber(_detailProtrusionPos, new(aside, up, aside));
        _detailProtrusionNeg = Vector3.MaxNumber(_detailProtrusionNeg, new(aside, down, aside));
    }

    /// <summary>From the pivot to the farthest corner of the box, seen from above.</summary>
    private static float RadiusOf(Bounds box)
    {
        var far = Vector3.Max(Vector3.Abs(box.Min), Vector3.Abs(box.Max));
        return MathF.Sqrt((far.X * far.X) + (far.Z * far.Z));
    }
}
