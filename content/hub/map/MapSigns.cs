namespace Quarnby.Content;

/// <summary>What both maps show alike: the player, the target and the route.</summary>
internal static class MapSigns
{
    private static readonly Color Dark = Color.Hex("#121721");

    public static readonly Sprite Player = Sprite.FromShapes(
        "Player",
        32,
        32,
        [("M16 0 L30 31.5 L16 24.5 L2 31.5 Z", Dark), ("M16 5.5 L25.6 26.8 L16 22 L6.4 26.8 Z", Color.White)]
    );

    /// <summary>White where the marker's colour goes.</summary>
    public static readonly Sprite Target = Sprite.FromShapes(
        "Target",
        32,
        32,
        [
            ("M16 0 A16 16 0 1 0 16 32 A16 16 0 1 0 16 0 Z", Dark),
            ("M16 2 A14 14 0 1 0 16 30 A14 14 0 1 0 16 2 Z", Color.White),
            ("M10 8.5 H24 L20.5 13.5 L24 18.5 H12.4 V25 H10 Z", Dark),
        ]
    );

    public static Image Arrow(float size) =>
        Elements.Picture(size, size).At(Anchor.Centre).Named("PlayerArrow").But(static a => (a.Sprite, a.CatchesTaps) = (Player, false));

    /// <summary>In solid colours: what is seen through would darken at every bend.</summary>
    public static MapRouteLine Route(float width, float outline) =>
        new Node("Route").Rect.Add<MapRouteLine>(line =>
        {
            (line.lineColor, line.lineWidth) = (Color.Hex("#3399FF"), width);
            (line.outlineColor, line.outlineExtraWidth) = (Color.Hex("#17518F"), outline);
        });

    public static Image Land() =>
        Elements
            .Picture(0, 0, MapPicture.Steppe)
            .At(Anchor.Centre)
            .Named("Land")
            .With((DrawingView view) => (view.Source, view.Part, view.IsZoomed) = (MapPicture.Drawing, MapPicture.Mapped, true));

    /// <summary>It stands out over what holds it, by as much as the land goes on past the map's edge.</summary>
    public static Image LandAndBeyond()
    {
        var land = Elements.Picture(0, 0, MapPicture.Steppe).Fill().With(static (DrawingView view) => view.Source = MapPicture.Drawing);
        var beyond = new Vector2(MapPicture.Beyond) / MapPicture.Mapped.Size;
        (land.Rect.AnchorMin, land.Rect.AnchorMax) = (-beyond, Vector2.One + beyond);
        return land;
    }
}
