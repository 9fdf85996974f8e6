using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>
/// What the graphics device has bound, so that nothing is bound twice: in a frame half of the calls would change nothing. Buffers
/// are bound before they are written. OpenGL can do without, but then several drivers for Windows make things flicker or vanish.
/// </summary>
internal static class Bound
{
    public const BufferTargetARB ForWriting = BufferTargetARB.CopyWriteBuffer;

    private static uint s_program,
        s_written,
        s_commands;

    /// <summary>Changes of the program since the start.</summary>
    public static int ProgramChanges { get; private set; }

    public static void UseProgram(uint id)
    {
        if (s_program == id)
            return;
        s_program = id;
        ProgramChanges++;
        Gpu.GL.UseProgram(id);
    }

    /// <summary>For calls that name <see cref="ForWriting"/>; also for reading.</summary>
    public static void Write(uint buffer) => Bind(ForWriting, buffer, ref s_written);

    public static void TakeCommandsFrom(uint buffer) => Bind(BufferTargetARB.DrawIndirectBuffer, buffer, ref s_commands);

    /// <summary>The next buffer may get the same number.</summary>
    public static void DeleteBuffer(uint id)
    {
        Gpu.GL.DeleteBuffer(id);
        s_written = s_written == id ? 0 : s_written;
        s_commands = s_commands == id ? 0 : s_commands;
        VertexLayout.Forget(id);
    }

    private static void Bind(BufferTargetARB target, uint buffer, ref uint bound)
    {
        if (bound == buffer)
            return;
        bound = buffer;
        Gpu.GL.BindBuffer(target, buffer);
    }
}
