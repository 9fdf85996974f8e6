using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>A shader for materials. It keeps the first values of its settings, and sets them again where a material has none.</summary>
internal sealed unsafe class MaterialProgram
{
    private readonly List<(string Name, Vector4[] First)> _settings = [];
    private readonly List<(string Name, int Slot)> _pictures = [];
    private ValueSet? _material,
        _own;
    private (int, int) _versions;
    private bool _knowsInputs,
        _hasDrawn;

    public GpuProgram Program { get; }

    /// <summary>The same by lamplight, or by day.</summary>
    public MaterialProgram? Twin
    {
        get;
        set
        {
            field = value;
            value!.Twin ??= this;
        }
    }

    public MaterialProgram(string file, params ReadOnlySpan<string> switches) => Program = new(file, switches);

    public void Use(Material material, ValueSet? own)
    {
        Program.Use();
        if (!_knowsInputs)
            FindInputs();
        foreach (var (name, slot) in _pictures)
            material.Picture(name)?.Texture.Bind(slot);
        var versions = (material.Values.Version, own?.Version ?? 0);
        if (_material == material.Values && _own == own && _versions == versions)
            return;
        _material = material.Values;
        _own = own;
        _versions = versions;
        foreach (var (name, first) in _settings)
        {
            var values =
                own is not null && own.Has(name) ? own.Array(name)
                : material.Values.Has(name) ? material.Values.Array(name)
                : first;
            Program.Set(name, values[..Math.Min(values.Length, first.Length)]);
        }
    }

    /// <summary>
    /// True once, when its twin has never drawn. Drivers finish a shader only at its first draw, and at dusk that would be felt: so
    /// the twin now draws the same once more, out of sight.
    /// </summary>
    public bool OwesTwinDraw()
    {
        _hasDrawn = true;
        if (Twin is not { _hasDrawn: false } twin)
            return false;
        twin._hasDrawn = true;
        return true;
    }

    private void FindInputs()
    {
        _knowsInputs = true;
        var gl = Gpu.GL;
        var count = gl.GetProgram(Program.Id, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            var name = gl.GetActiveUniform(Program.Id, i, out var size, out var type);
            if (!name.StartsWith('_'))
                continue;
            if (type == UniformType.Sampler2D)
            {
                gl.GetUniform(Program.Id, gl.GetUniformLocation(Program.Id, name), out int slot);
                _pictures.Add((name, slot));
                continue;
            }
            name = name.Split('[')[0];
            var first = new Vector4[size];
            fixed (Vector4* into = first)
                gl.GetUniform(Program.Id, gl.GetUniformLocation(Program.Id, name), (float*)into);
            _settings.Add((name, first));
        }
    }
}
