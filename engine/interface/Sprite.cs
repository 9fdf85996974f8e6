using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>A picture for the interface. It is drawn anew for every size that it is shown at, and so stays sharp.</summary>
public sealed class Sprite : IAlive
{
    private readonly Action<SKCanvas> _draw;
    private Func<PixelRead>? _begin;
    private PixelRead? _begun;
    private SKImage? _taken;
    private GpuTexture? _texture;

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }
    internal float PixelsPerUnit { get; init; } = 100;

    /// <summary>Edges that keep their size when an image draws the sprite in nine pieces, in pixels of the sprite.</summary>
    internal Insets Border { get; init; }

    /// <summary>
    /// For a large picture that is zoomed or moved, such as a map: it is sent to the graphics device once, at its own size,
    /// and not for every size that it is shown at. Set it before it is shown; not for one with a <see cref="Border"/>.
    /// </summary>
    public bool HasOwnTexture { get; set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Only its shape counts; the image's colour fills it.</summary>
    internal bool IsOneColor { get; private init; }

    /// <summary>False while drawing it would have to wait for its picture.</summary>
    internal bool IsTaken => _begin is null || _begun is { HasArrived: true };

    private Sprite(string name, int width, int height, Action<SKCanvas> draw)
    {
        Name = name;
        Width = width;
        Height = height;
        _draw = draw;
    }

    /// <summary>From red, green, blue and alpha bytes, the lowest row first.</summary>
    public static Sprite FromPixels(string name, int width, int height, ReadOnlySpan<byte> pixels) =>
        Of(name, ImageOf(width, height, pixels));

    public static Sprite FromPicture(string name, Picture picture) => FromPixels(name, picture.Width, picture.Height, picture.Pixels);

    /// <summary>The picture is taken when the sprite is first drawn, or begun before.</summary>
    internal static Sprite TakenLate(string name, int width, int height, Func<PixelRead> begin)
    {
        Sprite? sprite = null;
        return sprite = new(name, width, height, canvas => Draw(canvas, sprite!.Take())) { _begin = begin };
    }

    /// <summary>From a PNG or JPEG file's content; null when it is none.</summary>
    public static Sprite? FromFile(string name, byte[] content) => SKImage.FromEncodedData(content) is { } image ? Of(name, image) : null;

    internal static Sprite Of(string name, SKImage image) => new(name, image.Width, image.Height, canvas => Draw(canvas, image));

    private static SKImage ImageOf(int width, int height, ReadOnlySpan<byte> pixels)
    {
        var turned = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            pixels.Slice(y * width * 4, width * 4).CopyTo(turned.AsSpan((height - 1 - y) * width * 4));
        using var data = SKData.CreateCopy(turned);
        return SKImage.FromPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), data);
    }

    private static void Draw(SKCanvas canvas, SKImage image) =>
        canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    /// <summary>From shapes, each in SVG's path language. Without colours the image's colour fills them.</summary>
    public static Sprite FromShapes(string name, int width, int height, IReadOnlyList<(string Path, Color? Color)> shapes)
    {
        var parts = shapes
            .Select(static s => (Path: SKPath.ParseSvgPathData(s.Path) ?? new SKPath(), Color: ToSkia(s.Color ?? Color.White)))
            .ToArray();
        return new(
            name,
            width,
            height,
            canvas =>
            {
                using var paint = new SKPaint { IsAntialias = true };
                foreach (var (path, color) in parts)
                {
                    paint.Color = color;
                    canvas.DrawPath(path, paint);
                }
            }
        )
        {
            IsOneColor = shapes.All(static s => s.Color is null),
        };
    }

    /// <summary>A badge: this sign in the middle of a coloured disc with a white rim.</summary>
    public Sprite OnDisc(Color ground)
    {
        const float rim = 0.07f,
            sign = 0.6f;
        var middle = Width / 2f;
        return new(
            $"{Name} on a disc",
            Width,
            Width,
            canvas =>
            {
                using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
                canvas.DrawCircle(middle, middle, middle, paint);
                paint.Color = ToSkia(ground);
                canvas.DrawCircle(middle, middle, middle - (rim * Width), paint);
                canvas.Scale(sign, sign, middle, middle);
                _draw(canvas);
            }
        );
    }

    /// <summary>This picture with another one on it. The other's middle, from the upper left, and its size are shares of this one's.</summary>
    public Sprite Bearing(Sprite other, Vector2 middle, float size) =>
        new(
            Name,
            Width,
            Height,
            canvas =>
            {
                using (new SKAutoCanvasRestore(canvas))
                    _draw(canvas);
                canvas.Translate(Width * (middle.X - (size / 2)), Height * (middle.Y - (size / 2)));
                other.Draw(canvas, Width * size, Height * size);
            }
        );

    internal static SKColor ToSkia(Color c) => new((byte)c.Packed, (byte)(c.Packed >> 8), (byte)(c.Packed >> 16), (byte)(c.Packed >> 24));

    /// <summary>For pictures made at run time: frees it, and references count as none.</summary>
    public void Destroy()
    {
        IsDestroyed = true;
        if (Pictures.CanTake)
            _texture?.Dispose();
        _texture = null;
    }

    /// <summary>Has the graphics device draw its picture. False when that was done before.</summary>
    internal bool Begin()
    {
        if (_begun is not null || _begin is null)
            return false;
        _begun = _begin();
        return true;
    }

    /// <summary>The graphics device then needn't keep it any longer.</summary>
    internal bool TakeIfReady()
    {
        if (IsTaken)
            Take();
        return _taken is not null;
    }

    private SKImage Take()
    {
        if (_taken is not null)
            return _taken;
        Begin();
        _taken = ImageOf(Width, Height, _begun!.Take().Pixels);
        _begun = null;
        _begin = null;
        return _taken;
    }

    /// <summary>Its uppermost row is the first one: to turn a large picture would hold up the frame.</summary>
    internal GpuTexture OwnTexture => _texture ??= MakeTexture();

    private GpuTexture MakeTexture()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(bitmap))
            _draw(canvas);
        var texture = new GpuTexture(TextureKind.Color, Width, Height, levels: int.Log2(Math.Max(Width, Height)) + 1);
        texture.Write<byte>(bitmap.GetPixelSpan());
        texture.MakeLevels();
        return texture;
    }

    internal void Draw(SKCanvas canvas, float width, float height)
    {
        canvas.Scale(width / Width, height / Height);
        _draw(canvas);
    }

    public override string ToString() => Name;
}
