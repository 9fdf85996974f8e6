using System.Reflection;
using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// A vertex and a fragment shader, read from one file of engine/drawing/shaders: the part after "#fragment" is the second.
/// "#include name" brings in another file; switches become #define lines, for variants of one shader.
/// </summary>
internal sealed partial class GpuProgram : IDisposable
{
    private readonly Dictionary<string, int> _places = new(StringComparer.Ordinal);
    private readonly ShaderCode _code;

    /// <summary>Asking waits for the driver's compiler.</summary>
    public uint Id => _code.Id;

    public GpuProgram(string file, params ReadOnlySpan<string> switches)
    {
        var source = Read(file);
        var split = source.IndexOf("#fragment", StringComparison.Ordinal);
        var head = new StringBuilder("#version 450 core\n");
        foreach (var name in switches)
            head.Append("#define ").Append(name).Append('\n');
        _code = new(
            string.Join(' ', [file, .. switches]),
            (ShaderType.VertexShader, head + source[..split]),
            (ShaderType.FragmentShader, head + source[(split + 9)..])
        );
    }

    public void Use() => Bound.UseProgram(Id);

    public void Set(string name, float value) => Gpu.GL.ProgramUniform1(Id, PlaceOf(name), value);

    public void Set(string name, int value) => Gpu.GL.ProgramUniform1(Id, PlaceOf(name), value);

    public void Set(string name, Vector2 value) => Gpu.GL.ProgramUniform2(Id, PlaceOf(name), value.X, value.Y);

    public void Set(string name, Vector4 value) => Gpu.GL.ProgramUniform4(Id, PlaceOf(name), value.X, value.Y, value.Z, value.W);

    public unsafe void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* from = values)
            Gpu.GL.ProgramUniform4(Id, PlaceOf(name), (uint)values.Length, (float*)from);
    }

    public unsafe void Set(string name, in Matrix4x4 value)
    {
        fixed (Matrix4x4* from = &value)
            Gpu.GL.ProgramUniformMatrix4(Id, PlaceOf(name), 1, false, (float*)from);
    }

    /// <summary>−1, which OpenGL ignores, for a name that the shader lacks.</summary>
    private int PlaceOf(string name)
    {
        if (!_places.TryGetValue(name, out var place))
            _places[name] = place = Gpu.GL.GetUniformLocation(Id, name);
        return place;
    }

    private static string Read(string file)
    {
        using var stream =
            Assembly.GetExecutingAssembly().GetManifestResourceStream($"shaders/{file}.glsl")
            ?? throw new FileNotFoundException($"There is no shader \"{file}\".");
        using var reader = new StreamReader(stream, Encoding.UTF8);
        return Include().Replace(reader.ReadToEnd(), static match => Read(match.Groups[1].Value));
    }

    public void Dispose() => _code.Dispose();

    [GeneratedRegex("""^#include (\w+)""", RegexOptions.Multiline)]
    private static partial Regex Include();
}
