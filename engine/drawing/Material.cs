/*
 * Ties a kind, which picks the pass and shader, to values and pictures of its own.
 * MaterialProgram.Use reads both, and where a value is missing it sets the shader's first one.
 * DrawList groups copies by material object, so two equal copies still make separate draw
 * commands.
 */
namespace Quarnby.Engine;

/// <summary>A kind of surface with values of its own.</summary>
public sealed class Material(string name, MaterialKind kind)
{
    /// <summary>
    /// These are shared: a value set on one shows on everything drawn with it, so take a Copy for a
    /// variant.
    /// </summary>
    public static readonly Material Standard = new("Standard", MaterialKind.Standard);
    public static readonly Material Body = new("Body", MaterialKind.Body);
    public static readonly Material Grass = new("Grass", MaterialKind.Grass);
    public static readonly Material Ground = new("Ground", MaterialKind.Ground);
    public static readonly Material Water = new("Water", MaterialKind.Water);
    public static readonly Material Glass = new("Glass", MaterialKind.Glass);
    public static readonly Material Unlit = new("Unlit", MaterialKind.Unlit);
    internal static readonly Material Particle = new("Particle", MaterialKind.Particle);
    public static readonly Material Halo = new("Halo", MaterialKind.Halo);

    private Dictionary<string, GraphicsPicture>? _pictures;

    public string Name { get; } = name;
    public MaterialKind Kind { get; } = kind;
    public ValueSet Values { get; private init; } = new();

    /// <summary>
    /// Rests on the order of MaterialKind: Glass and all after it count as see-through, so a solid
    /// kind must be put before Glass.
    /// </summary>
    internal bool IsSeeThrough => Kind >= MaterialKind.Glass;
    internal bool CastsShadow => Kind is not (MaterialKind.Water or MaterialKind.TextureGrass) && !IsSeeThrough;
    internal bool HasPictures => _pictures is not null;

    /// <summary><see cref="MaterialKind"/> says which names a kind reads.</summary>
    public void SetPicture(string name, GraphicsPicture picture) => (_pictures ??= [])[name] = picture;

    internal GraphicsPicture? Picture(string name) => _pictures?.GetValueOrDefault(name);

    /// <summary>
    /// Values and the table of pictures are duplicated, so SetPicture on the copy leaves this
    /// material alone; the pictures themselves are shared.
    /// </summary>
    public Material Copy(string name) => new(name, Kind) { Values = Values.Copy(), _pictures = _pictures?.ToDictionary() };

    public override string ToString() => Name;
}
