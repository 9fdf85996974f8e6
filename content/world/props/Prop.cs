namespace Quarnby.Content;

/// <summary>A thing that stands around in numbers, without a node for each: a house, a tree, a lamp.</summary>
/// <param name="Solid">What one runs into, in the model's own axes; none lets everything through.</param>
/// <param name="Layer">"PropsSmall" vanishes at 120 m, "PropsMedium" at 250 m.</param>
internal sealed record Prop(Model Model, Bounds? Solid = null, string Layer = "PropsMedium")
{
    /// <summary>For lamps: the light, with its position in the model's own axes.</summary>
    public LampLight? Light { get; init; }

    public bool CastsShadow { get; init; } = true;

    /// <summary>A box on the ground in the middle of the model.</summary>
    public static Bounds Upright(float width, float height, float depth) => new(new(-width / 2, 0, -depth / 2), new(width / 2, height, depth / 2));
}
