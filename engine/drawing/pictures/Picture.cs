/*
 * Holds the pixels of a finished picture and turns them into other sizes or image files. Scaled
 * keeps the row order, while Encode flips it, as image files begin with the top row.
 */
using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>Red, green, blue and alpha, a byte each; the lowest row comes first.</summary>
public sealed record Picture(int Width, int Height, byte[] Pixels)
{
    /// <summary>At another size, and opaque.</summary>
    public Picture Scaled(int width, int height)
    {
        using var whole = new SKBitmap(InfoOf(Width, Height, SKAlphaType.Opaque));
        var pixels = whole.GetPixelSpan();
        Pixels.CopyTo(pixels);
        // Every fourth byte is alpha. It is filled before resizing because the bitmap is declared
        // opaque.
        for (var alpha = 3; alpha < pixels.Length; alpha += 4)
            pixels[alpha] = byte.MaxValue;
        using var scaled = whole.Resize(
            InfoOf(width, height, SKAlphaType.Opaque),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        return new(width, height, scaled.Bytes);
    }

    internal byte[] ToPng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <param name="quality">1 to 100.</param>
    public byte[] ToJpeg(int quality) => Encode(SKEncodedImageFormat.Jpeg, quality);

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        // Unpremultiplied, so colours are taken as they are, not as already multiplied by alpha.
        using var bitmap = new SKBitmap(InfoOf(Width, Height, SKAlphaType.Unpremul));
        var rows = bitmap.GetPixelSpan();
        var row = Width * 4;
        // With three rows, the file's row 0 comes from row 2 here, and row 2 from row 0.
        for (var y = 0; y < Height; y++)
            Pixels.AsSpan((Height - 1 - y) * row, row).CopyTo(rows[(y * row)..]);
        using var data = bitmap.Encode(format, quality);
        return data.ToArray();
    }

    private static SKImageInfo InfoOf(int width, int height, SKAlphaType alpha) => new(width, height, SKColorType.Rgba8888, alpha);
}
