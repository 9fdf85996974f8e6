namespace Quarnby.Engine;

/// <summary>Something that happens at a moment of a movement, such as a foot that lands.</summary>
internal readonly record struct ClipEvent(float Time, string Name);
