/*
 * Keeps a source's registration with the renderer and the list of what it holds there. Initialize
 * stores the renderer, raises the version and calls the source; Shutdown raises it again, calls
 * the source and returns what is left. New chunks and signatures come through Working, which is
 * null outside a usable registration. Registering a signature may itself call back, so those
 * methods note the version first and let Record decide whether the index is kept or returned.
 */
namespace Quarnby;

/// <summary>
/// Records all that one source has from the renderer, and gives it back at the shutdown. Any callback may shut the source down or
/// register it anew: whoever calls one compares <see cref="RegistrationVersion"/> afterwards.
/// </summary>
public sealed partial class KelvaneRegistrationTracker : IKelvaneRegistration
{
    /// <summary>
    /// Stands in for the renderer's own limit while there is none.
    /// </summary>
    private const int kUsualInstancesPerChunk = 2048;

    /// <summary>An entry for each reference, so an index may be here twice.</summary>
    private readonly List<int> _registeredProtos = [];
    /// <summary>
    /// Set while Shutdown runs. It blocks a nested Shutdown, a new Initialize and, through Working,
    /// taking anything new.
    /// </summary>
    private bool _isShuttingDown;

    public KelvaneRegistrationTracker(string? name)
    {
        Name = name ?? nameof(KelvaneRegistrationTracker);
        _flushPendingHandles = FlushPendingHandles;
    }

    /// <summary>With the id of the chunk that the source wrote, once it and its overflow chunks have their slots.</summary>
    public Signal<int> ChunkWritten { get; } = new();

    public string Name { get; }
    public KelvaneRenderer? KelvaneSystem { get; private set; }
    public bool IsRegistered => KelvaneSystem is not null;
    /// <summary>
    /// Goes up at registration and at shutdown: 1 after the first Initialize, 2 after its Shutdown,
    /// 3 after the next Initialize. An attempt that finds no usable renderer leaves it alone.
    /// </summary>
    public uint RegistrationVersion { get; private set; }
    public Action? InitializeCallback { get; set; }
    public Action? ShutdownCallback { get; set; }
    public int MaxInstancesPerChunk => KelvaneSystem?.MaxInstancesPerChunk ?? kUsualInstancesPerChunk;

    /// <summary>The renderer, as long as something new may be taken from it.</summary>
    private KelvaneRenderer? Working => !_isShuttingDown && KelvaneSystem is { IsInitialized: true } ? KelvaneSystem : null;

    public bool Initialize()
    {
        // An existing registration counts as success and the callback isn't run again; during a
        // shutdown the answer is false.
        if (_isShuttingDown || IsRegistered)
            return !_isShuttingDown;
        var renderer = KelvaneRenderer.Instance;
        if (renderer is not { IsInitialized: true })
        {
            Log.Error(
                renderer is null
                    ? $"{Name}: KelvaneRenderer.Instance is null"
                    : $"{Name}: KelvaneRenderer.Instance exists but is not initialized"
            );
            return false;
        }
        // Renderer and version are set before the callback, since the callback already registers
        // signatures and writes chunks.
        KelvaneSystem = renderer;
        var version = ++RegistrationVersion;
        renderer.TrackRegistration(this);
        try
        {
            InitializeCallback?.Invoke();
        }
        catch (Exception failure)
        {
            // If the callback shut down or registered anew before it threw, the version has moved
            // on and that newer state is left alone.
            if (RegistrationVersion == version)
                Shutdown();
            Log.Error($"{Name}: InitializeCallback failed: {failure.Message}\n{failure.StackTrace}");
        }
        // False after a failure too, because the Shutdown above raised the version.
        return RegistrationVersion == version;
    }

    public void Shutdown()
    {
        if (KelvaneSystem is not { } renderer || _isShuttingDown)
            return;
        _isShuttingDown = true;
        // Noted before the callback, so that the cleanup can tell whether the renderer began anew
        // in the meantime.
        var group = renderer.RendererGroup;
        RegistrationVersion++;
        try
        {
            // KelvaneSystem is still set here, so the source can release chunks and signatures
            // itself. What it leaves is returned below.
            ShutdownCallback.Raise();
            renderer.UntrackRegistration(this);
            CleanupKelvaneResources(renderer, group);
        }
        finally
        {
            (KelvaneSystem, _isShuttingDown) = (null, false);
        }
    }

    public RenderSignature? ExtractRenderSignature(Node template) =>
        KelvaneRenderer.ExtractRenderSignature(template, KelvaneSystem?.CombineCache);

    public int RegisterRenderSignatureFromTemplate(Node? template)
    {
        if (Working is not { } renderer)
            return -1;
        // Must be read before the renderer is called, as that call may end or replace the
        // registration.
        var version = RegistrationVersion;
        var index = renderer.RegisterRenderSignatureFromTemplate(template);
        Record(renderer, version, [index], "Registration changed while registering a template.");
        return index;
    }

    public int[] RegisterRenderSignaturesFromTemplate(Node? template)
    {
        if (Working is not { } renderer)
            return [];
        var version = RegistrationVersion;
        var indices = renderer.RegisterRenderSignaturesFromTemplate(template);
        Record(renderer, version, indices, "Registration changed while registering a template.");
        return indices;
    }

    public int RegisterRenderSignature(RenderSignature? signature)
    {
        if (Working is not { } renderer)
            return -1;
        var version = RegistrationVersion;
        // Asked before registering, for the check below needs the state from before the call.
        var wasCanonical = renderer.IsCanonicalRenderSignature(signature);
        var index = renderer.RegisterRenderSignature(signature);
        // After a failure the combined meshes are the caller's again.
        if (index >= 0 && !wasCanonical && renderer.IsInitialized && !IsCurrentRegistration(renderer, version))
            renderer.RetainSignatureCombinedMeshes(signature);
        // Comes after the meshes were retained, since for an overtaken registration it gives the
        // index back and throws. RegisterExtractedRenderSignature then releases them in its
        // finally block.
        Record(renderer, version, [index], "Registration changed while registering a signature.");
        return index;
    }

    /// <summary>Takes one more reference, if that index still stands for this very signature.</summary>
    public bool TryRetainRenderSignature(int globalIdx, RenderSignature? expectedSig)
    {
        // A null Working also ends here, as null isn't true.
        if (Working?.TryRetainPrototype(globalIdx, expectedSig) != true)
            return false;
        _registeredProtos.Add(globalIdx);
        return true;
    }

    /// <summary>A source can't give back what it doesn't hold.</summary>
    public void UnregisterRenderSignature(int globalIdx)
    {
        // Takes out a single entry: with [5, 5], one call leaves [5] and returns one reference to
        // the renderer.
        if (_registeredProtos.Remove(globalIdx))
            KelvaneSystem?.UnregisterRenderSignature(globalIdx);
    }

    /// <summary>
    /// Through Working, a shutdown in progress counts as no longer current, too.
    /// </summary>
    private bool IsCurrentRegistration(KelvaneRenderer renderer, uint version) => Working == renderer && RegistrationVersion == version;

    private void Record(KelvaneRenderer renderer, uint version, ReadOnlySpan<int> indices, string whenOvertaken)
    {
        var isCurrent = IsCurrentRegistration(renderer, version);
        foreach (var index in indices)
        {
            // For [3, −1, 8] a current registration records 3 and 8. An overtaken one returns both
            // to the renderer they came from, which KelvaneSystem may no longer be. The −1 is
            // skipped either way.
            if (index >= 0 && isCurrent)
                _registeredProtos.Add(index);
            else if (index >= 0 && renderer.IsInitialized)
                renderer.UnregisterRenderSignature(index);
        }
        // Thrown after the loop, so that no index is left without an owner.
        if (!isCurrent)
            throw new InvalidOperationException(whenOvertaken);
    }

    private void CleanupKelvaneResources(KelvaneRenderer renderer, BatchGroup? rendererGroup)
    {
        // Waiting edits are discarded, not sent, as the instances they belong to are going away.
        ClearStaging();
        renderer.OnDeferredWritesCompleted.Leave(_flushPendingHandles);
        _pendingHandleChunkIds.Clear();
        try
        {
            // A renderer that began anew meanwhile has given these ids to others.
            if (renderer.RendererGroup == rendererGroup)
                GiveBackAll(renderer);
        }
        finally
        {
            // Emptied even if giving back fails, so that old ids don't leak into the next
            // registration.
            _allocatedChunkIds.Clear();
            _chunkOverflows.Clear();
            _registeredProtos.Clear();
        }
    }

    private void GiveBackAll(KelvaneRenderer renderer)
    {
        // Covers the overflow chunks as well, whose ids are in the same set.
        foreach (var chunkId in _allocatedChunkIds)
            renderer.FreeChunk(chunkId);
        // Once for each reference: an index listed twice is given back twice.
        foreach (var index in _registeredProtos)
            renderer.UnregisterRenderSignature(index);
        if (renderer.ChunkSystemInitialized)
            renderer.FlushStagedUploads();
    }
}
