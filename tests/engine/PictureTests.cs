using Quarnby.Content;

namespace Quarnby.Tests;

public class PictureTests
{
    private const int Size = 128;

    private static readonly PersonLook Worker = new("worker");

    private static (byte R, byte G, byte B) At(Picture picture, int x, int y)
    {
        var at = ((y * picture.Width) + x) * 4;
        return (picture.Pixels[at], picture.Pixels[at + 1], picture.Pixels[at + 2]);
    }

    [Fact]
    public void Without_a_window_an_icon_stands_in()
    {
        using var run = new Run(withGame: true);
        Assert.Same(Icons.Get("person"), Pictures.Of(FigureKinds.Human, Worker, Photo.Portrait));
    }

    [Fact]
    public void A_figure_is_framed_and_posed_as_asked_and_its_picture_is_kept()
    {
        using var window = Offscreen.Open(Size, Size);
        using var run = new Run(withGame: true);
        var (whole, half, head) = (Covered(Framing.Whole), Covered(Framing.Half), Covered(Framing.Head));
        Assert.True(whole > 0.1 && half > whole * 1.2 && head > half, $"{whole} {half} {head}");
        Assert.NotEqual(whole, Covered(Framing.Whole, "Run"));
        Assert.Same(Pictures.Of(FigureKinds.Human, Worker, Photo.Portrait), Pictures.Of(FigureKinds.Human, new("worker"), Photo.Portrait));

        static double Covered(Framing framing, string? clip = null) =>
            Pictures
                .Take(FigureKinds.Human.MakePosed(Worker, clip), new(64, 64) { Framing = framing })
                .Pixels.Chunk(4)
                .Average(p => p[3] / 255.0);
    }

    [Fact]
    public void Things_that_come_into_sight_together_get_their_pictures_one_a_frame()
    {
        using var window = Offscreen.Open(Size, Size);
        using var run = new Run(withGame: true);
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        foreach (var (left, size) in (ReadOnlySpan<(float, int)>)[(0, 64), (0.5f, 48)])
        {
            var person = Pictures.Of(FigureKinds.Human, Worker, new(size, size) { Framing = Framing.Head });
            var rect = new Node("person", canvas.Node).Add<Image>(i => i.Sprite = person).Rect;
            rect.Cover();
            (rect.AnchorMin, rect.AnchorMax) = (new(left, 0), new(left + 0.5f, 1));
        }
        Assert.Equal((1, 2), (SeenInNextFrame(), SeenInNextFrame()));

        static int SeenInNextFrame()
        {
            Run.Frames(1);
            var frame = Pictures.TakeFrame();
            return new[] { 32, 96 }.Count(x => At(frame, x, 64) != At(frame, 64, 0));
        }
    }

    [Fact]
    public void Large_pictures_keep_their_own_textures_upright_at_every_zoom()
    {
        using var window = Offscreen.Open(Size, Size);
        using var run = new Run();
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        var board = new Node("board", canvas.Node);
        board.Rect.Cover();
        Sprite[] shown =
        [
            Show(0, (x, y) => y < 512 ? [255, 0, 0, 255] : [0, 255, 0, 255]),
            Show(0.5f, (x, y) => [0, 0, (byte)(x % 2 * 255), 255]),
        ];
        foreach (var zoom in (float[])[1, 1.7f])
        {
            board.Rect.Zoom(zoom);
            Run.Frames(1);
            var seen = Pictures.TakeScreen();
            Assert.Equal(((255, 0, 0), (0, 255, 0)), (At(seen, 20, 10), At(seen, 20, 118)));
            // Stripes finer than the screen's pixels blend instead of flickering.
            Assert.InRange(At(seen, 100, 64).B, 120, 135);
        }
        Array.ForEach(shown, static sprite => sprite.Destroy());

        Sprite Show(float left, Func<int, int, byte[]> pixel)
        {
            const int width = 512;
            var sprite = Sprite.FromPixels(
                "large",
                width,
                width * 2,
                [.. Enumerable.Range(0, width * width * 2).SelectMany(i => pixel(i % width, i / width))]
            );
            sprite.HasOwnTexture = true;
            var rect = new Node("picture", board).Add<Image>(i => i.Sprite = sprite).Rect;
            rect.Cover();
            (rect.AnchorMin, rect.AnchorMax) = (new(left, 0), new(left + 0.5f, 1));
            return sprite;
        }
    }

    [Fact]
    public void A_large_picture_fills_its_mask_and_keeps_its_place_behind_it()
    {
        using var window = Offscreen.Open(Size, Size);
        using var run = new Run();
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        byte[] ramps = [.. Enumerable.Range(0, 256 * 256).SelectMany(static i => new byte[] { (byte)i, (byte)(i / 256), 255, 255 })];
        var sprite = Sprite.FromPixels("ramps", 256, 256, ramps);
        sprite.HasOwnTexture = true;
        var hole = new Node("hole", canvas.Node);
        hole.Rect.Cover();
        (hole.Rect.AnchorMin, hole.Rect.AnchorMax) = (new(0.25f), new(0.75f));
        var picture = new Node("picture", hole).Add<Image>(i => i.Sprite = sprite).Rect;
        picture.Cover();
        (picture.AnchorMin, picture.AnchorMax) = (new(-0.5f, -0.25f), new(2, 1.5f));
        Run.Frames(1);
        var whole = Pictures.TakeScreen();

        hole.Add<Mask>();
        Run.Frames(1);
        var masked = Pictures.TakeScreen();

        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(32, 32), (95, 32), (64, 64), (32, 95), (95, 95)])
        {
            var (before, after) = (At(whole, x, y), At(masked, x, y));
            Assert.InRange(Math.Abs(before.R - after.R) + Math.Abs(before.G - after.G) + Math.Abs(before.B - after.B), 0, 2);
        }
        Assert.NotEqual(At(whole, 31, 64), At(masked, 31, 64));
        sprite.Destroy();
    }

    [Fact]
    public void Zoomed_letters_are_stretched_and_turn_sharp_when_the_zoom_rests()
    {
        using var window = Offscreen.Open(Size, Size);
        using var run = new Run();
        var canvas = run.Scene.Add("canvas").Add<Canvas>();
        var label = new Node("label", canvas.Node).Add<Label>(l => (l.Text, l.FontSize) = ("Oil", 60));
        label.Rect.Zoom(4);
        Run.Frames(1);
        var stretched = BlurredPixels();
        Run.Frames(15);
        Assert.InRange(BlurredPixels(), 1, stretched / 2);

        static int BlurredPixels() => Pictures.TakeScreen().Pixels.Chunk(4).Count(p => p[0] is > 10 and < 200);
    }

    [Fact]
    public void Fog_bloom_and_blocky_upscaling_have_switches_of_their_own()
    {
        using var window = Offscreen.Open(Size, Size);
        using var run = new Run(withGame: true);
        var camera = run.Scene.Add("camera").Add<Camera>();
        var lamp = run.Scene.Add("lamp").Add<ModelRenderer>(r => r.Model = CanisterModel.Model);
        lamp.OwnValues.Set("_EmissionColor", new Vector4(4));
        lamp.Node.Position = new(0, -0.2f, 2);
        var usual = Seen();
        GraphicsSettings.Bloom = false;
        var unlit = Seen();
        Assert.True(unlit.Pixels.Sum(b => b) < usual.Pixels.Sum(b => b));

        GraphicsSettings.LinearFog = new(5, 40, new(1, 0, 0));
        Assert.Equal(((255, 0, 0), At(unlit, 64, 64)), (At(Seen(), 5, 120), At(Seen(), 64, 64)));
        GraphicsSettings.Fog = false;
        Assert.Equal(At(unlit, 5, 120), At(Seen(), 5, 120));

        foreach (var isProcessed in (bool[])[true, false])
        {
            (GraphicsSettings.BlockyUpscaling, GraphicsSettings.PostProcessing) = (true, isProcessed);
            Assert.InRange(At(Seen(), 64, 64).R, 150, 255);
        }

        Picture Seen() => Pictures.Take(camera, Size, Size);
    }
}
