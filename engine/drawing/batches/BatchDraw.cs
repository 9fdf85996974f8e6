using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>An <see cref="IndirectCommand"/> with the things that its numbers stand for.</summary>
internal readonly record struct BatchDraw(
    Mesh Mesh,
    Material Material,
    Batch Batch,
    GraphicsBuffer Visibility,
    GraphicsBuffer Arguments,
    int ArgumentsByteOffset,
    DrawFlags Flags,
    bool IsTwoSided,
    float SortingDistance
)
{
    public bool Fades => (Flags & DrawFlags.Fades) != 0;

    /// <summary>With the program in use and the batch bound, and faces culled as for opaque things.</summary>
    public void Draw()
    {
        var gl = Gpu.GL;
        var isMirrored = (Flags & DrawFlags.FlipWinding) != 0;
        if (isMirrored)
            gl.FrontFace(FrontFaceDirection.Ccw);
        if (IsTwoSided)
            gl.Disable(EnableCap.CullFace);
        MeshStore.DrawIndirect(Mesh, Visibility, Arguments, ArgumentsByteOffset);
        if (isMirrored)
            gl.FrontFace(FrontFaceDirection.CW);
        if (IsTwoSided)
            gl.Enable(EnableCap.CullFace);
    }

    /// <summary>What the kernels decided. It waits for the graphics device.</summary>
    public (int Triangles, int Copies) ReadBack()
    {
        if (Arguments.IsDisposed)
            return default;
        Span<int> words = stackalloc int[2];
        Arguments.Read(ArgumentsByteOffset / sizeof(int), words);
        return (words[0] / 3 * words[1], words[1]);
    }
}
