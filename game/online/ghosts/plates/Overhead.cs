namespace Quarnby;

/// <summary>Keeps what floats above a player readable from near and from afar.</summary>
internal static class Overhead
{
    /// <summary>Metres from which it is seen in its own size.</summary>
    private const float TrueSizeAt = 7;

    /// <summary>At 1 it would be as large on the screen at any distance, and nobody could tell who is nearer.</summary>
    private const float Growth = 0.85f;

    /// <summary>Still nearer, somebody stands in the camera.</summary>
    private const float Nearest = 0.1f;

    /// <summary>Turns the node to the camera and lets it grow with its distance, which it tells.</summary>
    public static float FaceViewer(Node node)
    {
        if (RemoteAvatarView.GetCamera() is not { } camera)
            return TrueSizeAt;
        var away = node.Position - camera.Node.Position;
        // Parallel to the picture: aimed at the camera, its lines would slant near the picture's edges.
        node.Rotation = camera.Node.Rotation;
        node.LocalScale = new(MathF.Pow(MathF.Max(Vector3.Dot(away, camera.Node.Forward), Nearest) / TrueSizeAt, Growth));
        return away.Length();
    }
}
