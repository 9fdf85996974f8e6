namespace Quarnby.Engine;

/// <summary>The buffer that batched copies are drawn from. Without harmonics their offset is negative.</summary>
internal sealed record Batch(BatchGroup Group, GraphicsBuffer Buffer, int MatricesByteOffset, int HarmonicsByteOffset)
{
    public bool HasProbes => HarmonicsByteOffset >= 0;

    /// <summary>For a program with the switch BATCH; shaders/batch.glsl reads it.</summary>
    public void BindFor(GpuProgram program)
    {
        Gpu.GL.BindTextureUnit(6, Buffer.Vectors);
        Gpu.GL.BindTextureUnit(7, Buffer.Words);
        program.Set("firstMatrix", MatricesByteOffset / 16);
        program.Set("firstHarmonic", HarmonicsByteOffset / 16);
        program.Set("firstColor", Group.ColorRegionByteOffset / 4);
    }
}
