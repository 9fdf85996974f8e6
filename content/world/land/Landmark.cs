namespace Quarnby.Content;

/// <summary>Something tall that is seen from afar.</summary>
public sealed record Landmark(string Id, string Name, Vector2 Position, float Height);
