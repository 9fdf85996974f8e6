namespace Quarnby.Tests;

/// <summary>An empty scene with a camera and the instanced renderer, drawn without a display unless it is only to keep books.</summary>
internal sealed class InstanceYard : IDisposable
{
    public static readonly Mesh Cube = Box("cube", new(2), "#C8452F");
    public static readonly Mesh Wall = Box("wall", new(60, 30, 1), "#EBDDC0");

    private readonly GameWindow? _window;

    public Run Run { get; }
    public Camera Camera { get; }
    public KelvaneRenderer Renderer { get; }
    public KelvaneInstancedRendererConfig Config { get; }

    public InstanceYard(Action<KelvaneInstancedRendererConfig>? change = null, bool draws = true)
    {
        _window = draws ? Offscreen.Open(480, 270) : null;
        Run = new(withGame: true);
        Config = KelvaneInstancedRendererConfig.Instance!;
        change?.Invoke(Config);
        Renderer = KelvaneRenderer.Instance!;
        Camera = Run.Scene.Add("camera").Add<Camera>();
        // The dark ground under things is no business of this renderer.
        (GraphicsSettings.PostProcessing, GraphicsSettings.RenderScale) = (false, 1);
        GraphicsSettings.ShadowSize = 256;
        Daylight.Wind = default;
        Look(from: new(0, 4, -20), at: new(0, 4, 0));
    }

    public static Mesh Box(string name, Vector3 size, string color) =>
        ModelRecipe.Make(name, kit => kit.Box(default, size, Finish.Of(color)), Baking.Floating).Levels[0];

    /// <summary>A prototype that a camera of 50 degrees shows at level i up to <c>ends[i]</c> metres.</summary>
    public static RenderSignature Signature(Mesh[] levels, params float[] ends) =>
        new()
        {
            asset = new()
            {
                lodMeshes = levels,
                lodMaterials = [.. levels.Select(static _ => new[] { Material.Standard })],
                lodScreenSizes = [.. ends.Select(static metres => 1 / (2 * MathF.Tan(25 * Maths.ToRadians) * metres))],
                LodReferenceSize = 1,
            },
        };

    public static InstanceData At(int prototype, float x, float y, float z) =>
        new(new(x, y, z), Quaternion.Identity, Vector3.One, prototype);

    public static int Copies(Mesh mesh) => Engine.Renderer.DrawnMeshes.Where(m => m.Mesh == mesh).Sum(static m => m.Copies);

    /// <summary>How many pixels differ by more than rounding.</summary>
    public static int Difference(Picture one, Picture other, int rounding = 2)
    {
        var (a, b, count) = (one.Pixels, other.Pixels, 0);
        for (var i = 0; i < a.Length; i += 4)
            if (Math.Max(Math.Abs(a[i] - b[i]), Math.Max(Math.Abs(a[i + 1] - b[i + 1]), Math.Abs(a[i + 2] - b[i + 2]))) > rounding)
                count++;
        return count;
    }

    public int Register(Mesh mesh) => Renderer.RegisterRenderSignature(Signature([mesh]));

    /// <summary>Into a chunk of their own. Answers their slots.</summary>
    public int[] Add(params InstanceData[] instances)
    {
        var slots = new int[instances.Length];
        Renderer.AddInstances(Renderer.AllocateChunk(), instances, instances.Length, slots);
        return slots;
    }

    public Node Show(Mesh mesh, Vector3 position)
    {
        var node = Run.Scene.Add(mesh.Name).Add<ModelRenderer>(r => r.Model = Model.Of(mesh)).Node;
        node.Position = position;
        return node;
    }

    public void Look(Vector3 from, Vector3 at)
    {
        Camera.Node.Position = from;
        Camera.Node.LookAt(at);
    }

    /// <summary>Plays and draws frames, and answers the last. Those of no length leave the clouds where they are.</summary>
    public Picture Frames(int count = 1, double seconds = 0)
    {
        for (; count > 1; count--)
            Frames(1, seconds);
        GameLoop.RunFrame(seconds);
        return Pictures.TakeFrame();
    }

    public void Dispose()
    {
        using (_window)
            Run.Dispose();
    }
}
