using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// Kernels in GLSL. Each begins at a line "#kernel Name"; what stands before the first is common to all. Buffers and pictures
/// are given by the name of their block or uniform, for each kernel; values and keywords hold for all kernels. Everything is
/// kept until it is set again. A buffer that is only read may also be a "usamplerBuffer" of words, an "isamplerBuffer" of four
/// words or a "samplerBuffer" of four floats. Without a window nothing is run.
/// </summary>
public sealed partial class ComputeProgram : IDisposable
{
    private readonly string _common;
    private readonly List<Kernel> _kernels = [];
    private readonly Dictionary<string, ComputeInput> _values = new(StringComparer.Ordinal);
    private readonly List<string> _keywords = [];
    private int _keywordsOn;

    private sealed record Kernel(string Name, string Source)
    {
        public Dictionary<string, ComputeInput> Inputs { get; } = new(StringComparer.Ordinal);
        public Dictionary<int, ComputeVariant> Variants { get; } = [];

        /// <summary>Bits of the keywords that its own text names; the others make no variant of it.</summary>
        public int Keywords { get; set; }
    }

    internal string Name { get; }

    public ComputeProgram(string name, string source)
    {
        Name = name;
        var parts = KernelLine().Split(source);
        _common = parts[0];
        for (var i = 1; i < parts.Length; i += 2)
            _kernels.Add(new(parts[i], parts[i + 1]));
    }

    /// <summary>−1 when there is no such kernel.</summary>
    public int FindKernel(string name) => _kernels.FindIndex(kernel => kernel.Name == name);

    public void SetBuffer(int kernel, string name, GraphicsBuffer buffer) => InputOf(_kernels[kernel].Inputs, name).Buffer = buffer;

    public void SetPicture(int kernel, string name, GraphicsPicture picture) => InputOf(_kernels[kernel].Inputs, name).Picture = picture;

    public void Set(string name, int value) => Set<int>(name, new(in value));

    public void Set(string name, bool value) => Set(name, value ? 1 : 0);

    public void Set(string name, float value) => Set<float>(name, new(in value));

    public void Set(string name, Vector2 value) => Set<Vector2>(name, new(in value));

    public void Set(string name, Vector4 value) => Set<Vector4>(name, new(in value));

    public void Set(string name, in Matrix4x4 value) => Set<Matrix4x4>(name, new(in value));

    /// <summary>Numbers as they lie in memory: eight integers fill two "ivec4" as well as eight "int".</summary>
    public void Set<T>(string name, ReadOnlySpan<T> values)
        where T : unmanaged => InputOf(_values, name).Set(MemoryMarshal.Cast<T, int>(values));

    /// <summary>A keyword that is on is a #define in the kernels that name it.</summary>
    public void SetKeyword(string keyword, bool isOn)
    {
        var index = _keywords.IndexOf(keyword);
        if (index < 0)
        {
            index = _keywords.Count;
            _keywords.Add(keyword);
            foreach (var kernel in _kernels)
                kernel.Keywords |= kernel.Source.Contains(keyword, StringComparison.Ordinal) ? 1 << index : 0;
        }
        _keywordsOn = isOn ? _keywordsOn | (1 << index) : _keywordsOn & ~(1 << index);
    }

    /// <summary>Whatever follows sees what the kernel wrote.</summary>
    public void Dispatch(int kernel, int x, int y = 1, int z = 1)
    {
        if (!Prepare(kernel))
            return;
        Gpu.GL.DispatchCompute((uint)x, (uint)y, (uint)z);
        Gpu.GL.MemoryBarrier(MemoryBarrierMask.AllBarrierBits);
    }

    /// <summary>With the numbers of groups in the first three words of a buffer.</summary>
    public void DispatchIndirect(int kernel, GraphicsBuffer groups)
    {
        if (!Prepare(kernel))
            return;
        Gpu.GL.BindBuffer(BufferTargetARB.DispatchIndirectBuffer, groups.Id);
        Gpu.GL.DispatchComputeIndirect(0);
        Gpu.GL.MemoryBarrier(MemoryBarrierMask.AllBarrierBits);
    }

    /// <summary>
    /// Runs a kernel that hasn't run with the present keywords once, on nothing but zeros. A software renderer compiles it only
    /// then, which takes longer than a frame.
    /// </summary>
    public void WarmUp(int kernel)
    {
        if (GraphicsSettings.CanDraw)
            VariantOf(_kernels[kernel], _keywordsOn).WarmUp();
    }

    /// <summary>
    /// Has the driver compile every kernel with each of its keywords on and off, beside whatever comes next. A software renderer
    /// would do so one after the other.
    /// </summary>
    public void CompileAll()
    {
        if (!GraphicsSettings.CanDraw || Gpu.IsSoftware)
            return;
        foreach (var kernel in _kernels)
            for (var keywords = 0; keywords < 1 << _keywords.Count; keywords++)
                VariantOf(kernel, keywords);
    }

    public void Dispose()
    {
        foreach (var kernel in _kernels)
        {
            foreach (var variant in kernel.Variants.Values)
                variant.Dispose();
            kernel.Variants.Clear();
        }
    }

    public override string ToString() => Name;

    private bool Prepare(int kernel)
    {
        if (!GraphicsSettings.CanDraw)
            return false;
        VariantOf(_kernels[kernel], _keywordsOn).Use();
        return true;
    }

    private ComputeVariant VariantOf(Kernel kernel, int keywords)
    {
        keywords &= kernel.Keywords;
        if (!kernel.Variants.TryGetValue(keywords, out var variant))
            kernel.Variants[keywords] = variant = Compile(kernel, keywords);
        return variant;
    }

    private ComputeVariant Compile(Kernel kernel, int keywords)
    {
        var defines = string.Concat(_keywords.Where((_, i) => (keywords & (1 << i)) != 0).Select(static k => $"#define {k}\n"));
        return new(
            $"{Name}.{kernel.Name}",
            $"#version 450 core\n{defines}{_common}{kernel.Source}",
            name => InputOf(kernel.Inputs, name),
            name => InputOf(_values, name)
        );
    }

    private static ComputeInput InputOf(Dictionary<string, ComputeInput> inputs, string name) =>
        CollectionsMarshal.GetValueRefOrAddDefault(inputs, name, out _) ??= new(name);

    [GeneratedRegex("""^#kernel (\w+)""", RegexOptions.Multiline)]
    private static partial Regex KernelLine();
}
