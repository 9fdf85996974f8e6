namespace Quarnby.Content;

/// <summary>Turns a board in the world to whoever looks.</summary>
public sealed class FacesCamera : Component
{
    protected override void LateFrame()
    {
        if (Camera.Main is { } camera) Node.Rotation = Maths.LookRotation(Node.Position - camera.Node.Position);
    }
}
