using static Quarnby.Content.PoolHallModels;

namespace Quarnby.Content;

/// <summary>Spares the renderer what the camera can't see of the hall, or from within it.</summary>
internal sealed class PoolHallSight : Component
{
    private const float LampReach = 40;

    /// <summary>They burn day and night, and one lit lamp costs every frame a pass.</summary>
    public Node lamps = null!;

    /// <summary>Hide the town from whoever is inside.</summary>
    public Node blinds = null!;
    public ModelRenderer facades = null!;

    protected override void Frame()
    {
        if (Camera.Main is not { } camera)
            return;
        var eye = Node.ToLocal(camera.Node.Position);
        var isInside = MathF.Abs(eye.X) < HalfWidth - Thickness && MathF.Abs(eye.Z) < HalfDepth - Thickness && eye.Y < Height;
        lamps.IsActive = eye.Length() < LampReach;
        blinds.IsActive = isInside;
        facades.IsEnabled = !isInside || SeesDoor(camera.Node);
    }

    /// <summary>Through it, its frame and the canopy are seen from within.</summary>
    private bool SeesDoor(Node eye)
    {
        const float radius = 2.5f,
            cornerOfPicture = 0.64f;
        var way = Node.ToWorld(new(DoorX, 1.5f, HalfDepth)) - eye.Position;
        return Vector3.Dot(eye.Forward, way) + radius > way.Length() * cornerOfPicture;
    }
}
