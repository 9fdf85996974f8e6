namespace Quarnby.Tests;

public class InterfaceDrawingTests
{
    /// <summary>White ones of a row of the picture, as (start, length).</summary>
    private static List<(int Start, int Length)> WhiteRuns(Picture picture, int y)
    {
        var runs = new List<(int Start, int Length)>();
        for (int x = 0, start = -1; x <= picture.Width; x++)
        {
            var light = x < picture.Width ? picture.Pixels[((y * picture.Width) + x) * 4] : 0;
            Assert.True(light is 0 or 255, $"The pixel at {x} is half-way: {light}");
            if (light == 255 && start < 0)
                start = x;
            if (light == 255 || start < 0)
                continue;
            runs.Add((start, x - start));
            start = -1;
        }
        return runs;
    }

    [Fact]
    public void Without_a_window_the_screen_has_a_usual_size_again()
    {
        using (Offscreen.Open(480, 270))
            Assert.Equal((480, 270), (Screen.Width, Screen.Height));
        Assert.Equal((1280, 720), (Screen.Width, Screen.Height));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1111, 777)]
    [InlineData(1920, 1080)]
    public void Edges_lie_between_pixels_and_the_thinnest_line_is_there_at_every_size(int width, int height)
    {
        using var window = Offscreen.Open(width, height);
        using var run = new Run();
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        var row = new Node("row", canvas.Node).Add<Row>(r => r.Spacing = 7.3f);
        row.Node.Rect.PlaceAt(Anchor.Left, 11.7f);
        (row.Node.Rect.FitsWidth, row.Node.Rect.FitsHeight) = (true, true);
        for (var i = 0; i < 30; i++)
            new Node("line", row.Node).Add<Image>().Rect.ExtraSize = new(i % 2 == 0 ? 0.5f : 20, 40);
        Run.Frames(1);

        var runs = WhiteRuns(Pictures.TakeScreen(), height / 2);

        Assert.Equal(30, runs.Count);
        Assert.All(runs.Where((_, i) => i % 2 == 0), thin => Assert.Equal(1, thin.Length));
    }

    [Fact]
    public void A_mask_cuts_text_off_and_what_fades_is_seen_through()
    {
        using var window = Offscreen.Open(1920, 1080);
        using var run = new Run();
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        var frame = new Node("window", canvas.Node).Rect;
        frame.ExtraSize = new(200, 100);
        frame.Node.Add<Mask>();
        var label = new Node("text", frame.Node).Add<Label>(l => (l.Text, l.FontSize, l.Overflows) = ("■■■■■■■■■■■■", 80, true));
        label.Rect.ExtraSize = new(200, 100);
        var faded = new Node("faded", canvas.Node).Add<Image>();
        faded.Rect.PlaceAt(Anchor.TopLeft);
        faded.Node.Add<AlphaGroup>(g => g.Alpha = 0.5f);
        Run.Frames(1);

        var picture = Pictures.TakeScreen();

        int[] lit = [.. Enumerable.Range(0, 1920).Where(x => picture.Pixels[((540 * 1920) + x) * 4] > 100)];
        Assert.InRange(lit.Min(), 860, 880);
        Assert.InRange(lit.Max(), 1040, 1059);
        Assert.InRange(picture.Pixels[((1070 * 1920) + 10) * 4], 127, 128);
    }

    [Fact]
    public void A_window_that_grows_keeps_its_content_inside_at_every_size()
    {
        using var window = Offscreen.Open(1111, 777);
        using var run = new Run();
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        var frame = new Node("frame", canvas.Node).Rect;
        frame.ExtraSize = new(901, 603);
        frame.Node.Add<Image>(i => i.Corners = 28);
        frame.Node.Add<Mask>();
        new Node("header", frame.Node).Add<Image>().Rect.Cover(new(-50, 0, -50, 500));
        frame.ScaleTo(1, 0.2f, from: 0.92f);
        for (var i = 0; i < 12; i++)
        {
            Run.Frames(1);
            var picture = Pictures.TakeScreen();
            var area = frame.ScreenArea;
            Assert.Equal(255, picture.Pixels[(((int)(area.Max.Y - 20) * 1111) + 555) * 4]);
            Assert.Equal(0, picture.Pixels[(((int)(area.Max.Y - 20) * 1111) + (int)area.Max.X + 3) * 4]);
        }
    }
}
