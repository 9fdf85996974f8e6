using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>The meshes that the graphics device holds. One comes with its first use and goes when it was long out of use.</summary>
internal static unsafe class MeshStore
{
    private const int FramesKept = 3000;
    private static readonly List<SentMesh> Sent = [];
    private static uint s_layout,
        s_skinLayout,
        s_batchLayout;
    private static int s_frame;

    /// <summary>Prepares the mesh for drawing.</summary>
    private static void Bind(Mesh mesh, bool isBatched)
    {
        if (s_layout == 0)
            MakeLayouts();
        var sent = mesh.Sent;
        if (sent is null || sent.IsGone)
            Sent.Add(mesh.Sent = sent = new SentMesh(mesh));
        if (sent.Version != mesh.Version)
            sent.Update(mesh);
        sent.LastFrame = s_frame;
        var gl = Gpu.GL;
        var layout =
            isBatched ? s_batchLayout
            : mesh.Skin is null ? s_layout
            : s_skinLayout;
        gl.BindVertexArray(layout);
        gl.VertexArrayVertexBuffer(layout, 0, sent.Vertices.Id, 0, (uint)sizeof(Vertex));
        gl.VertexArrayElementBuffer(layout, sent.Indices.Id);
        if (sent.Skin is { } skin)
            gl.VertexArrayVertexBuffer(layout, 2, skin.Id, 0, (uint)sizeof(SkinWeight));
    }

    public static void BindInstances(GpuBuffer instances, GpuBuffer? bones)
    {
        if (s_layout == 0)
            MakeLayouts();
        Gpu.GL.VertexArrayVertexBuffer(s_layout, 1, instances.Id, 0, (uint)sizeof(Instance));
        Gpu.GL.VertexArrayVertexBuffer(s_skinLayout, 1, instances.Id, 0, (uint)sizeof(Instance));
        if (bones is not null)
            Gpu.GL.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, 1, bones.Id);
    }

    public static void Draw(Mesh mesh, int first, int count)
    {
        Bind(mesh, isBatched: false);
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
        Bind(mesh, isBatched: true);
        var gl = Gpu.GL;
        gl.VertexArrayVertexBuffer(s_batchLayout, 1, visibility.Id, 0, sizeof(uint));
        gl.BindBuffer(BufferTargetARB.DrawIndirectBuffer, arguments.Id);
        gl.DrawElementsIndirect(PrimitiveType.Triangles, DrawElementsType.UnsignedInt, (void*)byteOffset);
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

    private static void MakeLayouts()
    {
        s_layout = MakeLayout(withSkin: false);
        s_skinLayout = MakeLayout(withSkin: true);
        s_batchLayout = MakeLayout(withSkin: false, isBatched: true);
    }

    private static uint MakeLayout(bool withSkin, bool isBatched = false)
    {
        var gl = Gpu.GL;
        var layout = gl.CreateVertexArray();
        Number(0, 3, VertexAttribType.Float, false, 0, nameof(Vertex.Position));
        Number(1, 4, VertexAttribType.Byte, true, 0, nameof(Vertex.PackedNormal));
        Number(2, 4, VertexAttribType.UnsignedByte, true, 0, nameof(Vertex.PackedColor));
        Number(3, 4, VertexAttribType.UnsignedByte, true, 0, nameof(Vertex.PackedSurface));
        gl.VertexArrayBindingDivisor(layout, 1, 1);
        if (isBatched)
        {
            Whole(4, 1, VertexAttribIType.UnsignedInt, 1, 0);
            return layout;
        }
        Number(4, 4, VertexAttribType.Float, false, 1, nameof(Instance.ToX));
        Number(5, 4, VertexAttribType.Float, false, 1, nameof(Instance.ToY));
        Number(6, 4, VertexAttribType.Float, false, 1, nameof(Instance.ToZ));
        Number(7, 4, VertexAttribType.UnsignedByte, true, 1, nameof(Instance.Paint));
        Number(8, 1, VertexAttribType.Float, false, 1, nameof(Instance.Glow));
        Whole(9, 1, VertexAttribIType.UnsignedInt, 1, (int)Marshal.OffsetOf<Instance>(nameof(Instance.FirstBone)));
        if (withSkin)
        {
            Whole(10, 4, VertexAttribIType.UnsignedByte, 2, 0);
            gl.EnableVertexArrayAttrib(layout, 11);
            gl.VertexArrayAttribFormat(layout, 11, 4, VertexAttribType.UnsignedByte, true, 4);
            gl.VertexArrayAttribBinding(layout, 11, 2);
        }
        return layout;

        void Number(uint place, int count, VertexAttribType type, bool toOne, uint buffer, string field)
        {
            var offset = buffer == 0 ? Marshal.OffsetOf<Vertex>(field) : Marshal.OffsetOf<Instance>(field);
            gl.EnableVertexArrayAttrib(layout, place);
            gl.VertexArrayAttribFormat(layout, place, count, type, toOne, (uint)offset);
            gl.VertexArrayAttribBinding(layout, place, buffer);
        }

        void Whole(uint place, int count, VertexAttribIType type, uint buffer, int offset)
        {
            gl.EnableVertexArrayAttrib(layout, place);
            gl.VertexArrayAttribIFormat(layout, place, count, type, (uint)offset);
            gl.VertexArrayAttribBinding(layout, place, buffer);
        }
    }
}
