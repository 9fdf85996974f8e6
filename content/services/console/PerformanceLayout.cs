using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The counter of frames; for developers also the overlay and the switches of the picture's effects.</summary>
internal static class PerformanceLayout
{
    private const float GraphWidth = 480,
        GraphHeight = 90;

    private static readonly Color Ground = Color.Black.WithAlpha(0.85f);

    [JoinsScreen(ScreenLayer.Notices)]
    private static Rectangle Corner()
    {
        var ui = new Node("FrameRate").Add<PostProcessUiDebugger>();
        ui.fpsText = Amount("", 20).Named("Fps").Size(60, 24).At(Anchor.BottomRight, 8, 2);
        (ui.fpsText.Align, ui.fpsText.OutlineWidth, ui.fpsText.OutlineColor) = (TextAlign.Right, 2, Color.Black);
        var all = ui.Node.Rect.Fill().Holding(ui.fpsText);
        if (!DeviceFacts.IsDevelopment)
            return all;
        ui.Node.Add<RenderTogglesDebugCommands>();
        ui.btnOpenPanel = PlainButton("FX").Width(72).At(Anchor.Right, 8);
        return all.Holding(ui.btnOpenPanel, Toggles(ui), Overlay());
    }

    private static Column Toggles(PostProcessUiDebugger ui)
    {
        ui.btnBloom = Lamp();
        ui.btnVignette = Lamp();
        ui.btnTonemapping = Lamp();
        ui.btnWhiteBalance = Lamp();
        ui.btnRenderScale = Lamp();
        ui.btnClosePanel = PlainButton("Close");
        var panel = Column(8, ui.btnBloom, ui.btnVignette, ui.btnTonemapping, ui.btnWhiteBalance, ui.btnRenderScale, ui.btnClosePanel)
            .Padded(12)
            .Width(240)
            .At(Anchor.Right, 8)
            .Named("RenderToggles")
            .On(Theme.Panel, Theme.Corners.Card)
            .With((Modal modal) => modal.CloseButton = ui.btnClosePanel)
            .Hidden();
        ui.debugPanel = panel.Node;
        return panel;

        static Button Lamp() => Button(ButtonStyle.Neutral, 52, Text("", 20, Color.Black, FontWeight.SemiBold));
    }

    private static Rectangle Overlay()
    {
        var ui = new Node("PerformanceHUD").Add<PerformanceHUD>();
        ui.showOnStart = false;
        ui.text = Text("", 22).But(static text => (text.UsesTags, text.GroupsDigits) = (true, false));
        ui.graph = new Node("Graph").Add<Polyline>().Fill();
        (ui.graph.Width, ui.graph.Color, ui.graph.CatchesTaps) = (2, Color.White.WithAlpha(0.8f), false);
        var graph = Area(Guide(16.6f), Guide(33.3f), ui.graph).Size(GraphWidth, GraphHeight).On(Color.White.WithAlpha(0.06f));
        ui.graphRoot = graph.Node;
        ui.resetButton = PlainButton("Reset Stats");
        ui.copyButton = PlainButton("Copy");
        var plate = Column(12, ui.text, Row(12, graph, ui.resetButton, ui.copyButton))
            .Padded(14)
            .At(Anchor.TopLeft, 8, 8)
            .On(Ground, Theme.Corners.Tile);
        ui.overlay = plate.Node;
        return ui.Node.Rect.Fill().Holding(plate);

        static Image Guide(float ms) =>
            Picture(GraphWidth, 2, Color.White.WithAlpha(0.25f)).At(Anchor.BottomLeft, 0, PerformanceHUD.GraphLevel(ms) * GraphHeight);
    }

    private static Button PlainButton(string text) => Button(ButtonStyle.Neutral, 52, Text(text, 20, weight: FontWeight.SemiBold));
}
