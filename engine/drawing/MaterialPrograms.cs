namespace Quarnby.Engine;

/// <summary>The shaders of the materials in their variants. The plain ones are made at the start, the others when first drawn.</summary>
internal sealed class MaterialPrograms
{
    private readonly Dictionary<(MaterialKind, Variant), MaterialProgram> _made = [];
    private bool _hasLamps,
        _mayMakeMany,
        _hasMadeOne;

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

    /// <summary>
    /// For a picture with or without lamps: to look for them takes a twentieth of its time. At dusk each shader is made anew, and only
    /// one in a frame unless the picture stands alone; the others do without lamps until then.
    /// </summary>
    public void Begin(bool hasLamps, bool isAlone)
    {
        _hasLamps = hasLamps;
        _mayMakeMany = isAlone;
        _hasMadeOne = false;
    }

    public MaterialProgram For(DrawCommand command) =>
        Of(command.Material, command is { Material.Kind: MaterialKind.Standard, Mesh.Skin: not null } ? Variant.Skin : 0);

    public MaterialProgram For(in BatchDraw draw)
    {
        var hasProbes = draw is { Batch.HasProbes: true, Material.Kind: not (MaterialKind.Ground or MaterialKind.Water) };
        return Of(draw.Material, Variant.Batch | (draw.Fades ? Variant.Fade : 0) | (hasProbes ? Variant.Probes : 0));
    }

    private MaterialProgram Of(Material material, Variant variant) =>
        Of(material.Kind, WithLamps(material.Kind, variant | (material.HasPictures ? Variant.Picture : 0)));

    private Variant WithLamps(MaterialKind kind, Variant variant)
    {
        var lit = variant | Variant.Lamps;
        if (!_hasLamps || kind is MaterialKind.Unlit or MaterialKind.Particle or MaterialKind.Halo)
            return variant;
        if (_made.ContainsKey((kind, lit)))
            return lit;
        if (_hasMadeOne && !_mayMakeMany)
            return variant;
        _hasMadeOne = true;
        return lit;
    }

    private MaterialProgram Of(MaterialKind kind, Variant variant)
    {
        if (!_made.TryGetValue((kind, variant), out var program))
            _made[(kind, variant)] = program = Make(kind, variant);
        return program;
    }

    private static MaterialProgram Make(MaterialKind kind, Variant variant)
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
