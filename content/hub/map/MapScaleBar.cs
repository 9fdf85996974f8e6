/*
 * Each late frame, sizes the bar to the longest round distance that fits at the current zoom, and
 * rewrites the label only when that distance changes.
 */
namespace Quarnby.Content;

/// <summary>Shows how long a round number of metres is at the full map's zoom.</summary>
internal sealed class MapScaleBar : Component
{
    private const float Longest = 170;

    private static readonly float[] RoundMetres = [500, 200, 100, 50, 20];

    public FullMapPanelUI Map = null!;
    public Rectangle Bar = null!;
    public Label Metres = null!;

    private float _shown;

    /// <summary>
    /// Zero equals no entry of the table, so the first frame after activation writes the label.
    /// </summary>
    protected override void Activated() => _shown = 0;

    protected override void LateFrame()
    {
        var unitsPerMetre = Map.PixelsPerWorldUnit * Map.Zoom;
        var step = 0;
        // At 0.5 units per metre, 500 m needs 250 and is skipped, while 200 m needs 100 and fits;
        // 20 m is kept even if too long.
        while (step < RoundMetres.Length - 1 && RoundMetres[step] * unitsPerMetre > Longest)
            step++;
        Bar.Width(RoundMetres[step] * unitsPerMetre);
        if (RoundMetres[step] != _shown)
            Metres.Text = Loc.Get("map_distance_meters", _shown = RoundMetres[step]);
    }
}
