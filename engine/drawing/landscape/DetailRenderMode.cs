namespace Quarnby.Engine;

public enum DetailRenderMode
{
    /// <summary>A quad that faces the camera.</summary>
    GrassBillboard,
    VertexLit,
    Grass,
}
