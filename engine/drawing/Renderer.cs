using Silk.NET.OpenGL;

namespace Quarnby.Engine;

/// <summary>Draws the frame: each camera's world, then the interface over it.</summary>
public static class Renderer
{
    /// <summary>How much larger a portrait is drawn, and the most lines that it then has.</summary>
    private const float PortraitScale = 1.5f,
        MostPortraitLines = 2160;

    private static readonly Dictionary<(int, int), SceneTargets> Sizes = [];
    private static readonly List<SingleDraw> Once = [];
    private static long s_onceFrame;
    private static WorldPass? s_world;
    private static InterfacePass? s_interface;

    private readonly record struct SingleDraw(Mesh Mesh, Material Material, Matrix4x4 Place, ValueSet? Values, Camera? Camera);

    /// <summary>Raised at the end of every frame's rules, whether or not a picture follows.</summary>
    public static Signal BeforeRender { get; } = new();

    internal static long FrameNumber { get; private set; }

    /// <summary>What the last drawn view held. With batches in it, asking waits for the graphics device.</summary>
    public static int DrawnTriangles => s_world?.Triangles ?? 0;
    public static int DrawnInstances => s_world?.Instances ?? 0;
    public static int DrawnCommands => s_world?.Commands ?? 0;
    public static int DrawnBatches => s_world?.Batches ?? 0;

    /// <summary>How often the last frame, its shadows and interface included, went over to another shader.</summary>
    public static int ProgramChanges { get; private set; }

    /// <summary>Triangles in the sharp shadow map, which is drawn anew in each frame.</summary>
    public static int ShadowTriangles => s_world?.ShadowTriangles ?? 0;

    /// <summary>What the last drawn view held, mesh by mesh.</summary>
    public static IEnumerable<(Mesh Mesh, MaterialKind Kind, int Copies)> DrawnMeshes => s_world?.DrawnMeshes ?? [];

    /// <summary>Shows a mesh in the picture of this frame only, for one camera or for all.</summary>
    public static void DrawOnce(Mesh mesh, Material material, in Matrix4x4 place, ValueSet? values = null, Camera? camera = null)
    {
        if (s_onceFrame != Time.FrameNumber)
            Once.Clear();
        s_onceFrame = Time.FrameNumber;
        Once.Add(new(mesh, material, place, values, camera));
    }

    internal static void AddOnce(DrawList list, View view, Camera camera)
    {
        if (s_onceFrame != Time.FrameNumber)
            return;
        foreach (var one in Once)
            if (one.Camera is null || one.Camera == camera)
                list.Add(one.Mesh, one.Material, new Instance(one.Place, null, 1), view.DistanceTo(one.Place.Translation), one.Values);
    }

    internal static void TellBeforeRender() => BeforeRender.Raise();

    internal static void DrawFrame()
    {
        FrameNumber++;
        GpuClock.BeginFrame();
        var earlier = Bound.ProgramChanges;
        DrawScreen(null, wholly: false);
        ProgramChanges = Bound.ProgramChanges - earlier;
        GpuClock.EndFrame();
        // Their shaders are compiled while the title is seen, which is there from the first frame on.
        if (FrameNumber > 1)
        {
            s_world ??= new();
            Pictures.Prepare();
        }
        Pictures.EndFrame();
        FreeUnusedSizes();
        MeshStore.EndFrame();
    }

    /// <summary>The world, or the picture that a window has left of it, and the interface. Without a target it comes into the window.</summary>
    internal static void DrawScreen(GpuTarget? target, bool wholly)
    {
        s_interface ??= new();
        var shown = HidesWorld.IsGone ? null : Camera.Shown;
        var hidden = shown is null ? 0 : HidesWorld.PictureShare;
        var isTaken = !wholly && shown is not null && s_world is { } world && world.Backdrop.IsOf(shown);
        if (shown is not null && (hidden < 1 || !isTaken))
            DrawWorld(shown, target, Screen.Width, Screen.Height, ScaleFor(shown), wholly);
        if (hidden > 0 && !isTaken)
            s_world!.Backdrop.Take(shown!, s_world, TargetsOfScreen(shown!));
        var seenBehind = hidden < 1 ? shown : null;
        s_interface.Paint(seenBehind, wholly);
        GpuTarget.Bind(target, Screen.Width, Screen.Height);
        if (shown is null)
            Clear();
        if (hidden > 0)
            s_world!.Backdrop.Draw(hidden);
        s_interface.Draw(seenBehind, seenBehind is null ? null : TargetsOfScreen(seenBehind).Scene.Depth);
        PassClock.Lap("interface");
    }

    private static SceneTargets TargetsOfScreen(Camera camera) =>
        TargetsOf(SizeOf(Screen.Width, ScaleFor(camera)), SizeOf(Screen.Height, ScaleFor(camera)));

    /// <summary>
    /// A camera with a soft background shows few large figures, whose outlines are looked at: a graphics card draws them larger and
    /// shrinks the picture.
    /// </summary>
    private static float ScaleFor(Camera camera)
    {
        var isPortrait = camera.SharpUntil > 0 && !Gpu.IsSoftware;
        var scale = GraphicsSettings.RenderScale;
        return scale * (isPortrait ? Math.Clamp(MostPortraitLines / (scale * Screen.Height), 1, PortraitScale) : 1);
    }

    private static int SizeOf(int pixels, float scale) => Math.Max(1, (int)(pixels * scale));

    /// <summary>All shadows at once instead of over some frames: for single pictures.</summary>
    internal static void DrawInto(Camera camera, GpuTarget target) =>
        DrawWorld(camera, target, target.Width, target.Height, 1, wholly: true);

    private static void DrawWorld(Camera camera, GpuTarget? target, int width, int height, float scale, bool wholly)
    {
        var targets = TargetsOf(SizeOf(width, scale), SizeOf(height, scale));
        var aspect = (float)width / height;
        camera.BeginDrawing(aspect, wholly);
        s_world ??= new();
        s_world.Draw(camera, targets, aspect, scale, wholly);
        s_world.Finish(targets, target, width, height);
        camera.EndDrawing();
    }

    private static void Clear()
    {
        Gpu.GL.ClearColor(0, 0, 0, 1);
        Gpu.GL.Clear(ClearBufferMask.ColorBufferBit);
    }

    private static SceneTargets TargetsOf(int width, int height)
    {
        if (!Sizes.TryGetValue((width, height), out var targets))
            Sizes[(width, height)] = targets = new(width, height);
        targets.LastFrame = FrameNumber;
        return targets;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Once.Clear();
    }

    /// <summary>While a window is drawn larger, each frame brings another size.</summary>
    private static void FreeUnusedSizes()
    {
        const int framesKept = 60,
            sizesKept = 3;
        foreach (var (size, targets) in Sizes)
        {
            var idle = FrameNumber - targets.LastFrame;
            if (idle < 1 || (idle < framesKept && Sizes.Count <= sizesKept))
                continue;
            targets.Dispose();
            Sizes.Remove(size);
        }
    }
}
