using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws the frame: each camera's world, then the interface over it.</summary>
public static class Renderer
{
    private static readonly Dictionary<(int, int), SceneTargets> Sizes = [];
    private static readonly List<SingleDraw> Once = [];
    private static long s_onceFrame;
    private static WorldPass? s_world;

    private readonly record struct SingleDraw(Mesh Mesh, Material Material, Matrix4x4 Place, ValueSet? Values, Camera? Camera);

    internal static long FrameNumber { get; private set; }

    /// <summary>What the last drawn view held.</summary>
    public static int DrawnTriangles => s_world?.Triangles ?? 0;
    public static int DrawnInstances => s_world?.Instances ?? 0;
    public static int DrawnCommands => s_world?.Commands ?? 0;

    /// <summary>Shows a mesh in the picture of this frame only, for one camera or for all.</summary>
    public static void DrawOnce(Mesh mesh, Material material, in Matrix4x4 place, ValueSet? values = null, Camera? camera = null)
    {
        if (s_onceFrame != Time.FrameNumber) Once.Clear();
        s_onceFrame = Time.FrameNumber;
        Once.Add(new(mesh, material, place, values, camera));
    }

    internal static void AddOnce(DrawList list, View view, Camera camera)
    {
        if (s_onceFrame != Time.FrameNumber) return;
        foreach (var one in Once)
            if (one.Camera is null || one.Camera == camera) list.Add(one.Mesh, one.Material, new Instance(one.Place, null, 1), view.DistanceTo(one.Place.Translation), one.Values);
    }

    internal static void DrawFrame()
    {
        FrameNumber++;
        foreach (var camera in Camera.All)
            if (camera.Target is { } picture) DrawInto(camera, picture.Target ??= new(new GpuTexture(TextureKind.Color, picture.Width, picture.Height)));
        if (Camera.Shown is { } shown) DrawWorld(shown, null, Screen.Width, Screen.Height, GraphicsSettings.RenderScale, wholly: false);
        else ClearWindow();
        FreeUnusedSizes();
        MeshStore.EndFrame();
    }

    /// <summary>All shadows at once instead of over some frames: for single pictures.</summary>
    internal static void DrawInto(Camera camera, GpuTarget target, bool wholly = false) => DrawWorld(camera, target, target.Width, target.Height, 1, wholly);

    private static void DrawWorld(Camera camera, GpuTarget? target, int width, int height, float scale, bool wholly)
    {
        Camera.TellDrawing(camera);
        var targets = TargetsOf(Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)));
        s_world ??= new();
        s_world.Draw(camera, targets, wholly);
        if (target is null) GpuTarget.BindWindow(width, height);
        else target.Bind();
        s_world.Finish(targets);
    }

    private static void ClearWindow()
    {
        GpuTarget.BindWindow(Screen.Width, Screen.Height);
        Gpu.GL.ClearColor(0, 0, 0, 1);
        Gpu.GL.Clear(ClearBufferMask.ColorBufferBit);
    }

    private static SceneTargets TargetsOf(int width, int height)
    {
        if (!Sizes.TryGetValue((width, height), out var targets)) Sizes[(width, height)] = targets = new(width, height);
        targets.LastFrame = FrameNumber;
        return targets;
    }

    internal static void Reset() => Once.Clear();

    private static void FreeUnusedSizes()
    {
        if (Sizes.Count < 2) return;
        foreach (var (size, targets) in Sizes)
        {
            if (FrameNumber - targets.LastFrame < 60) continue;
            targets.Dispose();
            Sizes.Remove(size);
        }
    }
}
