namespace Quarnby;

/// <summary>Draws the trees and the details of the <see cref="Landscape"/> on its node: all trees at once, details around the cameras.</summary>
public sealed partial class TerrainKelvaneRegisterer : KelvaneRegisterer
{
    private static readonly HashSet<TerrainKelvaneRegisterer> s_activeRegisterers = [];
    private static readonly Dictionary<(int Template, int Layer, bool IsDetail), CachedSignature> s_signatureCache = [];

    /// <summary>Off loads all details at once.</summary>
    public bool useStreaming = true;

    /// <summary>Details stand where the landscape's own plain scatter puts them. Slower, and it makes garbage.</summary>
    public bool useEngineTransforms;

    // For measuring: everything is worked out, and nothing handed over.
    public bool debugSkipKelvaneUpload;
    public bool debugSkipTreeKelvaneUpload;

    public float treeChunkSize = 256;

    /// <summary>Rounded to whole patches.</summary>
    public float detailChunkSize = 32;
    public bool disableBuiltInRendering = true;
    public bool snapCrossfadeOnStart = true;

    [Authored]
    private KelvaneExtractedTerrainData? extractedTerrainData;
    private Landscape? _terrain;

    private readonly record struct CachedSignature(int protoIndex, WeakReference<Node> template, WeakReference<RenderSignature> signature);

    /// <summary>Where it matches the terrain, it spares reading that.</summary>
    public KelvaneExtractedTerrainData? ExtractedTerrainData
    {
        get => extractedTerrainData;
        set
        {
            var isOther = value != extractedTerrainData;
            extractedTerrainData = value;
            if (isOther && IsRegistered)
                Refresh();
        }
    }

    private Landscape? Terrain => _terrain = _terrain.Live ?? Get<Landscape>();
    private KelvaneInstancedRendererConfig Config => KelvaneSystem!.Config;

    protected override void Activated()
    {
        s_activeRegisterers.Add(this);
        if (disableBuiltInRendering)
            Terrain?.DrawsItsOwn = false;
        base.Activated();
    }

    protected override void Deactivated()
    {
        s_activeRegisterers.Remove(this);
        base.Deactivated();
        if (disableBuiltInRendering && Node.Scene is { IsLoaded: true })
            _terrain?.DrawsItsOwn = true;
    }

    protected override void OnInitialize()
    {
        RefreshTerrainDataCaches();
        var generation = _cacheGeneration;
        InitializeTreesCore();
        if (_cacheGeneration != generation || KelvaneSystem is null)
            return;
        InitializeDetails();
        if (snapCrossfadeOnStart)
            KelvaneSystem?.RequestSnapAllViews();
    }

    protected override void OnShutdown()
    {
        ShutdownDetails();
        ShutdownTrees();
    }

    protected override void OnChunkWritten(int chunkId) => OnTreeChunkWrittenInternal(chunkId);

    /// <summary>Reads the whole terrain anew.</summary>
    public void Refresh()
    {
        Shutdown();
        if (IsActiveAndEnabled)
            Initialize();
    }

    public void RefreshTrees()
    {
        if (KelvaneSystem is null)
            return;
        ShutdownTrees();
        RefreshTerrainDataCaches();
        InitializeTreesCore();
    }

    public void RefreshTerrainDataCaches()
    {
        if (Terrain?.Data is { } data)
            (_cachedDetailPrototypes, _cachedTreeInstances) = (data.DetailPrototypes, null);
    }

    /// <summary>A game that was killed has switched none of its registerers off.</summary>
    [AtStart(StartStage.Earliest)]
    private static void RuntimeStaticInitialize()
    {
        s_activeRegisterers.Clear();
        s_signatureCache.Clear();
        s_grassMaterials.Clear();
        s_treeRenderDistance = s_detailRenderDistance = float.MaxValue;
        ResetStreaming();
    }

    private ReadOnlySpan<byte> ExtractedSection(KelvaneExtractedTerrainData.Section id) =>
        extractedTerrainData is { } baked ? baked.BytesOf(id) : [];

    /// <summary>What some terrain has registered of this template already, with one more reference.</summary>
    private RenderSignature? TryRetainCachedSignature(Node template, int layer, bool detail, out int protoIndex)
    {
        var key = (KelvaneHelpers.IdentityHash(template), layer, detail);
        protoIndex = -1;
        if (
            s_signatureCache.TryGetValue(key, out var cached)
            && cached.signature.TryGetTarget(out var signature)
            && TryRetainRenderSignature(cached.protoIndex, signature)
        )
        {
            protoIndex = cached.protoIndex;
            return signature;
        }
        s_signatureCache.Remove(key);
        return null;
    }

    private void CacheRegisteredSignature(Node template, int layer, bool detail, int protoIndex)
    {
        foreach (var (key, cached) in s_signatureCache)
            if (!cached.template.TryGetTarget(out _))
                s_signatureCache.Remove(key);
        if (KelvaneSystem?.GetPrototype(protoIndex) is { } signature)
            s_signatureCache[(KelvaneHelpers.IdentityHash(template), layer, detail)] = new(protoIndex, new(template), new(signature));
    }
}
