using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>
/// A large picture of shapes and lines, such as a map, in units of its own with y up. Once it is put together, any thread
/// may render any part of it at any size. A <see cref="DrawingView"/> shows it.
/// </summary>
public sealed class Drawing(Area area)
{
    private readonly List<(Area Bounds, Action<SKCanvas, SKPaint> Draw)> _parts = [];

    public Area Area { get; } = area;

    public void Fill(ReadOnlySpan<Vector2> outline, Color color) => Add(PathOf(outline, isClosed: true), color, 0);

    public void Disc(Vector2 centre, float radius, Color color) =>
        Add(
            Area.Between(centre - new Vector2(radius), centre + new Vector2(radius)),
            color,
            0,
            (canvas, paint) => canvas.DrawCircle(centre.X, centre.Y, radius, paint)
        );

    /// <summary>With round ends and bends.</summary>
    public void Line(ReadOnlySpan<Vector2> points, float width, Color color, bool isClosed = false) =>
        Add(PathOf(points, isClosed), color, width);

    /// <summary>Short lines as one, so that they don't darken where they meet.</summary>
    public void Strokes(IEnumerable<(Vector2 From, Vector2 To)> strokes, float width, Color color)
    {
        using var path = new SKPathBuilder();
        foreach (var (from, to) in strokes)
        {
            path.MoveTo(from.X, from.Y);
            path.LineTo(to.X, to.Y);
        }
        Add(path.Detach(), color, width);
    }

    /// <summary>Stretches soft colours over the whole drawing, or over what of it lies inside an outline.</summary>
    public void Wash(Picture picture, ReadOnlySpan<Vector2> within = default)
    {
        var image = SKImage.FromPixelCopy(new(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Opaque), picture.Pixels);
        var clip = within.IsEmpty ? null : PathOf(within, isClosed: true);
        Add(Area, Color.White, 0, Draw);

        void Draw(SKCanvas canvas, SKPaint paint)
        {
            using var restore = new SKAutoCanvasRestore(canvas);
            if (clip is not null)
                canvas.ClipPath(clip, antialias: true);
            canvas.DrawImage(image, SKRect.Create(Area.X, Area.Y, Area.Width, Area.Height), new SKSamplingOptions(SKFilterMode.Linear));
        }
    }

    internal Sprite Render(Area part, int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true };
        (paint.StrokeCap, paint.StrokeJoin) = (SKStrokeCap.Round, SKStrokeJoin.Round);
        var canvas = surface.Canvas;
        canvas.Scale(width / part.Width, -height / part.Height);
        canvas.Translate(-part.X, -part.Max.Y);
        foreach (var (bounds, draw) in _parts)
            if (bounds.Overlaps(part))
                draw(canvas, paint);
        var sprite = Sprite.Of("Drawing", surface.Snapshot());
        sprite.HasOwnTexture = true;
        return sprite;
    }

    private void Add(SKPath path, Color color, float width)
    {
        var box = path.Bounds;
        var bounds = Area.Between(new(box.Left - width, box.Top - width), new(box.Right + width, box.Bottom + width));
        Add(bounds, color, width, (canvas, paint) => canvas.DrawPath(path, paint));
    }

    /// <param name="width">0 fills.</param>
    private void Add(Area bounds, Color color, float width, Action<SKCanvas, SKPaint> draw)
    {
        _parts.Add((bounds, DrawInColor));

        void DrawInColor(SKCanvas canvas, SKPaint paint)
        {
            paint.Color = Sprite.ToSkia(color);
            paint.IsStroke = width > 0;
            paint.StrokeWidth = width;
            draw(canvas, paint);
        }
    }

    private static SKPath PathOf(ReadOnlySpan<Vector2> points, bool isClosed)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(Array.ConvertAll(points.ToArray(), static point => new SKPoint(point.X, point.Y)), isClosed);
        return path.Detach();
    }
}
