using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>Glyphs and pictures at the very size that they are shown at, drawn once when they are first needed.</summary>
internal static class Atlas
{
    private readonly record struct GlyphKey(int Face, ushort Glyph, int Size, byte Shift, short Blur, short Outline);

    private readonly record struct PictureKey(Sprite Sprite, int Width, int Height);

    /// <summary>A glyph may begin at a quarter of a pixel.</summary>
    private const int Shifts = 4;

    /// <summary>Sizes, blurs and outlines count in parts of a pixel.</summary>
    private const int Parts = 8;

    private static readonly AtlasTexture Masks = new(TextureKind.Mask, 2048),
        Colors = new(TextureKind.Color, 2048);
    private static readonly Dictionary<GlyphKey, AtlasSpot> Glyphs = [];
    private static readonly Dictionary<PictureKey, AtlasSpot> Pictures = [];

    /// <summary>Another number after everything was thrown out: what was painted before points to nothing.</summary>
    public static int Generation { get; private set; }

    public static void Bind()
    {
        Masks.Bind(0);
        Colors.Bind(1);
    }

    /// <summary>The fraction of x chooses one of four positions; draw the result at the whole pixel below it.</summary>
    public static AtlasSpot Glyph(FontFace face, ushort glyph, float size, float x, float blur = 0, float outline = 0)
    {
        var shift = (byte)((x - MathF.Floor(x)) * Shifts);
        var key = new GlyphKey(face.Number, glyph, (int)MathF.Round(size * Parts), shift, (short)(blur * Parts), (short)(outline * Parts));
        if (Glyphs.TryGetValue(key, out var spot))
            return spot;
        return Glyphs[key] = DrawGlyph(
            face,
            glyph,
            (float)key.Size / Parts,
            (float)shift / Shifts,
            (float)key.Blur / Parts,
            (float)key.Outline / Parts
        );
    }

    public static AtlasSpot Picture(Sprite sprite, float width, float height)
    {
        var key = new PictureKey(sprite, Math.Clamp((int)MathF.Round(width), 1, 2048), Math.Clamp((int)MathF.Round(height), 1, 2048));
        if (Pictures.TryGetValue(key, out var spot))
            return spot;
        return Pictures[key] = DrawPicture(sprite, key.Width, key.Height);
    }

    private static AtlasSpot DrawGlyph(FontFace face, ushort glyph, float size, float shift, float blur, float outline)
    {
        using var font = new SKFont(face.Typeface, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Embolden = face.Thickens,
        };
        using var path = font.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty)
            return default;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = outline * 2;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        using var filter = blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2) : null;
        paint.MaskFilter = filter;
        var bounds = path.TightBounds;
        var room = 1 + outline + (blur * 1.5f);
        int left = (int)MathF.Floor(bounds.Left + shift - room),
            top = (int)MathF.Floor(bounds.Top - room);
        int width = (int)MathF.Ceiling(bounds.Right + shift + room) - left,
            height = (int)MathF.Ceiling(bounds.Bottom + room) - top;
        return Draw(
            AtlasPage.Masks,
            width,
            height,
            new(left, -(top + height)),
            canvas =>
            {
                canvas.Translate(shift - left, -top);
                canvas.DrawPath(path, paint);
            }
        );
    }

    private static AtlasSpot DrawPicture(Sprite sprite, int width, int height) =>
        Draw(sprite.IsOneColor ? AtlasPage.Masks : AtlasPage.Colors, width, height, default, canvas => sprite.Draw(canvas, width, height));

    private static AtlasSpot Draw(AtlasPage page, int width, int height, Vector2 offset, Action<SKCanvas> draw)
    {
        var isMask = page == AtlasPage.Masks;
        using var bitmap = new SKBitmap(
            new SKImageInfo(width, height, isMask ? SKColorType.Alpha8 : SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        bitmap.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(bitmap))
            draw(canvas);
        var row = width * (isMask ? 1 : 4);
        var source = bitmap.GetPixelSpan();
        var turned = new byte[row * height];
        for (var y = 0; y < height; y++)
            source.Slice((height - 1 - y) * bitmap.RowBytes, row).CopyTo(turned.AsSpan(y * row));
        var texture = isMask ? Masks : Colors;
        if (!texture.TryAdd(width, height, turned, out var uv))
        {
            Renew(texture, page);
            // A picture too large for an empty texture stays invisible rather than throwing out the others again and again.
            if (!texture.TryAdd(width, height, turned, out uv))
                return default;
        }
        return new(page, uv, new(width, height), offset);
    }

    private static void Renew(AtlasTexture texture, AtlasPage page)
    {
        texture.Renew();
        Generation++;
        if (page == AtlasPage.Masks)
            Glyphs.Clear();
        foreach (var (key, spot) in Pictures)
            if (spot.Page == page)
                Pictures.Remove(key);
    }
}
