namespace Quarnby.Content;

/// <summary>A ridge line with slopes that end at the radius.</summary>
public sealed record Hill(Vector2[] Ridge, float Radius, float Height);

public sealed record Island(Vector2[] Outline, float Top);

/// <summary>Ground of one kind inside an outline.</summary>
public sealed record GroundArea(string Id, string Kind, Vector2[] Outline);

/// <summary>A plot for a house that nobody enters.</summary>
public readonly record struct HouseLot(Vector2 Position, float Heading, float Width, float Depth, string Kind);

/// <summary>Something tall that is seen from afar.</summary>
public sealed record Landmark(string Id, string Name, Vector2 Position, float Height);
