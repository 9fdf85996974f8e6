namespace Quarnby.Engine;

/// <summary>Red, green, blue and alpha, a byte each; the lowest row comes first.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels);
