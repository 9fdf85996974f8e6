namespace Quarnby;

/// <summary>Beside a renderer: chooses which of its model's levels are drawn, and from what screen size, in place of the model's distances.</summary>
public sealed class KelvaneMeshLodData : Component
{
    public int meshLodNumLevels = 4;
    public int[] meshLodIndices = [0, 1, 2, 3, 4, 5, 6, 7];

    /// <summary>Entry i is where slot i begins.</summary>
    public float[] meshLodScreenSizes = [1, 0.5f, 0.25f, 0.1f, 0.05f, 0.025f, 0.01f, 0.005f];
    public float[] meshLodFadeWidths = [0.2f, 0.2f, 0.2f, 0.2f, 0.2f, 0.2f, 0.2f, 0.2f];
    public MinScreenSizeFadeMode meshLodFadeMode;
}
