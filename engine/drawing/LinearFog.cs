namespace Quarnby.Engine;

/// <summary>Fog that begins some metres before the camera and hides everything beyond its end.</summary>
public readonly record struct LinearFog(float Start, float End, Color Color);
