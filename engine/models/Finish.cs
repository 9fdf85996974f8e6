namespace Quarnby.Engine;

/// <summary>What a part is made of: its colour and how it takes light. Paint 0.5 gloss, chrome 0.75, glass 1.</summary>
/// <param name="Glow">Share of light it gives when its lamps are on.</param>
/// <param name="Sway">How much the wind moves it.</param>
/// <param name="Paint">Share of the colour that the object's own paint replaces.</param>
public readonly record struct Finish(Color Color, float Gloss = 0.1f, float Glow = 0, float Sway = 0, float Paint = 0)
{
    /// <summary>Off for what lies flat on another part, such as a window: its shade would be a blotch around it.</summary>
    internal bool Shades { get; init; } = true;

    /// <inheritdoc cref="Surface.LiesDown"/>
    public bool LiesDown { get; init; }

    public static Finish Of(string hex, float gloss = 0.1f) => new(Color.Hex(hex), gloss);

    /// <summary>The same, to be laid flat on another part.</summary>
    public Finish Flat => this with { Shades = false };

    public Finish Darker(float factor) => this with { Color = Color * factor };

    internal Surface Surface => new(Gloss, Glow, Sway, Paint) { LiesDown = LiesDown };
}
