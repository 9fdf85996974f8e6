namespace Quarnby;

/// <summary>How many instances each bucket of a prototype has room for.</summary>
public readonly record struct WindowSizes(int Normal, int Mirrored);
