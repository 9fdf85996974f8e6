namespace Quarnby.Engine;

/// <summary>One thing that the player's keyboard has typed: letters, or a key, which comes again and again while it is held.</summary>
/// <param name="Key">As the player's layout names it, so that Ctrl+A is where A is printed.</param>
public readonly record struct Stroke(string Letters, Key Key, bool HasControl, bool HasShift);
