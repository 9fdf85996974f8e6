namespace Quarnby.Content;

/// <summary>Ground of one kind inside an outline.</summary>
public sealed record GroundArea(string Id, string Kind, Vector2[] Outline);
