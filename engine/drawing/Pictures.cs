using SkiaSharp;

namespace Quarnby.Engine;

/// <summary>Takes pictures of the world. Needs an open <see cref="GameWindow"/>, with or without a display.</summary>
public static class Pictures
{
    /// <summary>What the main camera sees, as a PNG file of any size.</summary>
    public static void Save(string path, int width, int height)
    {
        var camera = Camera.Main ?? throw new InvalidOperationException("No camera is there to take a picture.");
        using var target = new GpuTarget(new GpuTexture(TextureKind.Color, width, height));
        Renderer.DrawInto(camera, target, wholly: true);
        Write(path, target.Read(), width, height);
    }

    /// <summary>Pixels of four bytes, lowest row first.</summary>
    internal static void Write(string path, byte[] pixels, int width, int height)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var rows = bitmap.GetPixelSpan();
        var row = width * 4;
        for (var y = 0; y < height; y++) pixels.AsSpan((height - 1 - y) * row, row).CopyTo(rows[(y * row)..]);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }
}
