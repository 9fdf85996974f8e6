using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>How the corners of meshes lie in buffers, and which buffers they come from at the moment.</summary>
internal sealed unsafe class VertexLayout
{
    private const int MostBuffers = 3;
    private static readonly List<VertexLayout> All = [];
    private static VertexLayout? s_used;

    private readonly uint _id = Gpu.GL.GenVertexArray();
    private readonly uint[] _buffers = new uint[MostBuffers];
    private uint _indices;

    /// <summary>For shaders that make up the corners themselves.</summary>
    public static VertexLayout Empty => field ??= new();

    public VertexLayout() => All.Add(this);

    public void Use()
    {
        if (s_used == this)
            return;
        s_used = this;
        Gpu.GL.BindVertexArray(_id);
    }

    /// <summary>While in use. Of one of its buffers, with so many bytes from corner to corner, or from copy to copy.</summary>
    public void Read(uint place, uint buffer, int stride)
    {
        if (_buffers[place] == buffer)
            return;
        _buffers[place] = buffer;
        Gpu.GL.BindVertexBuffer(place, buffer, 0, (uint)stride);
    }

    /// <summary>While in use.</summary>
    public void ReadIndices(uint buffer)
    {
        if (_indices == buffer)
            return;
        _indices = buffer;
        Gpu.GL.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);
    }

    /// <summary>Numbers that a shader sees as floats.</summary>
    /// <param name="toOne">The largest that the type holds becomes 1.</param>
    public void AddNumbers(uint location, int count, VertexAttribType type, bool toOne, uint place, nint offset)
    {
        Use();
        Gpu.GL.EnableVertexAttribArray(location);
        Gpu.GL.VertexAttribFormat(location, count, type, toOne, (uint)offset);
        Gpu.GL.VertexAttribBinding(location, place);
    }

    /// <summary>A "uint". Smaller whole numbers arrive wrong with some drivers.</summary>
    public void AddWord(uint location, uint place, nint offset)
    {
        Use();
        Gpu.GL.EnableVertexAttribArray(location);
        Gpu.GL.VertexAttribIFormat(location, 1, VertexAttribIType.UnsignedInt, (uint)offset);
        Gpu.GL.VertexAttribBinding(location, place);
    }

    /// <summary>The buffer holds something for each copy, not for each corner.</summary>
    public void SetForCopies(uint place)
    {
        Use();
        Gpu.GL.VertexBindingDivisor(place, 1);
    }

    /// <summary>A deleted buffer stays where it was bound, and its number is given out again.</summary>
    public static void Forget(uint buffer)
    {
        foreach (var layout in All)
        {
            layout._buffers.Replace(buffer, 0u);
            layout._indices = layout._indices == buffer ? 0 : layout._indices;
        }
    }
}
