namespace Quarnby.Engine;

/// <summary>Where a hand shall be in the world, and how much of the way it goes there; the shares are 0 to 1.</summary>
public readonly record struct HandGoal(Vector3 Position, Quaternion Rotation, float Share = 1, float RotationShare = 1);
