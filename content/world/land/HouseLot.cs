namespace Quarnby.Content;

/// <summary>A plot for a house that nobody enters.</summary>
public readonly record struct HouseLot(Vector2 Position, float Heading, float Width, float Depth, string Kind);
