namespace Quarnby.Engine;

/// <summary>The normal points at the side that is told.</summary>
public readonly record struct ContactPoint(Vector3 Point, Vector3 Normal);
