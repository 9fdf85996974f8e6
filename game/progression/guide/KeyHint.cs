namespace Quarnby;

/// <summary>A key cap, and the text key of what it does.</summary>
public readonly record struct KeyHint(string Cap, string TextKey);
