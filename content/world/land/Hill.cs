namespace Quarnby.Content;

/// <summary>A ridge line with slopes that end at the radius.</summary>
public sealed record Hill(Vector2[] Ridge, float Radius, float Height);
