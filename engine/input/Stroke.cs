namespace Quarnby.Engine;

/// <summary>One thing that the player's keyboard has typed: letters, or a key, which comes again and again while it is held.</summary>
/// <param name="Key">As the player's layout names it, so that Ctrl+A is where A is printed.</param>
/// <param name="Source">The key that wrote it, by its place; none for what was pasted or composed.</param>
internal readonly record struct Stroke(string Letters, Key Key, Key Source, bool HasControl, bool HasShift);
