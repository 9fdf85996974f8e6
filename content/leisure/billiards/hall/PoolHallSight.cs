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
        // Toward the door, its frame and the canopy are seen.
        facades.IsEnabled =
            !isInside || Vector3.Dot(camera.Node.Forward, Node.ToWorld(new(DoorX, 1.5f, HalfDepth)) - camera.Node.Position) > 0;
    }
}
