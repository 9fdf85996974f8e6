namespace Quarnby;

// The look from above, into rooms without a ceiling.
public sealed partial class FurnitureEditController
{
    private const float LeastSpan = 4,
        PanMargin = 1,
        LongestDescent = 2;

    public float cameraPitch = 55;
    public float cameraFov = 50;
    public int cameraPriority = 30;

    /// <summary>The share of the screen's height by which the picture is raised, clear of the catalog.</summary>
    public float pictureRise;
    public float[] zoomLevels = [1, 0.6f, 0.35f];
    public float minDistance = 5;
    public float maxDistance = 60;
    public float panSpeed = 1;

    private VirtualCamera? _vcam;
    private Vector3 _camTarget;
    private float _camYaw;
    private float _fitDistance = 20;
    private int _zoomIndex;
    private Bounds _panBounds;

    public float CurrentDistance =>
        Math.Clamp((zoomLevels.Length > 0 ? zoomLevels[_zoomIndex] : 1) * _fitDistance, minDistance, maxDistance);

    private float HalfViewSlope => MathF.Tan(cameraFov / 2 * Maths.ToRadians);

    /// <summary>Metres from the lower to the upper edge of the screen, at the target.</summary>
    private float ViewHeight => 2 * CurrentDistance * HalfViewSlope;

    public void ZoomIn() => Zoom(1);

    public void ZoomOut() => Zoom(-1);

    /// <summary>The floor follows the finger.</summary>
    public void Pan(Vector2 deltaPx)
    {
        var metres = deltaPx * (ViewHeight / Math.Max(Screen.Height, 1) * panSpeed);
        LookAt(_camTarget - Vector3.Transform(new Vector3(metres.X, 0, metres.Y), Maths.Yaw(_camYaw)));
    }

    public void FocusOn(int slot)
    {
        if (Decor.InstanceAt(slot) is { } piece)
            LookAt(piece.Node.Position);
    }

    private void SetupCamera()
    {
        _vcam ??= new Node("FurnitureEditCam", Node).Add<VirtualCamera>();
        _panBounds = Bounds.None;
        foreach (var grid in Decor.Grids)
            _panBounds = _panBounds.With(new Bounds(default, new(grid.WorldSize.X, 0, grid.WorldSize.Y)).Through(grid.Node.Matrix));
        var (first, span) = (Decor.Grids[0].Node, MathF.Max(LeastSpan, MathF.Max(_panBounds.Size.X, _panBounds.Size.Z)));
        _camYaw = first.Angles.Y;
        _camTarget = _panBounds.Centre with { Y = first.Position.Y + 0.5f };
        _fitDistance = Math.Clamp((span / 2 / HalfViewSlope * 1.15f) + 1.5f, minDistance, maxDistance);
        _zoomIndex = 0;
        ApplyCamera();
        (_vcam.FieldOfView, _vcam.Priority) = (cameraFov, cameraPriority);
        Decor.Interior?.upperPart?.IsActive = false;
        Decor.Interior?.editBackdrop?.IsActive = true;
    }

    private void ReleaseCamera()
    {
        _vcam?.Priority = 0;
        Decor.Interior?.editBackdrop.Live?.IsActive = false;
        if (Decor.Interior?.upperPart.Live is not { } upper)
            return;
        upper.IsActive = true;
        if (upper.Get<ModelRenderer>() is { } roof)
            Run(HideUntilCameraIsBelow(roof));
    }

    /// <summary>The walls are solid again at once, but the camera mustn't come down through a roof.</summary>
    private static IEnumerator<Wait> HideUntilCameraIsBelow(ModelRenderer roof)
    {
        var (latest, top) = (Time.RealNow + LongestDescent, roof.WorldBounds.Max.Y);
        roof.IsHidden = true;
        yield return Wait.Until(() => Time.RealNow > latest || !(Camera.Main?.Node.Position.Y > top));
        roof.IsHidden = false;
    }

    private void Zoom(int steps)
    {
        if (!IsActive)
            return;
        _zoomIndex = Math.Clamp(_zoomIndex + steps, 0, Math.Max(0, zoomLevels.Length - 1));
        ApplyCamera();
    }

    private void LookAt(Vector3 point)
    {
        _camTarget = _panBounds.Grown(PanMargin).Nearest(point) with { Y = _camTarget.Y };
        ApplyCamera();
    }

    private void ApplyCamera()
    {
        var rotation = Maths.FromAngles(cameraPitch, _camYaw, 0);
        _vcam?.Node.SetPlace(_camTarget - Vector3.Transform(new Vector3(0, pictureRise * ViewHeight, CurrentDistance), rotation), rotation);
    }
}
