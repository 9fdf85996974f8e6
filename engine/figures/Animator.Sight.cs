/*
 * Decides whether the bones are placed in this frame: Evaluate adds the passing seconds to _owed,
 * and IsPoseDue weighs them against an interval that grows with the distance from the camera.
 */
namespace Quarnby.Engine;

// How often the bones are worth placing.
public sealed partial class Animator
{
    private readonly List<SkinnedRenderer> _renderers = [];

    private void FindRenderers()
    {
        _renderers.Clear();
        Node.GetInChildren(_renderers, evenInactive: true);
    }

    private bool IsPoseDue()
    {
        if (PosesUnseen)
            return true;
        // The first visible renderer alone decides.
        foreach (var renderer in _renderers)
            if (renderer.IsVisible)
                return _owed >= Interval(renderer.Node);
        return false;
    }

    /// <summary>
    /// Squares are compared: 50 away gives 2500, between 1600 and 6400, so 1/15 s.
    /// </summary>
    private static float Interval(Node figure)
    {
        var distance = Camera.Main is { } camera ? Vector3.DistanceSquared(camera.Node.Position, figure.Position) : 0;
        return distance < 40 * 40 ? 0
            : distance < 80 * 80 ? 1f / 15
            : 1f / 8;
    }
}
