using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>One kernel compiled with one set of keywords, and where its inputs go.</summary>
internal sealed unsafe class ComputeVariant : IDisposable
{
    /// <summary>Graphics cards need offer no more than eight, and one is for the bones of the figures.</summary>
    private const int MostBuffers = 7;

    /// <summary>The passes keep their pictures below this one.</summary>
    private const int FirstPictureSlot = 8;
    private readonly string _name;
    private readonly ShaderCode _code;
    private readonly Func<string, ComputeInput> _resourceOf,
        _valueOf;
    private readonly List<(ComputeInput Input, uint Slot)> _buffers = [];
    private readonly List<(ComputeInput Input, uint Slot, UniformType Type)> _pictures = [];
    private readonly List<Value> _values = [];
    private bool _knowsInputs,
        _hasRun;

    private sealed record Value(ComputeInput Input, int Place, UniformType Type, int Size)
    {
        public int SentVersion { get; set; }
    }

    public ComputeVariant(string name, string source, Func<string, ComputeInput> resourceOf, Func<string, ComputeInput> valueOf)
    {
        (_name, _resourceOf, _valueOf) = (name, resourceOf, valueOf);
        _code = new(name, (ShaderType.ComputeShader, source));
    }

    /// <summary>Binds everything anew, for all kernels and passes share the binding points.</summary>
    public void Use()
    {
        var gl = Gpu.GL;
        UseProgram();
        foreach (var (input, slot) in _buffers)
            gl.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, slot, BufferOf(input).Id);
        foreach (var (input, slot, type) in _pictures)
            BindPicture(input, slot, type);
        foreach (var value in _values)
            if (value.SentVersion != value.Input.Version)
                Send(value);
        _hasRun = true;
    }

    public void WarmUp()
    {
        if (_hasRun)
            return;
        _hasRun = true;
        using var zeros = new GraphicsBuffer(1024, 16, "zeros");
        using var blank = GraphicsPicture.OfFloats(16, 16, "blank");
        var nothing = new ComputeInput("nothing") { Buffer = zeros, Picture = blank };
        var gl = Gpu.GL;
        UseProgram();
        foreach (var (_, slot) in _buffers)
            gl.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, slot, zeros.Id);
        foreach (var (_, slot, type) in _pictures)
            BindPicture(nothing, slot, type);
        gl.DispatchCompute(1, 1, 1);
    }

    public void Dispose()
    {
        if (GraphicsSettings.CanDraw)
            _code.Dispose();
    }

    private void UseProgram()
    {
        Bound.UseProgram(_code.Id);
        if (_knowsInputs)
            return;
        _knowsInputs = true;
        FindBuffers(_code.Id);
        FindUniforms(_code.Id);
    }

    private void FindBuffers(uint id)
    {
        var gl = Gpu.GL;
        gl.GetProgramInterface(id, ProgramInterface.ShaderStorageBlock, ProgramInterfacePName.ActiveResources, out var count);
        if (count > MostBuffers)
            throw new InvalidOperationException($"{_name} uses {count} storage buffers; {MostBuffers} are allowed.");
        var letters = stackalloc byte[128];
        for (uint i = 0; i < count; i++)
        {
            uint length;
            gl.GetProgramResourceName(id, ProgramInterface.ShaderStorageBlock, i, 128, &length, letters);
            // The bones of the figures stay at 1.
            var slot = i == 0 ? 0 : i + 1;
            gl.ShaderStorageBlockBinding(id, i, slot);
            _buffers.Add((_resourceOf(new((sbyte*)letters, 0, (int)length)), slot));
        }
    }

    private void FindUniforms(uint id)
    {
        var gl = Gpu.GL;
        var count = gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms);
        var (samplers, images) = (FirstPictureSlot, 0);
        for (uint i = 0; i < count; i++)
        {
            var name = gl.GetActiveUniform(id, i, out var size, out var type).Split('[')[0];
            var place = gl.GetUniformLocation(id, name);
            if (WordsOf(type) > 0)
            {
                _values.Add(new(_valueOf(name), place, type, size));
                continue;
            }
            var slot = (GLEnum)type == GLEnum.Image2D ? images++ : samplers++;
            gl.ProgramUniform1(id, place, slot);
            _pictures.Add((_resourceOf(name), (uint)slot, type));
        }
    }

    private void BindPicture(ComputeInput input, uint slot, UniformType type)
    {
        var gl = Gpu.GL;
        if (type == UniformType.UnsignedIntSamplerBuffer)
            gl.BindTextureUnit(slot, BufferOf(input).Words);
        else if (type == UniformType.IntSamplerBuffer)
            gl.BindTextureUnit(slot, BufferOf(input).WordRows);
        else if (type == UniformType.SamplerBuffer)
            gl.BindTextureUnit(slot, BufferOf(input).Vectors);
        else if (input.Picture is not { } picture)
            throw new InvalidOperationException($"{_name} has no picture {input.Name}.");
        else if ((GLEnum)type == GLEnum.Image2D)
            gl.BindImageTexture(slot, picture.Texture.Id, 0, false, 0, BufferAccessARB.ReadWrite, InternalFormat.R32f);
        else
            picture.Texture.Bind((int)slot);
    }

    private GraphicsBuffer BufferOf(ComputeInput input) =>
        input.Buffer is { IsDisposed: false } buffer ? buffer : throw new InvalidOperationException($"{_name} has no buffer {input.Name}.");

    private static void Send(Value value)
    {
        var gl = Gpu.GL;
        value.SentVersion = value.Input.Version;
        var place = value.Place;
        var count = (uint)Math.Min(value.Size, value.Input.Words.Length / WordsOf(value.Type));
        fixed (int* words = value.Input.Words)
        {
            switch (value.Type)
            {
                case UniformType.Int or UniformType.Bool:
                    gl.Uniform1(place, count, words);
                    break;
                case UniformType.UnsignedInt:
                    gl.Uniform1(place, count, (uint*)words);
                    break;
                case UniformType.IntVec2:
                    gl.Uniform2(place, count, words);
                    break;
                case UniformType.IntVec4:
                    gl.Uniform4(place, count, words);
                    break;
                case UniformType.Float:
                    gl.Uniform1(place, count, (float*)words);
                    break;
                case UniformType.FloatVec2:
                    gl.Uniform2(place, count, (float*)words);
                    break;
                case UniformType.FloatVec4:
                    gl.Uniform4(place, count, (float*)words);
                    break;
                default:
                    gl.UniformMatrix4(place, count, false, (float*)words);
                    break;
            }
        }
    }

    /// <summary>0 for pictures.</summary>
    private static int WordsOf(UniformType type) =>
        type switch
        {
            UniformType.Int or UniformType.UnsignedInt or UniformType.Bool or UniformType.Float => 1,
            UniformType.IntVec2 or UniformType.FloatVec2 => 2,
            UniformType.IntVec4 or UniformType.FloatVec4 => 4,
            UniformType.FloatMat4 => 16,
            UniformType.Sampler2D or (UniformType)GLEnum.Image2D => 0,
            UniformType.SamplerBuffer or UniformType.IntSamplerBuffer or UniformType.UnsignedIntSamplerBuffer => 0,
            _ => throw new NotSupportedException($"A kernel can't be given a {type}."),
        };
}
