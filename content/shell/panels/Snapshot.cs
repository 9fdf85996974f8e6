namespace Quarnby.Content;

/// <summary>Photos of what stands in the world, for the interface.</summary>
internal static class Snapshot
{
    /// <summary>From one point to another, both as the subject sees them. Whoever asks destroys the photo.</summary>
    public static Sprite Take(Node subject, Vector3 from, Vector3 to, int width, int height)
    {
        var node = new Node("SnapshotCamera", subject.Scene!) { Position = subject.ToWorld(from) };
        node.LookAt(subject.ToWorld(to));
        var camera = node.Add<Camera>(static c => (c.FieldOfView, c.IsEnabled) = (40, false));
        var photo = Sprite.FromPicture(subject.Name, Pictures.Take(camera, width, height));
        node.Destroy();
        return photo;
    }
}
