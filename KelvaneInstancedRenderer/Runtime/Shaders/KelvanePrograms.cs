using System.Text.RegularExpressions;

namespace Quarnby;

/// <summary>The three compute programs, for a config to name. None without a window. A process compiles each kernel once.</summary>
public static partial class KelvanePrograms
{
    public static ComputeProgram? Culling => GraphicsSettings.CanDraw ? field ??= Load("culling") : null;
    public static ComputeProgram? Upload => GraphicsSettings.CanDraw ? field ??= Load("upload") : null;
    public static ComputeProgram? Occlusion => GraphicsSettings.CanDraw ? field ??= Load("occlusion") : null;

    /// <summary>What the materials of texture grass are copied from.</summary>
    public static Material TextureGrass { get; } = new("Hidden/KelvaneIR/TerrainTextureGrass", MaterialKind.TextureGrass);

    internal static ComputeProgram Load(string file) => new(file, Read(file));

    private static string Read(string file)
    {
        using var stream =
            typeof(KelvanePrograms).Assembly.GetManifestResourceStream($"kelvane/{file}.glsl")
            ?? throw new FileNotFoundException($"There is no shader \"{file}\".");
        using var reader = new StreamReader(stream);
        return Include().Replace(reader.ReadToEnd(), static match => Read(match.Groups[1].Value));
    }

    [GeneratedRegex("""^#include (\w+)""", RegexOptions.Multiline)]
    private static partial Regex Include();
}
