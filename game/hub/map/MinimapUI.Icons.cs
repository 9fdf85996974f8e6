namespace Quarnby;

// An icon for each point of interest. Icons are kept and used again.
public sealed partial class MinimapUI
{
    public Node? poiIconPrefab;
    public bool clampPOIToEdge = true;
    public float edgeClampPadding = 16;
    public float clampedPOIScale = 0.8f;

    private readonly Dictionary<MapPOI, MapPOIIcon> _icons = [];
    private readonly Stack<MapPOIIcon> _spares = [];

    /// <summary>Nothing is heard while the minimap is off, so it begins afresh.</summary>
    private void FollowPoints()
    {
        foreach (var poi in _icons.Keys.ToArray())
            RemoveIcon(poi);
        if (MapManager.Instance is not { } map)
            return;
        WhileActive.Listen(map.OnPOIRegistered, AddIcon);
        WhileActive.Listen(map.OnPOIUnregistered, RemoveIcon);
        foreach (var poi in map.RegisteredPOIs)
            AddIcon(poi);
    }

    private void AddIcon(MapPOI poi)
    {
        if (_icons.ContainsKey(poi) || TakeIcon() is not { } icon)
            return;
        icon.Setup(poi);
        _icons[poi] = icon;
        _marker.Live?.Node.SiblingIndex = int.MaxValue;
    }

    private void RemoveIcon(MapPOI poi)
    {
        if (!_icons.Remove(poi, out var icon) || icon.IsDestroyed)
            return;
        icon.SetVisible(false);
        _spares.Push(icon);
    }

    /// <summary>It comes hidden.</summary>
    private MapPOIIcon? TakeIcon()
    {
        while (_spares.TryPop(out var spare))
            if (!spare.IsDestroyed)
                return spare;
        if (iconsContainer is null)
        {
            Log.Warning("[MinimapUI] Не удалось создать иконку POI", this);
            return null;
        }
        var node =
            poiIconPrefab?.Copy(iconsContainer.Node)
            ?? new Node("POIIcon", iconsContainer.Node).Add<Image>(static image => image.CatchesTaps = false).Node;
        node.IsActive = false;
        node.Rect.PlaceAt(Anchor.Centre);
        return node.Get<MapPOIIcon>() ?? node.Add<MapPOIIcon>();
    }

    private void PlaceIcons(float seconds)
    {
        foreach (var (poi, icon) in _icons)
        {
            if (poi.IsDestroyed || icon.IsDestroyed)
                continue;
            var isShown = poi is { IsVisible: true, Data: null or { showOnMinimap: true } } && TryPlace(icon, poi);
            icon.SetVisible(isShown);
            if (isShown && poi.IsHighlighted)
                icon.UpdatePulse(seconds);
        }
    }

    private bool TryPlace(MapPOIIcon icon, MapPOI poi)
    {
        var rim = Math.Max(_halfSize - edgeClampPadding, 1);
        var local = ToLocal(poi.WorldPosition);
        var distance = local.Length();
        var isPinned = distance > rim && clampPOIToEdge && poi.Data is null or { clampToMinimapEdge: true };
        if (!isPinned && distance > _halfSize)
            return false;
        icon.SetEdgeScale(isPinned ? clampedPOIScale : 1);
        icon.SetLocalPosition(isPinned ? local * rim / distance : local);
        return true;
    }
}
