namespace Quarnby.Engine;

/// <summary>
/// The shaders of the materials in their variants. The plain ones are started at the beginning, the others when first drawn, each
/// with its twin by lamplight: at dusk all change at once.
/// </summary>
internal sealed class MaterialPrograms
{
    private readonly Dictionary<(MaterialKind, Variant), MaterialProgram> _made = [];
    private bool _hasLamps;

    /// <summary>In capitals these are the shaders' switches.</summary>
    [Flags]
    private enum Variant
    {
        Skin = 1,
        Batch = 2,
        Fade = 4,
        Probes = 8,
        Picture = 16,
        Lamps = 32,
    }

    public MaterialPrograms()
    {
        foreach (var kind in Enum.GetValues<MaterialKind>())
            if (kind != MaterialKind.TextureGrass)
                Of(kind, 0);
        Of(MaterialKind.Standard, Variant.Skin);
    }

    /// <summary>For a picture with or without lamps: to look for them takes a twentieth of its time.</summary>
    public void Begin(bool hasLamps) => _hasLamps = hasLamps;

    public MaterialProgram For(DrawCommand command) =>
        Of(command.Material, command is { Material.Kind: MaterialKind.Standard, Mesh.Skin: not null } ? Variant.Skin : 0);

    public MaterialProgram For(in BatchDraw draw)
    {
        var hasProbes = draw is { Batch.HasProbes: true, Material.Kind: not (MaterialKind.Ground or MaterialKind.Water) };
        return Of(draw.Material, Variant.Batch | (draw.Fades ? Variant.Fade : 0) | (hasProbes ? Variant.Probes : 0));
    }

    private MaterialProgram Of(Material material, Variant variant) =>
        Of(material.Kind, variant | (material.HasPictures ? Variant.Picture : 0));

    private MaterialProgram Of(MaterialKind kind, Variant variant)
    {
        if (!_made.TryGetValue((kind, variant), out var program))
            _made[(kind, variant)] = program = Make(kind, variant);
        return _hasLamps && program.Twin is { } byLamplight ? byLamplight : program;
    }

    private static MaterialProgram Make(MaterialKind kind, Variant variant)
    {
        var program = Compile(kind, variant);
        if (kind is not (MaterialKind.Unlit or MaterialKind.Particle or MaterialKind.Halo))
            program.Twin = Compile(kind, variant | Variant.Lamps);
        return program;
    }

    private static MaterialProgram Compile(MaterialKind kind, Variant variant)
    {
        string[] shader = kind switch
        {
            MaterialKind.Body => ["surface", "BODY"],
            MaterialKind.Glass => ["surface", "GLASS"],
            MaterialKind.Grass => ["grass"],
            MaterialKind.TextureGrass => ["blades"],
            MaterialKind.Ground => ["ground"],
            MaterialKind.Water => ["water"],
            MaterialKind.Unlit => ["unlit"],
            MaterialKind.Particle => ["disc"],
            MaterialKind.Halo => ["disc", "HALO"],
            _ => ["surface"],
        };
        var switches = Enum.GetValues<Variant>().Where(one => variant.HasFlag(one)).Select(static one => $"{one}".ToUpperInvariant());
        return new(shader[0], [.. shader[1..], .. switches]);
    }
}
