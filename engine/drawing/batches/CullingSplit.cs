namespace Quarnby.Engine;

/// <summary>One map of a light, with its run of the view's planes.</summary>
public readonly record struct CullingSplit(int FirstPlane, int PlaneCount, Matrix4x4 Matrix)
{
    /// <summary>Centre and radius of what receives shadows from this map; radius 0 when that isn't known.</summary>
    public Vector4 Sphere { get; init; }

    /// <summary>The map is used in later frames too, so what the camera sees now must not decide what it holds.</summary>
    public bool OutlivesView { get; init; }

    public bool IsOrthographic => Matrix is { M14: 0, M24: 0, M34: 0, M44: 1 };
}
