namespace Quarnby.Engine;

/// <summary>Where one detail stands, from the landscape's corner; the yaw is in radians.</summary>
public readonly record struct DetailPlace(Vector3 Position, float Width, float Height, float Yaw);
