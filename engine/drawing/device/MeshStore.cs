using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>The meshes that the graphics device holds. One comes with its first use and goes when it was long out of use.</summary>
internal static unsafe class MeshStore
{
    private const int FramesKept = 3000;
    private static readonly List<SentMesh> Sent = [];
    private static VertexLayout? s_layout,
        s_skinLayout,
        s_batchLayout;
    private static uint s_instances;
    private static int s_frame;

    public static void BindInstances(GpuBuffer instances, GpuBuffer? bones)
    {
        s_instances = instances.Id;
        if (bones is not null)
            Gpu.GL.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, 1, bones.Id);
    }

    public static void Draw(Mesh mesh, int first, int count)
    {
        var layout = mesh.Skin is null ? s_layout ??= MakeLayout() : s_skinLayout ??= MakeSkinLayout();
        Bind(mesh, layout);
        layout.Read(1, s_instances, sizeof(Instance));
        Gpu.GL.DrawElementsInstancedBaseInstance(
            PrimitiveType.Triangles,
            (uint)mesh.Indices.Length,
            DrawElementsType.UnsignedInt,
            null,
            (uint)count,
            (uint)first
        );
    }

    public static void DrawIndirect(Mesh mesh, GraphicsBuffer visibility, GraphicsBuffer arguments, int byteOffset)
    {
        s_batchLayout ??= MakeBatchLayout();
        Bind(mesh, s_batchLayout);
        s_batchLayout.Read(1, visibility.Id, sizeof(uint));
        Bound.TakeCommandsFrom(arguments.Id);
        Gpu.GL.DrawElementsIndirect(PrimitiveType.Triangles, DrawElementsType.UnsignedInt, (void*)byteOffset);
    }

    public static void EndFrame()
    {
        s_frame++;
        if (s_frame % 100 == 0)
            DropIdle(FramesKept);
    }

    /// <summary>Those that weren't drawn for so long.</summary>
    public static void DropIdle(int frames)
    {
        for (var i = Sent.Count - 1; i >= 0; i--)
        {
            if (s_frame - Sent[i].LastFrame < frames)
                continue;
            Sent[i].Dispose();
            Sent.RemoveAt(i);
        }
    }

    private static void Bind(Mesh mesh, VertexLayout layout)
    {
        var sent = mesh.Sent;
        if (sent is null)
            Sent.Add(mesh.Sent = sent = new SentMesh(mesh));
        if (sent.Version != mesh.Version)
            sent.Update(mesh);
        sent.LastFrame = s_frame;
        layout.Use();
        layout.Read(0, sent.Vertices.Id, sizeof(Vertex));
        layout.ReadIndices(sent.Indices.Id);
        if (sent.Skin is { } skin)
            layout.Read(2, skin.Id, sizeof(SkinWeight));
    }

    /// <summary>The corners are in buffer 0, what each copy has of its own in buffer 1.</summary>
    private static VertexLayout MakeCorners()
    {
        var layout = new VertexLayout();
        layout.AddNumbers(0, 3, VertexAttribType.Float, false, 0, Marshal.OffsetOf<Vertex>(nameof(Vertex.Position)));
        layout.AddNumbers(1, 4, VertexAttribType.Byte, true, 0, Marshal.OffsetOf<Vertex>(nameof(Vertex.PackedNormal)));
        layout.AddNumbers(2, 4, VertexAttribType.UnsignedByte, true, 0, Marshal.OffsetOf<Vertex>(nameof(Vertex.PackedColor)));
        layout.AddNumbers(3, 4, VertexAttribType.UnsignedByte, true, 0, Marshal.OffsetOf<Vertex>(nameof(Vertex.PackedSurface)));
        layout.SetForCopies(1);
        return layout;
    }

    private static VertexLayout MakeBatchLayout()
    {
        var layout = MakeCorners();
        layout.AddWord(4, 1, 0);
        return layout;
    }

    private static VertexLayout MakeLayout()
    {
        var layout = MakeCorners();
        layout.AddNumbers(4, 4, VertexAttribType.Float, false, 1, Marshal.OffsetOf<Instance>(nameof(Instance.ToX)));
        layout.AddNumbers(5, 4, VertexAttribType.Float, false, 1, Marshal.OffsetOf<Instance>(nameof(Instance.ToY)));
        layout.AddNumbers(6, 4, VertexAttribType.Float, false, 1, Marshal.OffsetOf<Instance>(nameof(Instance.ToZ)));
        layout.AddNumbers(7, 4, VertexAttribType.UnsignedByte, true, 1, Marshal.OffsetOf<Instance>(nameof(Instance.Paint)));
        layout.AddNumbers(8, 1, VertexAttribType.Float, false, 1, Marshal.OffsetOf<Instance>(nameof(Instance.Glow)));
        layout.AddWord(9, 1, Marshal.OffsetOf<Instance>(nameof(Instance.FirstBone)));
        return layout;
    }

    private static VertexLayout MakeSkinLayout()
    {
        var layout = MakeLayout();
        layout.AddWord(10, 2, Marshal.OffsetOf<SkinWeight>(nameof(SkinWeight.Bone0)));
        layout.AddNumbers(11, 4, VertexAttribType.UnsignedByte, true, 2, Marshal.OffsetOf<SkinWeight>(nameof(SkinWeight.Share0)));
        return layout;
    }
}
