/*
 * Ties a component's active time to a registration with the renderer. Activation runs Initialize,
 * the tracker finds the renderer and calls back into InitializeIfActive, and that leads to
 * OnInitialize. Deactivation runs Shutdown, where the tracker calls OnShutdown first and then
 * returns chunks and signatures. In between, subclasses use the protected methods, which pass
 * their work to the tracker; the one with logic of its own is RegisterExtractedRenderSignature.
 */
namespace Quarnby;

/// <summary>
/// The base of every source of instances. While it is active it is registered; whatever it took from the renderer goes back when it
/// is switched off. Its <see cref="KelvaneRegistrationTracker"/> keeps the books.
/// </summary>
public abstract partial class KelvaneRegisterer : Component
{
    private KelvaneRegistrationTracker? _registration;

    /// <summary>
    /// Made on first use. IsRegistered, KelvaneSystem, RegistrationVersion and Shutdown read the
    /// field instead, so asking them doesn't create a tracker.
    /// </summary>
    public KelvaneRegistrationTracker Registration => _registration ??= NewRegistration();

    internal bool IsRegistered => _registration is { IsRegistered: true };

    protected bool _registered => IsRegistered;

    /// <summary>None while it isn't registered.</summary>
    protected KelvaneRenderer? KelvaneSystem => _registration?.KelvaneSystem;

    /// <summary>
    /// 0 until there is a tracker. It changes at registration and at shutdown, so a value kept
    /// across a callback shows whether the registration survived.
    /// </summary>
    protected uint RegistrationVersion => _registration?.RegistrationVersion ?? 0;
    protected int MaxInstancesPerChunk => Registration.MaxInstancesPerChunk;

    protected override void Activated() => Initialize();

    protected override void Deactivated() => Shutdown();

    /// <summary>The time to register prototypes and write chunks.</summary>
    protected abstract void OnInitialize();

    /// <summary>The time to forget them; the tracker gives them back afterwards.</summary>
    protected abstract void OnShutdown();

    /// <summary>From now on the chunk's instances have slots. It may come before <see cref="WriteChunk"/> returns.</summary>
    protected virtual void OnChunkWritten(int chunkId) { }

    /// <summary>
    /// Does nothing if already registered. The tracker's verdict is dropped here; a missing
    /// renderer or a throwing OnInitialize shows up in the log.
    /// </summary>
    public void Initialize() => Registration.Initialize();

    public void Shutdown() => _registration?.Shutdown();

    public void SetChunkEnabled(ChunkLink link, bool enabled) => Registration.SetChunkEnabled(link, enabled);

    public bool GetChunkEnabled(ChunkLink link) => Registration.GetChunkEnabled(link);

    public void SetRenderEnabled(bool enabled) => Registration.SetRenderEnabled(enabled);

    protected RenderSignature? ExtractRenderSignature(Node template) => Registration.ExtractRenderSignature(template);

    /// <summary>
    /// −1 without a working renderer. It throws InvalidOperationException if the registration
    /// changed during the call, after the new reference has been given back.
    /// </summary>
    protected int RegisterRenderSignatureFromTemplate(Node? template) => Registration.RegisterRenderSignatureFromTemplate(template);

    protected int[] RegisterRenderSignaturesFromTemplate(Node? template) => Registration.RegisterRenderSignaturesFromTemplate(template);

    protected int RegisterRenderSignature(RenderSignature? signature) => Registration.RegisterRenderSignature(signature);

    /// <summary>Gives back the signature's combined meshes unless it gets registered.</summary>
    protected int RegisterExtractedRenderSignature(RenderSignature signature)
    {
        // The renderer is noted beforehand, for KelvaneSystem may be null or another one after the
        // call. Starting at −1 makes an exception count as a failure.
        var (renderer, index) = (KelvaneSystem, -1);
        try
        {
            // The index is stored before returning so that the finally block can see the success.
            return index = RegisterRenderSignature(signature);
        }
        finally
        {
            if (index < 0)
                renderer?.ReleaseSignatureCombinedMeshes(signature);
        }
    }

    /// <summary>
    /// True means one more reference held, which UnregisterRenderSignature or the shutdown gives
    /// back.
    /// </summary>
    protected bool TryRetainRenderSignature(int globalIdx, RenderSignature expectedSig) =>
        Registration.TryRetainRenderSignature(globalIdx, expectedSig);

    protected void UnregisterRenderSignature(int globalIdx) => Registration.UnregisterRenderSignature(globalIdx);

    protected ChunkLink AllocChunk() => Registration.AllocChunk();

    /// <summary>
    /// Store the link and whatever OnChunkWritten looks up before calling this.
    /// </summary>
    protected void WriteChunk(
        ChunkLink link,
        ReadOnlySpan<InstanceData> instances,
        Bounds bounds,
        float cullDistance,
        float instanceCullDistance = float.MaxValue
    ) => Registration.WriteChunk(link, instances, bounds, cullDistance, instanceCullDistance);

    protected InstanceLink GetInstanceLink(ChunkLink link, int localIndex) => Registration.GetInstanceLink(link, localIndex);

    protected int GetTotalChunkInstanceCount(ChunkLink link) => Registration.GetTotalChunkInstanceCount(link);

    protected int GetOverflowChunkCount(ChunkLink link) => Registration.GetOverflowChunkCount(link);

    protected void GetPerChunkInstanceCounts(ChunkLink link, List<int> outCounts) =>
        Registration.GetPerChunkInstanceCounts(link, outCounts);

    protected void ReleaseChunk(ChunkLink link) => Registration.ReleaseChunk(link);

    protected void RecalculateChunkBounds(ChunkLink link, Bounds newBounds) => Registration.RecalculateChunkBounds(link, newBounds);

    protected void SetChunkCullDistances(ChunkLink link, float cullDistance, float instanceCullDistance) =>
        Registration.SetChunkCullDistances(link, cullDistance, instanceCullDistance);

    protected InstanceLink AddInstance(ChunkLink chunk, in InstanceData instance) => Registration.AddInstance(chunk, instance);

    protected InstanceLink[] AddInstances(ChunkLink chunk, ReadOnlySpan<InstanceData> instances, int count) =>
        Registration.AddInstances(chunk, instances, count);

    protected InstanceLink MoveInstanceToChunk(InstanceLink source, ChunkLink destChunk, in InstanceData instanceData) =>
        Registration.MoveInstanceToChunk(source, destChunk, instanceData);

    private KelvaneRegistrationTracker NewRegistration()
    {
        // Runs before _registration is set, so nothing in here may ask for Registration: the
        // getter would call this method again without end.
        var tracker = new KelvaneRegistrationTracker(GetType().Name)
        {
            InitializeCallback = InitializeIfActive,
            ShutdownCallback = OnShutdown,
        };
        Listen(tracker.ChunkWritten, OnChunkWritten);
        return tracker;
    }

    private void InitializeIfActive()
    {
        // The tracker is already registered at this point. For an inactive component Shutdown
        // undoes that, which raises the version from, say, 1 to 2 and makes the tracker's
        // Initialize return false. OnShutdown then runs without a preceding OnInitialize.
        if (IsActiveAndEnabled)
            OnInitialize();
        else
            Shutdown();
    }
}
