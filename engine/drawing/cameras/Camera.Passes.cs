namespace Quarnby.Engine;

public partial class Camera
{
    private static int s_views;
    private readonly List<CameraPass> _passes = [];

    /// <summary>Raised as a camera begins to draw.</summary>
    public static Signal<Camera> Drawing { get; } = new();

    /// <summary>Raised when its picture is finished.</summary>
    public static Signal<Camera> Drawn { get; } = new();

    /// <summary>Another number for each camera, never 0.</summary>
    public int ViewId { get; } = Interlocked.Increment(ref s_views);

    /// <summary>What it is drawing now is one picture by itself, which no earlier frame leads up to.</summary>
    public bool DrawsSinglePicture { get; private set; }

    /// <summary>From the world to the picture that it is drawing or drew last: x and y −1 to 1, depth 1 near to 0 far.</summary>
    public Matrix4x4 ToPicture { get; private set; }

    internal bool DrawsOwnSolidsFirst { get; private set; }

    /// <summary>For the picture that it is drawing. Passes of one point run in the order in which they came.</summary>
    public void Enqueue(CameraPass pass) => _passes.Add(pass);

    /// <summary>In the picture that it is drawing, solid things that aren't batched come first, so that their depth is known.</summary>
    public void DrawOwnSolidsFirst() => DrawsOwnSolidsFirst = true;

    internal void BeginDrawing(float aspect, bool isSinglePicture)
    {
        _passes.Clear();
        DrawsOwnSolidsFirst = false;
        DrawsSinglePicture = isSinglePicture;
        ToPicture = Matrix(aspect);
        Drawing.Raise(this);
    }

    internal void RunPasses(PassPoint point, GraphicsPicture depth)
    {
        foreach (var pass in _passes)
        {
            if (pass.Point != point)
                continue;
            try
            {
                pass.Run(this, depth);
            }
            catch (Exception failure)
            {
                Log.Exception(failure, pass);
            }
        }
    }

    internal void EndDrawing()
    {
        Drawn.Raise(this);
        DrawsSinglePicture = false;
    }
}
