namespace Quarnby.Engine;

/// <summary>Red, green, blue and alpha, a byte each; the first row is the upper one.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels);
