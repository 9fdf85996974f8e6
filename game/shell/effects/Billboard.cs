namespace Quarnby;

/// <summary>Turns a sign or a board in the world toward whoever looks, after all movement of the frame.</summary>
public sealed class Billboard : Component
{
    public enum Mode
    {
        LookAtCamera = 0,

        /// <summary>About the vertical axis only, so that it stays upright.</summary>
        LockYAxis = 1,
    }

    public Mode mode = Mode.LockYAxis;
    public bool useMainCamera = true;

    /// <summary>Counts when the main camera doesn't.</summary>
    public Camera? targetCamera;

    protected override void LateFrame()
    {
        if (((useMainCamera ? Camera.Main : null).Live ?? targetCamera.Live) is { } camera)
            Face(Node, camera, mode);
    }

    public static void Face(Node board, Camera camera, Mode mode)
    {
        var away = board.Position - camera.Node.Position;
        if (mode == Mode.LockYAxis)
            away.Y = 0;
        if (away.LengthSquared() > 1e-6f)
            board.Rotation = Maths.LookRotation(away);
    }

    /// <summary>Adds one where there is none yet.</summary>
    public static Billboard? Ensure(Node? target, Mode mode)
    {
        if (target.Live is not { } node)
            return null;
        var board = node.Get<Billboard>() ?? node.Add<Billboard>();
        board.SetMode(mode);
        return board;
    }

    public void SetMode(Mode newMode) => mode = newMode;

    public void SetCamera(Camera? camera) => (useMainCamera, targetCamera) = (false, camera);
}
