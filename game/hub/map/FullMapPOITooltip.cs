namespace Quarnby;

/// <summary>Names a place of the full map, says how far it is, and offers to lead there.</summary>
public sealed class FullMapPOITooltip : Widget
{
    public Node root = null!;
    public Label nameText = null!;
    public Label distanceText = null!;
    public Image iconImage = null!;
    public Button closeButton = null!;
    public Button navigateButton = null!;
    public Vector2 offset = new(0, 60);

    /// <summary>The map's heading and buttons stand there.</summary>
    public float clearAtTop = 100;

    private Rectangle? _parentRect;
    private MapPOI? _currentPOI;

    public bool IsVisible => root.IsActive;
    public MapPOI? POI => _currentPOI.Live;

    protected override void Prepare()
    {
        Listen(closeButton.Clicked, Hide);
        Listen(navigateButton.Clicked, Navigate);
        Hide();
    }

    public void SetParentRect(Rectangle? parent) => _parentRect = parent;

    /// <param name="localPosition">Of the place's icon, from the middle of the viewport.</param>
    public void Show(MapPOI? poi, Vector2 localPosition)
    {
        if (poi is null)
            return;
        _currentPOI = poi;
        nameText.Text = poi.DisplayName;
        (iconImage.Sprite, iconImage.Color) = (poi.Data?.icon, poi.IconColor);
        iconImage.Node.IsActive = iconImage.Sprite is not null;
        UpdateDistance();
        root.IsActive = true;
        MoveTo(localPosition);
    }

    /// <summary>Above the icon; below it where the viewport's edge would push it onto the icon.</summary>
    public void MoveTo(Vector2 localPosition)
    {
        var room = _parentRect is { } parent ? Vector2.Max(Vector2.Zero, (parent.Size - root.Rect.Size) / 2) : new(float.MaxValue);
        var highest = room with { Y = Math.Max(0, room.Y - clearAtTop) };
        var side = localPosition.Y + offset.Y > highest.Y ? offset with { Y = -offset.Y } : offset;
        root.Rect.Position = Vector2.Clamp(localPosition + side, -room, highest);
    }

    public void Hide() => (root.IsActive, _currentPOI) = (false, null);

    public void UpdateDistance() =>
        distanceText.Text =
            POI is { } poi && MapManager.Instance?.PlayerTransform is { } player
                ? Loc.Get("map_distance_meters", Vector3.Distance(player.Position, poi.WorldPosition))
                : "";

    private void Navigate()
    {
        if (POI is { } poi)
            MinimapUI.Instance?.SetDynamicMarker(poi.Node);
        Hide();
    }
}
