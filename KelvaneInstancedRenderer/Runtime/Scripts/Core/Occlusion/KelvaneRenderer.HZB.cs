/*
 * Keeps a depth pyramid for each camera, by view id, packed into one atlas. EnsureHZBAtlas makes
 * or resizes it, ExecuteHZBBuild fills it from the depth picture of the camera culled last and
 * stores the view, and SetPreviousPyramid binds it with that stored view for the culling kernels.
 * States not acquired for more than kHZBEvictFrames cycles are dropped. Without the shader or
 * either of its kernels, occlusion stays off.
 */
namespace Quarnby;

// The depth pyramid of each game camera: built after its solid things, and tested against in its next picture.
public sealed partial class KelvaneRenderer
{
    public const int kHZBEvictFrames = 3;
    private const string HZBEnabled = "HZB_ENABLED";
    private const int PixelsPerOccluder = 8,
        OccludersPerGroup = 16,
        FirstTailLevel = 5;

    private readonly Dictionary<int, CameraHZBState> _cameraHZBStates = [];
    private ComputeProgram? _occlusionShader;
    private int _hzbDownscaleSPDKernel = -1,
        _hzbDownscaleTailKernel = -1;
    private bool _warnedHZBSizeMismatch;

    public bool IsGPUOcclusionEnabled => _occlusionShader is not null && Config.UseGPUOcclusionCulling;

    /// <summary>
    /// A side of 1920 gives 240 and one of 1080 gives 135. It is at least 1, so a tiny picture
    /// still has a first level.
    /// </summary>
    public static int OccluderMipSize(int depthSize) => Math.Max(1, GroupsFor(depthSize, PixelsPerOccluder));

    public static void ComputeMipBounds(CameraHZBState state, int topMipW, int topMipH)
    {
        (state.topMipWidth, state.topMipHeight) = (topMipW, topMipH);
        // A side below 1 leaves no levels and an atlas of 0 by 0.
        state.mipCount = topMipW < 1 || topMipH < 1 ? 0 : CameraHZBState.Levels;
        state.atlasWidth = state.atlasHeight = 0;
        var (x, y) = (0, 0);
        var (width, height) = (topMipW, topMipH);
        // For 240 × 135 the first level lies at (0, 0). The next, 120 × 68, lies at (0, 135), then
        // 60 × 34 at (120, 135) and 30 × 17 at (180, 135). The atlas becomes 240 × 203. Halves are
        // rounded up, so no level shrinks to 0.
        for (var level = 0; level < state.mipCount; level++)
        {
            ReadOnlySpan<int> bounds = [x, y, width, height];
            bounds.CopyTo(state.mipBoundsFlat.AsSpan(level * 4));
            state.atlasWidth = Math.Max(state.atlasWidth, x + width);
            state.atlasHeight = Math.Max(state.atlasHeight, y + height);
            (x, y) = (level == 0 ? 0 : x + width, topMipH);
            (width, height) = ((width + 1) / 2, (height + 1) / 2);
        }
    }

    public static void EnsureHZBTexture(CameraHZBState state, int screenWidth, int screenHeight)
    {
        // Not rounded, and set before the early return: pictures of slightly different size can
        // share a first level, yet each needs its exact scale, as 1084 gives 135.5.
        state.depthSizeInOccluderPixels = new Vector2(screenWidth, screenHeight) / PixelsPerOccluder;
        var (width, height) = (OccluderMipSize(screenWidth), OccluderMipSize(screenHeight));
        if (state.hzbAtlas is not null && (state.topMipWidth, state.topMipHeight) == (width, height))
            return;
        // Also invalidates the state, so the empty new atlas doesn't pass for a finished pyramid.
        state.Dispose();
        ComputeMipBounds(state, width, height);
        state.hzbAtlas = GraphicsPicture.OfFloats(state.atlasWidth, state.atlasHeight, "KelvaneIR_HZB_Atlas");
    }

    public GraphicsPicture? GetCameraHZBAtlas(int cameraInstanceID) => _cameraHZBStates.GetValueOrDefault(cameraInstanceID)?.hzbAtlas;

    public GraphicsPicture? GetCameraHZBAtlas(Camera camera) => GetCameraHZBAtlas(KelvaneHelpers.GetViewID(camera));

    /// <summary>
    /// Also stamps the state as seen in this cycle, which keeps it from being evicted. Cameras that
    /// draw a single picture get none, as they have no next one to test.
    /// </summary>
    public void EnsureHZBAtlas(Camera camera, int scaledWidth, int scaledHeight)
    {
        if (IsGPUOcclusionEnabled && !camera.DrawsSinglePicture)
            EnsureHZBTexture(AcquireCameraHZBState(KelvaneHelpers.GetViewID(camera)), scaledWidth, scaledHeight);
    }

    /// <summary>Builds the pyramid of the camera that was culled last.</summary>
    public void ExecuteHZBBuild(GraphicsPicture depth)
    {
        // Does nothing unless the context of the last culling has a state with an atlas, so the
        // atlas must be ensured beforehand.
        if (_currentCullingContext is not { hzbState: { hzbAtlas: { } atlas } state } context || _occlusionShader is not { } program)
            return;
        if (!FitsAtlas(state, depth))
            return;
        program.Set<int>("_HZBViewportSize", [depth.Width, depth.Height]);
        program.Set<int>("_OccluderMipBounds", state.mipBoundsFlat);
        program.SetPicture(_hzbDownscaleSPDKernel, "_HZBSource", depth);
        program.SetPicture(_hzbDownscaleSPDKernel, "_HZBMipOut", atlas);
        program.Dispatch(
            _hzbDownscaleSPDKernel,
            GroupsFor(state.topMipWidth, OccludersPerGroup),
            GroupsFor(state.topMipHeight, OccludersPerGroup)
        );
        // The first kernel is followed by one dispatch for levels 5 to 7. Where dispatches are
        // spared, BuiltLevelsOf gives 5, which isn't greater than FirstTailLevel, and the tail is
        // left out.
        if (BuiltLevelsOf(state) > FirstTailLevel)
        {
            program.Set("_HZBTailStartMip", FirstTailLevel);
            program.Set("_HZBTailMipCount", state.mipCount);
            program.SetPicture(_hzbDownscaleTailKernel, "_HZBMipOut", atlas);
            program.Dispatch(_hzbDownscaleTailKernel, 1);
        }
        // Depth can be compared only through the view it was drawn with, so that view is stored
        // along with the pyramid.
        state.prevView = context.hzbView;
        state.hzbValid = state.prevDataValid = true;
    }

    public void OnGPUOcclusionToggled()
    {
        _bufferPoolGeneration++;
        if (!IsGPUOcclusionEnabled)
            ClearAllHZBStates();
        // When occlusion was switched off the dictionary is empty by now. When it was switched on,
        // pyramids that remain must be built again before they count.
        foreach (var state in _cameraHZBStates.Values)
            state.Invalidate();
    }

    private void InitHZB()
    {
        _occlusionShader = Config.occlusionShader;
        if (_occlusionShader is null)
            return;
        _hzbDownscaleSPDKernel = _occlusionShader.FindKernel("HZBDownscaleSPD");
        _hzbDownscaleTailKernel = _occlusionShader.FindKernel("HZBDownscaleTail");
        if (_hzbDownscaleSPDKernel >= 0 && _hzbDownscaleTailKernel >= 0)
            return;
        LogWarning("missing HZB generation compute kernels - GPU occlusion disabled.");
        // Clears the shader too, which makes IsGPUOcclusionEnabled false, so one missing kernel
        // turns off both.
        ShutdownHZB();
    }

    private void ShutdownHZB()
    {
        ClearAllHZBStates();
        _occlusionShader = null;
        _hzbDownscaleSPDKernel = _hzbDownscaleTailKernel = -1;
    }

    private void ClearAllHZBStates()
    {
        foreach (var state in _cameraHZBStates.Values)
            state.Dispose();
        _cameraHZBStates.Clear();
        // The last culling context may still hold a state disposed above, and a later build must
        // not find it.
        _currentCullingContext?.hzbState = null;
    }

    private void EvictStaleHZBStates()
    {
        // Dictionary allows Remove during its own enumeration; adding an entry here would make the
        // loop throw.
        foreach (var (cameraID, state) in _cameraHZBStates)
        {
            // At cycle 10 a state seen in 7 stays and one seen in 6 goes. The subtraction is
            // unsigned, so it stays right when the counter wraps: 2 − 4294967295 gives 3.
            if (_renderCycleCounter - state.lastSeenFrame <= kHZBEvictFrames)
                continue;
            state.Dispose();
            _cameraHZBStates.Remove(cameraID);
        }
    }

    private CameraHZBState AcquireCameraHZBState(int cameraID)
    {
        if (!_cameraHZBStates.TryGetValue(cameraID, out var state))
            _cameraHZBStates[cameraID] = state = new();
        state.lastSeenFrame = _renderCycleCounter;
        return state;
    }

    /// <summary>
    /// Asked by the build and by the tests alike, so that the kernels aren't told of levels that
    /// were not built.
    /// </summary>
    private int BuiltLevelsOf(CameraHZBState state) => SparesDispatches ? FirstTailLevel : state.mipCount;

    private bool FitsAtlas(CameraHZBState state, GraphicsPicture depth)
    {
        var (width, height) = (OccluderMipSize(depth.Width), OccluderMipSize(depth.Height));
        var fits = (state.topMipWidth, state.topMipHeight) == (width, height);
        if (!fits && !_warnedHZBSizeMismatch)
            Log.Warning(
                $"[KelvaneIR] HZB atlas size mismatch (atlas {state.topMipWidth}x{state.topMipHeight} vs depth {width}x{height}); "
                    + "occlusion disabled this frame. EnsureHZBAtlas must be called with the build's depth dims."
            );
        // Warns once for a run of mismatches; the first picture that fits arms the warning again.
        _warnedHZBSizeMismatch = !fits;
        return fits;
    }

    /// <summary>Has the kernels test against the pyramid of the picture before, or not at all.</summary>
    private void SetPreviousPyramid(
        ComputeProgram program,
        CameraCullingContext camera,
        CameraHZBState? pyramid,
        params ReadOnlySpan<int> kernels
    )
    {
        // Set in both cases, because the program keeps the keyword of the camera before.
        program.SetKeyword(HZBEnabled, pyramid is not null);
        if (pyramid is null)
            return;
        program.Set("_HZBPixelExpansion", Config.hzbPixelExpansion);
        program.Set("_HZBTranslationScale", camera.TranslationScale(pyramid));
        BindHZBAtlasUniforms(program, pyramid, pyramid.prevView, kernels);
    }

    /// <summary>
    /// The state must have an atlas, and the view must be the one its depth was drawn from, not the
    /// camera's present one.
    /// </summary>
    private void BindHZBAtlasUniforms(
        ComputeProgram program,
        CameraHZBState state,
        in KelvaneHZBBridge.HZBCameraData view,
        params ReadOnlySpan<int> kernels
    )
    {
        program.Set("_HZBTightness", (int)Config.hzbTightness);
        program.Set("_ViewProjMatrix", view.viewProjMatrix);
        program.Set("_FacingDirWorldSpace", view.facingDirWorldSpace);
        program.Set("_RadialDirWorldSpace", view.radialDirWorldSpace);
        program.Set("_DepthSizeInOccluderPixels", state.depthSizeInOccluderPixels);
        program.Set("_HZBMipCount", BuiltLevelsOf(state));
        program.Set<int>("_OccluderMipBounds", state.mipBoundsFlat);
        foreach (var kernel in kernels)
            program.SetPicture(kernel, "_HZBTexture", state.hzbAtlas!);
    }
}
