namespace Quarnby.Engine;

/// <summary>The view that a <see cref="BatchGroup"/> is asked about. It is used again for the next one.</summary>
public sealed class CullingContext
{
    public CullingViewKind Kind { get; set; }

    /// <summary>A camera's <see cref="Camera.ViewId"/>; −1 for the sun.</summary>
    public int ViewId { get; internal set; }
    public int Layers { get; set; } = -1;

    /// <summary>No earlier frame leads up to it.</summary>
    public bool IsSinglePicture { get; internal set; }

    /// <summary>The eye and its lens choose the levels of detail, for a light too.</summary>
    public Vector3 Eye { get; set; }
    public float FieldOfView { get; set; }

    /// <inheritdoc cref="Camera.Subject"/>
    public Vector3 Subject { get; set; }
    public bool IsOrthographic { get; internal set; }
    public float OrthographicSize { get; internal set; }

    /// <summary>Normals point inward.</summary>
    public List<Vector4> Planes { get; } = [];

    /// <summary>Of a light.</summary>
    public List<CullingSplit> Splits { get; } = [];
    public Matrix4x4 LightToWorld { get; internal set; } = Matrix4x4.Identity;

    /// <summary>Around what receives the light's shadows, in opposite pairs; none when that isn't known.</summary>
    public List<Vector4> ReceiverPlanes { get; } = [];

    /// <summary>Knows what large buildings hide from a camera.</summary>
    public View? Occlusion { get; internal set; }

    internal void Begin(CullingViewKind kind, Camera camera, Vector3 eye)
    {
        Kind = kind;
        ViewId = kind == CullingViewKind.Camera ? camera.ViewId : -1;
        Layers = kind == CullingViewKind.Camera ? camera.Layers : -1;
        IsSinglePicture = camera.DrawsSinglePicture;
        Eye = eye;
        Subject = camera.Subject ?? eye;
        FieldOfView = camera.FieldOfView;
        IsOrthographic = camera.IsOrthographic;
        OrthographicSize = camera.OrthographicSize;
        Planes.Clear();
        Splits.Clear();
    }

    internal void SetCamera(Camera camera, View view)
    {
        Begin(CullingViewKind.Camera, camera, view.Eye);
        Planes.AddRange(view.Planes);
        Planes.Add(new(-view.Forward, Vector3.Dot(view.Forward, view.Eye) + view.Reach));
        Occlusion = view;
    }

    /// <summary>A strip of a shadow map, from −1 at its left edge to 1 at its right. It is open toward the light.</summary>
    internal void AddSplit(in Matrix4x4 toMap, float left, float right, bool outlivesView)
    {
        var m = Matrix4x4.Transpose(toMap);
        var (x, y, z, w) = (m.X, m.Y, m.Z, m.W);
        Splits.Add(new(Planes.Count, 5, toMap) { OutlivesView = outlivesView });
        foreach (var plane in (ReadOnlySpan<Vector4>)[x - (w * left), (w * right) - x, w + y, w - y, z])
            Planes.Add(plane / plane.AsVector3().Length());
    }
}
