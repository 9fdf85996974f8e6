namespace Quarnby;

/// <summary>One icon of the minimap: a place, or the marker of the target.</summary>
public sealed class MapPOIIcon : Component
{
    private const float PlainSize = 20,
        PulseSpeed = 3,
        PulseDepth = 0.2f;

    private bool _isPulsing;
    private float _pulseTimer;
    private float _edgeScale = 1,
        _pulse = 1;

    public MapPOI? POI { get; private set; }
    public Rectangle RectT => field ??= Node.Rect;

    public void Setup(MapPOI poi)
    {
        SetupAsDynamic(poi.Data?.icon, poi.IconColor, poi.Data?.minimapIconSize ?? PlainSize, poi.Data?.pulseWhenActive ?? false);
        POI = poi;
    }

    public void SetupAsPlayer(Sprite? sprite, Color color, float size) => SetupAsDynamic(sprite, color, size, pulse: false);

    public void SetupAsDynamic(Sprite? sprite, Color color, float size, bool pulse)
    {
        POI = null;
        if (Get<Image>() is { } image)
            (image.Sprite, image.Color) = (sprite, color);
        (_isPulsing, _pulse) = (pulse, 1);
        RectT.ExtraSize = new(size);
        SetEdgeScale(1);
    }

    public void SetVisible(bool isVisible) => Node.IsActive = isVisible;

    public void SetPulsing(bool isPulsing) => _isPulsing = isPulsing;

    public void UpdatePulse(float seconds)
    {
        if (!_isPulsing)
            return;
        _pulseTimer += PulseSpeed * seconds;
        _pulse = 1 + (PulseDepth * MathF.Sin(_pulseTimer));
        ApplyScale();
    }

    public void SetEdgeScale(float scale)
    {
        _edgeScale = scale;
        ApplyScale();
    }

    public void SetLocalPosition(Vector2 position) => RectT.Position = position;

    public void SetRotation(float degrees) => RectT.Angle = degrees;

    // A new size would have the whole HUD arranged anew.
    private void ApplyScale() => RectT.Scale = new(_edgeScale * _pulse);
}
