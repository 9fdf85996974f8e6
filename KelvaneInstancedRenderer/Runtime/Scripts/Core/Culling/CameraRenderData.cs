namespace Quarnby;

/// <summary>What is noted of a camera as it begins to draw.</summary>
public struct CameraRenderData
{
    public float lodBias;
    public float sceneShadowDistance;
    public bool excludeFromRendering;
    public KelvaneHZBBridge.HZBCameraData hzbView0;

    /// <summary>Only for a game camera, with occlusion on.</summary>
    public KelvaneRenderer.CameraHZBState? hzbState;
    public ViewFadeState? viewFadeState;

    /// <summary>The next free buffer sets; the following camera begins there again.</summary>
    public int cameraPoolSnapshot,
        shadowPoolSnapshot;
}
