namespace Quarnby.Engine;

/// <summary>How a model's surface takes light, each 0 to 1. Paint 0.5 gloss, chrome 0.75, glass 1.</summary>
public readonly record struct Surface(float Gloss = 0, float Glow = 0, float Sway = 0, float Paint = 0)
{
    /// <summary>For plants that let a vehicle through: what would stand in it lies below it.</summary>
    public bool LiesDown { get; init; }

    public uint Packed => Byte(Gloss) | (Byte(Glow) << 8) | (Byte(Sway) << 16) | (Byte(Paint) << 24);

    private static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
