using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The map over the whole screen, with its legend at the right.</summary>
internal static class FullMapLayout
{
    private const float LegendWidth = 360,
        Edge = Theme.ScreenEdge;

    private static readonly Color Ground = Theme.Panel with { A = 1 };

    [JoinsScreen(ScreenLayer.Windows)]
    private static Rectangle Panel()
    {
        var ui = new Node("FullMap").Add<FullMapPanelUI>();
        // Below 0.7 the land no longer fills the height.
        (ui.minZoom, ui.defaultZoom) = (0.7f, 1);
        (ui.targetMarkerSprite, ui.routeLineWidth) = (MapSigns.Target, 6);
        var arrow = MapSigns.Arrow(36);
        ui.viewportRect = Viewport(ui, arrow);
        ui.tooltip = Tooltip();
        ui.centerPlayerButton = Solid(IconButton("target")).Named("CentreOnPlayer").Keyed(Key.Space, Key.GamepadNorth);

        var body = Row(0).Fill().But(static row => (row.SetsHeight, row.ExpandsHeight) = (true, true));
        ui.legend = Legend(body, arrow);
        var clear = Words("map_clear_route", 20, weight: FontWeight.SemiBold);
        ui.clearRouteButton = Solid(Button(ButtonStyle.Neutral, 56, Icon("flag"), clear))
            .Named("ClearRoute")
            .Keyed(Key.X, Key.GamepadRightStick);
        var close = Solid(IconButton("cross")).Named("Close");
        var buttons = Row(12, ui.clearRouteButton, ui.legend.toggleButton, ui.centerPlayerButton, close).At(Anchor.TopRight, Edge, Edge);
        var map = Area(ui.viewportRect, Heading(out var title), buttons, ScaleBar(ui), Keys(), ui.tooltip).Grow();
        body.Holding(map, ui.legend.panelRoot.Rect);
        var window = Framed(body, title, close).On(Ground).With(static (HidesWorld _) => { }).ClosedBy(Key.M);
        window.modal.KeepsArrows = true;
        return ui.Around(window);
    }

    private static Rectangle Viewport(FullMapPanelUI ui, Image arrow)
    {
        ui.routeLine = MapSigns.Route(width: 6, outline: 1);
        ui.iconsContainer = Area().Size(0, 0).At(Anchor.Centre).Named("Icons");
        ui.playerIconRect = arrow.Rect;
        var names = Area().Size(0, 0).At(Anchor.Centre).Named("Districts").With((DistrictNames districts) => districts.Map = ui);
        ui.mapImageRect = MapSigns.Land().Holding(ui.routeLine, names, ui.iconsContainer, arrow).Rect;
        return Area(ui.mapImageRect).Fill().Named("Viewport").On(Color.Clear).With(static (Mask _) => { });
    }

    private static Row Heading(out Label title) =>
        Row(12, Icon("map", 30, Theme.Gold), title = Words("map_title", 30, weight: FontWeight.Bold))
            .Padded(new(18, 0, 22, 0))
            .Height(56)
            .On(Theme.Panel, Theme.Corners.Button)
            .At(Anchor.TopLeft, Edge, Edge);

    private static Row ScaleBar(FullMapPanelUI ui)
    {
        var (bar, metres) = (Picture(100, 4, Theme.Text, 2), Text("", 18, weight: FontWeight.SemiBold));
        return Row(12, bar, metres)
            .Padded(new(16, 0))
            .Height(44)
            .On(Theme.Panel, Theme.Corners.Button)
            .At(Anchor.BottomLeft, Edge, Edge)
            .With((MapScaleBar scale) => (scale.Map, scale.Bar, scale.Metres) = (ui, bar.Rect, metres));
    }

    private static Row Keys()
    {
        var line = Row(24).Padded(new(16, 0)).Height(44).On(Theme.Panel, Theme.Corners.Button);
        var place = Row(0, line).At(Anchor.BottomRight, Edge, Edge);
        var hints = place.Add<MapKeyHints>(hints => hints.Line = line);
        line.Holding(
            hints.Hint("map_keys_pan", KeyCap(Key.W, Key.A, Key.S, Key.D), Icon("pad_stick_r", 30)),
            hints.Hint(
                "map_keys_zoom",
                KeyCap(Key.Minus, Key.Equal),
                PadCap(InputAxis.GamepadLeftTrigger),
                PadCap(InputAxis.GamepadRightTrigger)
            ),
            hints.Hint("map_keys_places", KeyCap(Key.Left, Key.Up, Key.Down, Key.Right), Icon("pad_dpad", 30)),
            hints.Hint(
                "map_keys_legend",
                KeyCap(Key.PageUp, Key.PageDown),
                PadCap(Key.GamepadLeftShoulder),
                PadCap(Key.GamepadRightShoulder)
            )
        );
        return place;
    }

    private static FullMapPOITooltip Tooltip()
    {
        var ui = new Node("Tooltip").Rect.Fill().Add<FullMapPOITooltip>();
        ui.iconImage = Picture(44, 44);
        ui.nameText = Text("", 22, weight: FontWeight.SemiBold).Wrapping(2).Width(260);
        ui.distanceText = Text("", 18, Theme.Text2);
        ui.closeButton = IconButton("cross", 40).Named("CloseTooltip");
        ui.navigateButton = Button(ButtonStyle.Accent, "map_navigate", "flag", 56).Named("Navigate").Keyed(Key.Enter, Key.GamepadSouth);
        var head = Row(12, ui.iconImage, Column(0, ui.nameText, ui.distanceText).Grow(), ui.closeButton);
        var card = Column(14, head, ui.navigateButton)
            .Padded(16)
            .Width(400)
            .At(Anchor.Centre)
            .On(Theme.Panel, Theme.Corners.Card, static ground => ground.Shadow = Theme.ToastShadow);
        (ui.root, ui.offset) = (card.Node, new(0, 104));
        return ui.Holding(card);
    }

    private static FullMapLegendUI Legend(Component holder, Image arrow)
    {
        var ui = holder.Add<FullMapLegendUI>();
        ui.playerIconSource = arrow;
        ui.toggleLabel = Words("map_legend_btn", 20, weight: FontWeight.SemiBold);
        ui.toggleButton = Solid(Button(ButtonStyle.Neutral, 56, Icon("list"), ui.toggleLabel))
            .Named("Legend")
            .Keyed(Key.L, Key.GamepadWest);
        ui.titleText = Words("map_legend_title", 26, weight: FontWeight.Bold).Grow();
        ui.closeButton = IconButton("right", 44).Named("HideLegend");
        ui.rows = new(LegendRow());
        ui.scrollRect = Scrolling(Column(0, ui.rows.Template));
        ui.panelRoot = Column(12, Row(8, ui.titleText, ui.closeButton).Height(56), ui.scrollRect.Grow())
            .Padded(new(24, Edge, 12, Edge))
            .Width(LegendWidth)
            .On(Color.Clear)
            .Named("LegendPanel")
            .Hidden()
            .Node;
        return ui;
    }

    private static FullMapLegendRowUI LegendRow()
    {
        var (icon, name, count) = (Picture(32, 32), Text("", 20).Grow(), Text("", 18, Theme.Text2));
        return Row(12, icon, name, count)
            .Height(42)
            .Named("Row")
            .Add<FullMapLegendRowUI>(row => (row.iconImage, row.nameText, row.countText) = (icon, name, count));
    }

    /// <summary>Glass is too pale on the bright land.</summary>
    private static Button Solid(Button button) => button.But(static b => b.BaseColor = Theme.Panel);
}
