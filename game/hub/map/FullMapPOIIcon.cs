namespace Quarnby;

/// <summary>A place on the full map. A pan never begins on it, so that its tap stays a tap.</summary>
public sealed class FullMapPOIIcon : Component, IHearsTap
{
    private Action<FullMapPOIIcon>? _onClick;

    public MapPOI? POI { get; private set; }
    public Rectangle RectT => field ??= Node.Rect;

    public void Setup(MapPOI poi, float size, Action<FullMapPOIIcon> onClick)
    {
        (POI, _onClick) = (poi, onClick);
        RectT.ExtraSize = new(size);
        if (poi.Data is { } data && Get<Image>() is { } image)
            (image.Sprite, image.Color) = (data.icon ?? image.Sprite, poi.IconColor);
    }

    public void Tapped(PointerEvent pointer) => _onClick?.Invoke(this);
}
