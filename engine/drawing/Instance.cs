using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>What one copy of a mesh has of its own, 64 bytes, as the shaders read it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Instance
{
    /// <summary>What makes x, y and z of a point in the world out of x, y, z and 1 in the model.</summary>
    internal Vector4 ToX,
        ToY,
        ToZ;

    /// <summary>Colour of the parts that take paint; alpha 0 leaves the model's own.</summary>
    internal uint Paint;

    /// <summary>Brightness of lamps and windows; below 0 they follow <see cref="Daylight.Lamps"/>.</summary>
    internal float Glow;

    /// <summary>Number of the figure's first bone.</summary>
    internal uint FirstBone;
    private readonly uint _free;

    public Instance(in Matrix4x4 m, Color? paint, float glow)
    {
        ToX = new(m.M11, m.M21, m.M31, m.M41);
        ToY = new(m.M12, m.M22, m.M32, m.M42);
        ToZ = new(m.M13, m.M23, m.M33, m.M43);
        Paint = paint is { } color ? color.Packed | 0xFF000000 : 0;
        Glow = glow;
    }

    /// <summary>A disc that faces the camera, for <see cref="DiscMesh"/>, drawn out so far to both sides.</summary>
    internal static Instance Disc(Vector3 centre, float radius, Color color, float strength, float turn = 0, Vector3 streak = default) =>
        new()
        {
            ToX = new(radius, 0, 0, centre.X),
            ToY = new(MathF.Cos(turn), MathF.Sin(turn), 0, centre.Y),
            ToZ = new(streak, centre.Z),
            Paint = color.Packed | 0xFF000000,
            Glow = strength,
        };

    internal readonly Vector3 Position => new(ToX.W, ToY.W, ToZ.W);
}
