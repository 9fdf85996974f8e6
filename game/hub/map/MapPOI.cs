namespace Quarnby;

/// <summary>A place that the maps show, while it is enabled. They read its look once: to change that, switch it off and on.</summary>
public sealed class MapPOI : Component
{
    /// <summary>None: it gets the default of its <see cref="poiType"/>.</summary>
    public MapPOIData? poiData;
    public MapPOIType poiType = MapPOIType.Custom;

    /// <summary>A text key or a plain text, in place of the data's name.</summary>
    public string customDisplayName = "";
    public Node? positionOverride;

    private Color? _iconColorOverride;

    /// <summary>A hidden point stays registered.</summary>
    public bool IsVisible { get; set; } = true;
    public bool IsHighlighted { get; set; }

    public MapPOIData? Data => poiData;
    public MapPOIType POIType => poiData?.poiType ?? poiType;
    public Color IconColor => _iconColorOverride ?? poiData?.iconColor ?? Color.White;
    public Vector3 WorldPosition => (positionOverride.Live ?? Node).Position;

    /// <summary>Its name before translation; empty for a place without one.</summary>
    public string NameKey => string.IsNullOrEmpty(customDisplayName) ? poiData?.displayName ?? "" : customDisplayName;

    public string DisplayName => NameKey.Length > 0 ? Loc.Get(NameKey) : Node.Name;

    protected override void Activated() => MapManager.Instance?.RegisterPOI(this);

    protected override void Deactivated() => MapManager.Instance?.UnregisterPOI(this);

    public void SetData(MapPOIData? data) => poiData = data;

    public void SetDisplayName(string name) => customDisplayName = name;

    public void SetIconColorOverride(Color color) => _iconColorOverride = color;
}
