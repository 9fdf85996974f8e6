namespace Quarnby.Tests;

public sealed class FittingTests : IDisposable
{
    private readonly Run _run = new(withGame: true);
    private readonly Rectangle _canvas;

    public FittingTests()
    {
        // Another test may have left any size.
        Screen.Resize(1280, 720);
        _canvas = Scenes.Active.Add("Canvas").Add<Canvas>().Rect;
    }

    public void Dispose() => _run.Dispose();

    private static Rectangle Put(Rectangle parent, float width, float height) => new Node("Panel", parent.Node).Rect.Size(width, height);

    [Fact]
    public void A_panel_inside_a_shrunk_one_fits_the_screen_once_and_keeps_its_scale()
    {
        var free = _canvas.Size - new Vector2(48);
        var outer = Put(_canvas, free.X / 0.8f, 100);
        var inner = Put(outer, 100, free.Y / 0.4f);
        outer.Add<PanelWidthFitter>();
        inner.Add<PanelWidthFitter>();
        outer.Scale = new(3);
        Run.Frames(2);
        Assert.Equal(0.8f, outer.Scale.X, 0.001f);
        Assert.Equal(0.5f, inner.Scale.X, 0.001f);

        outer.SetSize(new(500, 100));
        Run.Frames(2);
        Assert.Equal(1, outer.Scale.X);
        Assert.Equal(0.4f, inner.Scale.X, 0.001f);
    }

    [Fact]
    public void A_strip_still_reaches_both_sides_and_gets_its_layout_back()
    {
        var strip = Put(_canvas, 0, 80);
        (strip.AnchorMin, strip.AnchorMax, strip.Position) = (new(0, 1), Vector2.One, new(0, -100));
        var fitter = strip.Add<PanelWidthFitter>(f =>
        {
            f.mode = PanelWidthFitter.FitMode.ReferenceWidth;
            f.referenceWidth = _canvas.Width * 2;
        });
        Run.Frames(1);
        Assert.Equal((0.5f, -50), (strip.Scale.X, strip.Position.Y));
        Assert.Equal(Screen.Width, strip.ScreenArea.Max.X - strip.ScreenArea.Min.X, 0.5f);

        fitter.IsEnabled = false;
        Assert.Equal((1, -100, new(0, 80)), (strip.Scale.X, strip.Position.Y, strip.ExtraSize));
    }

    [Theory]
    [InlineData(1080, 1920, 0.85f)]
    [InlineData(2048, 1536, 0.85f)]
    [InlineData(2400, 1080, 1)]
    public void The_shape_of_the_screen_chooses_a_scale(int width, int height, float scale)
    {
        var panel = Put(_canvas, 100, 100).Add<UIAspectScale>().Node.Rect;
        Screen.Resize(width, height);
        Assert.Equal(scale, panel.Scale.X);
    }

    [Fact]
    public void A_button_without_a_ground_gets_one_catcher()
    {
        var button = Put(_canvas, 100, 100).Add<Button>();
        Assert.NotNull(Interface.WhyNotTappable(button.Node.Rect));
        Assert.True(UiRaycastUtil.EnsureButtonRaycastable(button));
        Assert.False(UiRaycastUtil.EnsureButtonRaycastable(button));
        Run.Frames(1);
        Assert.Null(Interface.WhyNotTappable(button.Node.Rect));
        Assert.False(UiRaycastUtil.EnsureButtonRaycastable(Put(_canvas, 9, 9).Add<Image>(static image => image.Color = Color.Clear)));
    }
}
