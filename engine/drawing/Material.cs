namespace Quarnby.Engine;

/// <summary>A kind of surface with values of its own.</summary>
public sealed class Material(string name, MaterialKind kind)
{
    public static readonly Material Standard = new("Standard", MaterialKind.Standard);
    public static readonly Material Body = new("Body", MaterialKind.Body);
    public static readonly Material Grass = new("Grass", MaterialKind.Grass);
    public static readonly Material Ground = new("Ground", MaterialKind.Ground);
    public static readonly Material Water = new("Water", MaterialKind.Water);
    public static readonly Material Glass = new("Glass", MaterialKind.Glass);
    public static readonly Material Unlit = new("Unlit", MaterialKind.Unlit);
    public static readonly Material Particle = new("Particle", MaterialKind.Particle);
    public static readonly Material Halo = new("Halo", MaterialKind.Halo);

    public string Name { get; } = name;
    public MaterialKind Kind { get; } = kind;
    public ValueSet Values { get; private init; } = new();

    internal bool IsSeeThrough => Kind >= MaterialKind.Glass;

    public Material Copy(string name) => new(name, Kind) { Values = Values.Copy() };

    public override string ToString() => Name;
}
