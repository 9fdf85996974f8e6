namespace Quarnby;

/// <summary>Keeps what floats above a player readable from near and from afar.</summary>
internal static class Overhead
{
    /// <summary>Metres from which it is seen in its own size.</summary>
    private const float TrueSizeAt = 7;

    /// <summary>At 1 it would be as large on the screen at any distance, and nobody could tell who is nearer.</summary>
    private const float Growth = 0.85f;

    /// <summary>Turns the node to the camera and lets it grow with its distance, which it tells.</summary>
    public static float FaceViewer(Node node)
    {
        if (RemoteAvatarView.GetCamera() is not { } camera)
            return TrueSizeAt;
        var distance = Vector3.Distance(node.Position, camera.Node.Position);
        Billboard.Face(node, camera, Billboard.Mode.LookAtCamera);
        node.LocalScale = new(MathF.Pow(MathF.Max(distance, 1) / TrueSizeAt, Growth));
        return distance;
    }
}
