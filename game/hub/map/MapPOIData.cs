namespace Quarnby;

/// <summary>How one kind of place is drawn on the maps. Shared by its points, and never changed while playing.</summary>
public sealed class MapPOIData
{
    public MapPOIType poiType;

    /// <summary>A text key.</summary>
    public string displayName = "";
    public Sprite? icon;
    public Color iconColor = Color.White;
    public float minimapIconSize = 24;
    public float fullmapIconSize = 32;
    public int renderPriority = 50;
    public bool showOnMinimap = true;

    /// <summary>Out of range, the icon stays on the rim instead of going.</summary>
    public bool clampToMinimapEdge = true;
    public bool showOnFullmap = true;
    public bool showDistance;

    /// <summary>While its point is highlighted.</summary>
    public bool pulseWhenActive;
    public bool showInLegend = true;

    /// <summary>Empty for the legend's own name.</summary>
    public string legendNameKey = "";
}
