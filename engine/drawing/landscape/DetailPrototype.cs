namespace Quarnby.Engine;

/// <summary>What grows in one detail layer of a landscape: copies of a template, or quads with a picture.</summary>
public sealed record DetailPrototype
{
    public Node? Template { get; init; }
    public GraphicsPicture? Picture { get; init; }
    public bool UsesMesh => Picture is null;

    /// <summary>Without it a patch has room for 65,536 vertices of each render mode.</summary>
    public bool IsInstanced { get; init; }
    public DetailRenderMode RenderMode { get; init; } = DetailRenderMode.VertexLit;

    public float MinWidth { get; init; } = 1;
    public float MaxWidth { get; init; } = 1;
    public float MinHeight { get; init; } = 1;
    public float MaxHeight { get; init; } = 1;

    /// <summary>How often to the metre size and colour change.</summary>
    public float NoiseSpread { get; init; } = 0.1f;
    public int NoiseSeed { get; init; }

    /// <summary>0 evenly spread, 1 at random.</summary>
    public float PositionJitter { get; init; }

    /// <summary>0 upright, 1 leaning with the ground.</summary>
    public float AlignToGround { get; init; }

    /// <summary>How many of its own radii it keeps away from a hole.</summary>
    public float HoleEdgePadding { get; init; }

    /// <summary>For <see cref="DetailScatterMode.Coverage"/>: at 1 they just touch.</summary>
    public float Density { get; init; } = 1;

    /// <summary>It follows <see cref="Landscape.DetailDensity"/>.</summary>
    public bool UsesDensityScaling { get; init; }

    // The picture is tinted between these.
    public Color HealthyColor { get; init; } = Color.White;
    public Color DryColor { get; init; } = Color.White;
}
