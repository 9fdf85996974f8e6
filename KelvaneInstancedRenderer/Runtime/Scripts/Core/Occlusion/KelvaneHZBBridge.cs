namespace Quarnby;

/// <summary>What the occlusion test needs to know of an engine's camera.</summary>
public static class KelvaneHZBBridge
{
    /// <summary>The radial direction lies across the facing one.</summary>
    public readonly record struct HZBCameraData(
        Matrix4x4 viewProjMatrix,
        Vector4 viewOriginWorldSpace,
        Vector4 facingDirWorldSpace,
        Vector4 radialDirWorldSpace
    );

    /// <summary>For the picture that the camera is drawing.</summary>
    public static HZBCameraData ComputeCameraData(Camera camera) =>
        new(camera.ToPicture, new(camera.Node.Position, 1), new(-camera.Node.Forward, 0), new(camera.Node.Right, 0));
}
