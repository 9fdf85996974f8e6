namespace Quarnby.Engine;

/// <summary>
/// Shows a <see cref="Drawing"/> in the image of its node, which may be moved and zoomed freely. Whenever a zoomed one comes to rest,
/// what is on the screen is rendered anew, pixel for pixel. All rendering happens off the main thread.
/// </summary>
public sealed class DrawingView : Component
{
    private const double RestSeconds = 0.12;
    private const int LongestSide = 4096;

    private Image _whole = null!,
        _detail = null!;
    private Area _seenAt,
        _detailFor;
    private double _restsSince;
    private int _wholeWidth;
    private Task<Sprite>? _rendering;
    private Action<Sprite>? _show;

    /// <summary>Asked off the main thread, and never in a game that draws nothing.</summary>
    public Lazy<Drawing>? Source { get; set; }

    /// <summary>What of it the image shows; all without it.</summary>
    public Area? Part { get; set; }

    /// <summary>Off for a picture that is only moved: the one of the whole stays sharp then.</summary>
    public bool IsZoomed { get; set; }

    protected internal override void Created()
    {
        _whole = Get<Image>()!;
        _detail = new Node("Detail", Node) { SiblingIndex = 0 }.Add<Image>();
        (_detail.CatchesTaps, _detail.IsEnabled) = (false, false);
    }

    protected internal override void LateFrame()
    {
        if (!GraphicsSettings.CanDraw || Source is not { } source)
            return;
        var area = Node.Rect.ScreenArea;
        if (area != _seenAt)
            (_seenAt, _restsSince) = (area, Time.RealNow);
        if (_rendering is null)
            RenderWhatIsDue(source);
        if (_rendering is { } rendering && (rendering.IsCompleted || GameLoop.IsSteppedByHand))
        {
            _rendering = null;
            _show!(rendering.Result);
        }
        _whole.IsEnabled = _detailFor != _seenAt || _rendering is not null;
    }

    protected internal override void Destroyed()
    {
        _whole.Sprite?.Destroy();
        _detail.Sprite?.Destroy();
    }

    private void RenderWhatIsDue(Lazy<Drawing> source)
    {
        var size = Node.Rect.Size * Interface.PixelsPerUnit;
        if (Maths.Round(size.X) != _wholeWidth)
            RenderWhole(source, size);
        else if (IsZoomed && _detailFor != _seenAt && Time.RealNow - _restsSince >= RestSeconds)
            RenderDetail(source);
    }

    private void RenderWhole(Lazy<Drawing> source, Vector2 pixels)
    {
        _wholeWidth = Maths.Round(pixels.X);
        Render(source, new(0, 0, 1, 1), pixels, sprite => Replace(_whole, sprite));
    }

    private void RenderDetail(Lazy<Drawing> source)
    {
        var seen = _seenAt.Within(new(0, 0, Screen.Width, Screen.Height));
        seen = Area.Between(Vector2.Round(seen.Min), Vector2.Round(seen.Max));
        var shares = Area.Between((seen.Min - _seenAt.Min) / _seenAt.Size, (seen.Max - _seenAt.Min) / _seenAt.Size);
        _detailFor = _seenAt;
        Render(source, shares, seen.Size, Show);

        void Show(Sprite sprite)
        {
            Replace(_detail, sprite);
            _detail.Rect.AnchorMin = shares.Min;
            _detail.Rect.AnchorMax = shares.Max;
            _detail.Rect.ExtraSize = Vector2.Zero;
            _detail.IsEnabled = true;
        }
    }

    private void Render(Lazy<Drawing> source, Area shares, Vector2 pixels, Action<Sprite> show)
    {
        pixels = Vector2.Max(Vector2.One, pixels * Math.Min(1, LongestSide / Math.Max(pixels.X, pixels.Y)));
        _show = show;
        _rendering = Task.Run(() =>
        {
            var all = Part ?? source.Value.Area;
            var part = Area.Between(all.Min + (shares.Min * all.Size), all.Min + (shares.Max * all.Size));
            return source.Value.Render(part, Maths.Round(pixels.X), Maths.Round(pixels.Y));
        });
    }

    private static void Replace(Image image, Sprite sprite)
    {
        image.Sprite?.Destroy();
        (image.Sprite, image.Color) = (sprite, Color.White);
    }
}
