namespace Quarnby;

/// <summary>A point on the middle line of a lane, with the numbers of those that come after and before it.</summary>
public sealed record TrafficWaypoint(int Index, Vector3 Position, float LaneWidth, int[] Next, int[] Previous);
