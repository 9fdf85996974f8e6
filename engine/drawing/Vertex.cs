using System.Runtime.InteropServices;

namespace Quarnby.Engine;

/// <summary>A corner of a model, 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct Vertex
{
    private const uint LyingDown = 0x7F000000;

    public Vector3 Position;

    /// <summary>Signed bytes x, y, z; above 0 in the fourth for what lies down below a vehicle.</summary>
    internal uint PackedNormal;

    /// <summary>Colour; occlusion (1 = open sky) in alpha.</summary>
    public uint PackedColor;

    /// <summary>Bytes: gloss, night glow, sway in the wind, share that takes the object's paint.</summary>
    public uint PackedSurface;

    public Vertex(Vector3 position, Vector3 normal, Color color, Surface surface = default)
    {
        Position = position;
        PackedNormal = surface.LiesDown ? LyingDown : 0;
        Normal = normal;
        PackedColor = color.Packed;
        PackedSurface = surface.Packed;
    }

    public Vector3 Normal
    {
        readonly get => new Vector3((sbyte)PackedNormal, (sbyte)(PackedNormal >> 8), (sbyte)(PackedNormal >> 16)) / 127;
        set => PackedNormal = (PackedNormal & LyingDown) | Pack(value.X) | (Pack(value.Y) << 8) | (Pack(value.Z) << 16);
    }

    private static uint Pack(float value) => (byte)(sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);
}
