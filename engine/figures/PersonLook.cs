namespace Quarnby.Engine;

/// <summary>What makes one person (or dog) different from the next. Equal looks share their meshes.</summary>
/// <param name="Body">The kind of body and clothes: "engineer", "worker", "businessman", "sheikh", "dog".</param>
/// <param name="Colours">Changed colours, such as "skin #8A5A3C, hair #1E1816".</param>
/// <param name="Hair">"hair_long", "hair_slick", "hair_short"; none leaves the hair of the body.</param>
public sealed record PersonLook(string Body, string Colours = "", string? Hair = null)
{
    public bool? Moustache { get; init; }
    public bool? Beard { get; init; }
    public bool? Glasses { get; init; }

    /// <summary>Off takes the helmet from those who wear one. It hides other hair than its own.</summary>
    public bool Helmet { get; init; } = true;

    /// <summary>Width of the trunk, 0.8 to 1.1, and depth of the belly, 0.3 to 1.</summary>
    public float Width { get; init; } = 1;
    public float Belly { get; init; } = 1;

    /// <summary>The same for all looks that differ in colours only.</summary>
    internal string ShapeName =>
        string.Create(
            System.Globalization.CultureInfo.InvariantCulture,
            $"{Body}-{Hair}-{Moustache}-{Beard}-{Glasses}-{Helmet}-{Width}-{Belly}"
        );
}
