/*
 * Keeps a marker above the node given to AttachTo, working out its place anew in each LateFrame so
 * that it follows.
 */
namespace Quarnby;

/// <summary>Floats above the chosen podium and faces the camera.</summary>
public sealed class PodiumSelectionMarker : Component
{
    public float heightOffset = 2.3f;
    public float bobAmplitude = 0.12f;
    public float bobSpeed = 3;

    private Node? _target;

    /// <summary>
    /// Hides the model if nothing has been attached yet, and keeps a target that was set earlier.
    /// </summary>
    protected override void Started() => AttachTo(_target);

    protected override void LateFrame()
    {
        if (_target.Live is not { } target)
            return;
        // With the default values it swings between 2.18 and 2.42 above the target.
        Node.Position = target.Position + new Vector3(0, heightOffset + (bobAmplitude * (float)Math.Sin(Time.Now * bobSpeed)), 0);
        if (Camera.Main is { } camera)
            Billboard.Face(Node, camera, Billboard.Mode.LookAtCamera);
    }

    public void AttachTo(Node? target)
    {
        _target = target;
        Get<ModelRenderer>()?.IsEnabled = target is not null;
        if (target is not null)
            Node.Position = target.Position + new Vector3(0, heightOffset, 0);
    }
}
