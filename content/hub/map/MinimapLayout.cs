/*
 * Builds the HUD's round minimap and two more ways to the full map: an entry in the phone's strip
 * and a button for indoors. Minimap makes the parts, stores them in the fields of MinimapUI and
 * then hangs them under its node. The rim and the indoor button both go through WithMapKeys, so
 * they share one key and one pad cap.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The round map in the upper left corner, north up.</summary>
internal static class MinimapLayout
{
    private const float Ring = 5;

    /// <summary>
    /// The panels' colour made opaque; the ring and the plate behind the north letter share it, so
    /// they read as one piece.
    /// </summary>
    private static readonly Color RingColor = Theme.Panel with { A = 1 };

    [JoinsScreen(ScreenLayer.Hud)]
    private static Rectangle Minimap()
    {
        var ui = new Node("Minimap").Add<MinimapUI>();
        // The land's anchors are fractions of this area, so a change of the area's size scales the
        // land and its overhang together.
        ui.mapImageRect = Area(MapSigns.LandAndBeyond()).Size(0, 0).At(Anchor.Centre).Named("Land");
        ui.routeLine = MapSigns.Route(width: 5, outline: 1.5f);
        ui.iconsContainer = Area().Size(0, 0).At(Anchor.Centre).Named("Icons");
        ui.playerIconRect = MapSigns.Arrow(28).Rect;
        ui.missionMarkerIcon = MapSigns.Target;
        // The mask holds just the land and the route. The icons and the arrow hang beside it under
        // the root, so the circle doesn't cut them off at its edge.
        ui.maskRect = Area(ui.mapImageRect, ui.routeLine)
            .Fill(2)
            .On(MapPicture.DeepSea, Theme.Corners.Round)
            .With(static (Mask mask) => mask.ShowsImage = true);
        ui.openFullMapButton = Rim();
        ui.canvasGroup = ui.Add<AlphaGroup>();
        return ui
            .Node.Rect.Size(HudLayout.MinimapSize, HudLayout.MinimapSize)
            .At(Anchor.TopLeft, Theme.ScreenEdge, Theme.ScreenEdge)
            .Holding(ui.maskRect, ui.openFullMapButton, ui.iconsContainer, ui.playerIconRect)
            .PaintedApart(order: -1);
    }

    [JoinsStrip(StripPlace.Map)]
    private static StripEntry InStrip() => new("map", "map_title", static () => FullMapPanelUI.Instance?.Open());

    [JoinsButtonRow(0)]
    private static Button InMinimapsPlace()
    {
        var button = IconButton("map", style: ButtonStyle.Glass).Named("IndoorMapButton");
        button.Clicked.Join(static () => FullMapPanelUI.Instance?.Open());
        // The empty callback is there for its parameter type, which tells With what component to
        // add.
        return button.WithMapKeys(-8, -14).With(static (ShownIndoors _) => { });
    }

    /// <summary>With the cap at this place from its lower right corner.</summary>
    private static Button WithMapKeys(this Button button, float x, float y)
    {
        var cap = KeyCap("").But(static cap => cap.Get<Image>()!.Color = Theme.TabOff).At(Anchor.BottomRight, x, y);
        var padCap = PadCap(Key.GamepadSelect).At(Anchor.BottomRight, x, y);
        // PressedBy gets Key.None for the gamepad; MapPadKey is handed the button and the pad's
        // cap instead.
        return button
            .Holding(cap, padCap)
            .PressedBy(Key.M, Key.None, cap)
            .With((MapPadKey key) => (key.button, key.cap) = (button, padCap.Node));
    }

    private static Button Rim()
    {
        var north = Row(0, Words("map_north", 16, weight: FontWeight.Bold))
            .Aligned(Anchor.Centre)
            .Size(26, 26)
            .On(RingColor, Theme.Corners.Round)
            .At(Anchor.Top, 0, -10);
        // The fill is clear and only the border has a colour, so the map stays visible inside a
        // button that covers it.
        return Area(north)
            .Fill()
            .Named("OpenMap")
            .On(Color.Clear, Theme.Corners.Round, static rim => (rim.BorderWidth, rim.BorderColor) = (Ring, RingColor))
            .Add<Button>(static button => button.Tints = Tints.None)
            .WithMapKeys(26, 26);
    }
}
