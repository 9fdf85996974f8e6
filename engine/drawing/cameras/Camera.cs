namespace Quarnby.Engine;

/// <summary>Looks along its node's forward axis. The window shows the enabled camera that was raised last.</summary>
public partial class Camera : Component
{
    private static readonly List<Camera> Enabled = [];

    [Authored]
    private float[] _layerReach = new float[32];

    /// <summary>From the lower to the upper edge of the picture, in degrees.</summary>
    public float FieldOfView { get; set; } = 50;
    public float Near { get; set; } = 0.1f;

    /// <summary>0 = as far as <see cref="GraphicsSettings.FarPlane"/> allows.</summary>
    public float Far { get; set; }

    /// <summary>Shows things equally large at every distance; the picture is then <see cref="OrthographicSize"/> × 2 metres high.</summary>
    public bool IsOrthographic { get; set; }
    public float OrthographicSize { get; set; } = 5;

    public bool PostProcessing { get; set; } = true;

    /// <summary>Metres beyond which the picture grows soft; 0 = all is sharp. Only with post-processing.</summary>
    public float SharpUntil { get; set; }

    /// <summary>What the picture is about: what fades, as crowns do, gives way where it would hide it.</summary>
    public Vector3? Subject { get; set; }

    /// <summary>Bits of the layers that it sees.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>The camera with the tag "MainCamera" or, without one, that whose picture the window shows.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Enabled)
                if (camera.Node.Tag == "MainCamera")
                    return camera;
            return Shown;
        }
    }

    internal static Camera? Shown => Enabled.Count > 0 ? Enabled[^1] : null;

    /// <summary>The enabled cameras.</summary>
    public static IReadOnlyList<Camera> All => Enabled;

    /// <summary>Nothing farther away is drawn.</summary>
    public float Reach => Far > 0 ? Math.Min(Far, GraphicsSettings.FarPlane) : GraphicsSettings.FarPlane;
    internal float HalfHeight => IsOrthographic ? OrthographicSize / 20 : MathF.Tan(FieldOfView * Maths.ToRadians / 2);

    /// <summary>Things of a layer are drawn only up to this distance; 0 = as far as the camera sees.</summary>
    public void SetLayerReach(int layer, float metres) => _layerReach[layer] = metres;

    /// <summary>Pixels from the left and from the bottom, and the distance in front of the camera (negative behind it).</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var point = Vector4.Transform(new Vector4(world, 1), Matrix(Screen.Aspect));
        var away = Vector3.Dot(world - Node.Position, Node.Forward);
        var w = MathF.Abs(point.W) < 1e-6f ? 1e-6f : point.W;
        return new(((point.X / w) + 1) / 2 * Screen.Width, ((point.Y / w) + 1) / 2 * Screen.Height, away);
    }

    /// <summary>The point at a distance behind a pixel.</summary>
    public Vector3 ToWorld(Vector2 pixel, float distance)
    {
        var (from, direction) = RayThrough(pixel);
        return from + (direction * (distance / Math.Max(1e-4f, Vector3.Dot(direction, Node.Forward))));
    }

    /// <summary>Where a look through a pixel begins, and its direction.</summary>
    public (Vector3 From, Vector3 Direction) RayThrough(Vector2 pixel)
    {
        var aspect = Screen.Aspect;
        var x = ((pixel.X / Screen.Width * 2) - 1) * aspect;
        var y = (pixel.Y / Screen.Height * 2) - 1;
        if (IsOrthographic)
            return (Node.Position + (((Node.Right * x) + (Node.Up * y)) * OrthographicSize), Node.Forward);
        return (Node.Position, Vector3.Normalize(Node.Forward + (((Node.Right * x) + (Node.Up * y)) * HalfHeight)));
    }

    /// <summary>From the world to the picture, x and y −1 to 1, depth 1 near to 0 far.</summary>
    internal Matrix4x4 Matrix(float aspect)
    {
        if (!IsOrthographic)
            return Project(Node.Position, Node.Right, Node.Up, Node.Forward, HalfHeight, aspect, Near);
        var depth = 1 / (Near - Reach);
        return Look(Node.Position, Node.Right, Node.Up, Node.Forward)
            * new Matrix4x4(
                1 / (OrthographicSize * aspect),
                0,
                0,
                0,
                0,
                1 / OrthographicSize,
                0,
                0,
                0,
                0,
                depth,
                0,
                0,
                0,
                -Reach * depth,
                1
            );
    }

    internal static Matrix4x4 Project(
        Vector3 eye,
        Vector3 right,
        Vector3 up,
        Vector3 forward,
        float halfHeight,
        float aspect,
        float near
    ) =>
        Look(eye, right, up, forward)
        * new Matrix4x4(1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 0, 1, 0, 0, near, 0);

    private static Matrix4x4 Look(Vector3 eye, Vector3 right, Vector3 up, Vector3 forward) =>
        new(
            right.X,
            up.X,
            forward.X,
            0,
            right.Y,
            up.Y,
            forward.Y,
            0,
            right.Z,
            up.Z,
            forward.Z,
            0,
            -Vector3.Dot(eye, right),
            -Vector3.Dot(eye, up),
            -Vector3.Dot(eye, forward),
            1
        );

    /// <summary>Makes the view show what this camera sees in a picture of this width for each metre of height.</summary>
    public void SetView(View view, float aspect)
    {
        view.Set(Node.Matrix, Matrix(aspect), Reach, HalfHeight);
        view.SetLayers(Layers, _layerReach);
    }

    protected internal override void Activated() => Enabled.Add(this);

    protected internal override void Deactivated() => Enabled.Remove(this);

    [AtStart(StartStage.Clean)]
    private static void Reset() => Enabled.Clear();
}
