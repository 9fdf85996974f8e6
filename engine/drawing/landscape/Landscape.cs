namespace Quarnby.Engine;

/// <summary>A piece of land with trees and small things that grow on it. It draws nothing: it tells whoever does what stands where.</summary>
public sealed class Landscape : Component
{
    public LandscapeData? Data { get; set; }

    /// <summary>Of its lowest south-west corner in the world, wherever its node is.</summary>
    public Vector3 Position { get; set; }

    /// <summary>Metres up to which trees are drawn.</summary>
    public float TreeDistance { get; set; } = 4000;

    /// <summary>Metres up to which details are drawn.</summary>
    public float DetailDistance { get; set; } = 80;

    /// <summary>The share of its details that grows, for those that allow it.</summary>
    public float DetailDensity { get; set; } = 1;

    /// <summary>Details stand at plain random points of their cells, not evenly spread.</summary>
    public bool HasLegacyDistribution { get; set; }

    /// <summary>Trees keep the layers of their templates; else they take that of this node.</summary>
    public bool PreservesTreeLayers { get; set; }

    /// <summary>Off once a renderer has taken over its trees and details.</summary>
    public bool DrawsItsOwn { get; set; } = true;

    /// <summary>The height in the world of the ground at a point.</summary>
    public float HeightAt(Vector3 point) => Position.Y + (Data?.HeightAt(point.X - Position.X, point.Z - Position.Z) ?? 0);
}
