namespace Quarnby;

/// <summary>A tall truck would swallow what floats above its driver. Each vehicle is measured once.</summary>
internal struct RoofHeight
{
    private const float AboveRoof = 0.3f;

    private (Node? Vehicle, float Height) _measured;

    public float Above(Node vehicle, float atLeast)
    {
        if (_measured.Vehicle != vehicle && CargoPack.TryComputeLocalBounds(vehicle, out var box))
            _measured = (vehicle, box.Max.Y + AboveRoof);
        return MathF.Max(atLeast, _measured.Height);
    }
}
