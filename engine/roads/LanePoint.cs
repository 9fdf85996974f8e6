namespace Quarnby.Engine;

/// <summary>A point on a lane, found for some place in the world.</summary>
/// <param name="Along">Metres from the lane's beginning.</param>
/// <param name="Distance">Level metres from the place that was asked for.</param>
public readonly record struct LanePoint(Lane Lane, float Along, Vector3 Position, float Distance)
{
    public Vector3 Ahead => Lane.AheadAt(Along);
}
