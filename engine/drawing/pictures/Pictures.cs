using SDL;

namespace Quarnby.Engine;

/// <summary>Takes pictures. Needs an open <see cref="GameWindow"/>, with or without a display.</summary>
public static partial class Pictures
{
    /// <summary>The width from which on a picture would hold up the frame, if it were drawn as finely as the small ones.</summary>
    private const int Large = 400;

    private static ModelPass? s_models;

    /// <summary>Only the thread that has a window open can.</summary>
    public static unsafe bool CanTake => Gpu.IsReady && SDL3.SDL_GL_GetCurrentContext() is not null;

    /// <summary>What the main camera sees, as a PNG file of any size.</summary>
    public static void Save(string path, int width, int height) =>
        Save(path, Take(Camera.Main ?? throw new InvalidOperationException("No camera is there to take a picture."), width, height));

    public static Picture Take(Camera camera, int width, int height)
    {
        using var target = new GpuTarget(new GpuTexture(TextureKind.Color, width, height));
        Renderer.DrawInto(camera, target);
        return new(width, height, target.Read());
    }

    /// <summary>What the player sees, interface included, at the size of the screen (<see cref="Screen.Resize"/>).</summary>
    public static Picture TakeScreen() => TakeScreen(wholly: true);

    /// <summary>The same as one of the running game's frames, which builds on those before it: for what fades or lags behind.</summary>
    public static Picture TakeFrame() => TakeScreen(wholly: false);

    private static Picture TakeScreen(bool wholly)
    {
        using var target = new GpuTarget(new GpuTexture(TextureKind.Color, Screen.Width, Screen.Height));
        Renderer.DrawScreen(target, wholly);
        return new(Screen.Width, Screen.Height, target.Read());
    }

    /// <summary>A model alone, drawn anew at each call; the interface asks <see cref="Of(Model, Photo)"/>.</summary>
    public static Picture Take(Model model, Photo photo) => Take([new(model.Levels[0], Matrix4x4.Identity, photo.Paint)], photo);

    /// <summary>A template, or a thing in a scene, with all that is switched on below it and nothing around it.</summary>
    public static Picture Take(Node thing, Photo photo) => Take(StudioPart.AllOf(thing, photo.Paint), photo, FloorOf(thing, photo.Framing));

    private static float FloorOf(Node figure, Framing framing)
    {
        const float shoulders = 0.1f;
        var bone = framing switch
        {
            Framing.Head => figure.FindDeep("Neck"),
            Framing.Half => figure.FindDeep("Hips"),
            _ => null,
        };
        if (bone is null)
            return float.MinValue;
        return (figure.ToLocal(bone.Position).Y - (framing == Framing.Head ? shoulders : 0)) * figure.LocalScale.Y;
    }

    private static Picture Take(List<StudioPart> parts, Photo photo, float floor = float.MinValue)
    {
        var (width, height) = (photo.Width, photo.Height);
        // Pixels of the drawn model for each side of a pixel in its picture, for smooth edges.
        var fineness = width < Large ? 3 : 2;
        var (fineWidth, fineHeight) = (width * fineness, height * fineness);
        using var target = new GpuTarget(
            new GpuTexture(TextureKind.Color, fineWidth, fineHeight),
            new GpuTexture(TextureKind.Depth, fineWidth, fineHeight, smooth: false)
        );
        s_models ??= new();
        s_models.Draw(parts, target, photo, floor);
        return new(width, height, Shrink(target.Read(), width, height, fineness));
    }

    public static void Save(string path, Picture picture) => File.WriteAllBytes(path, picture.ToPng());

    /// <summary>Mixes the fine pixels by how much they cover, so that no dark rim appears.</summary>
    private static byte[] Shrink(byte[] fine, int width, int height, int fineness)
    {
        var pixels = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                int red = 0,
                    green = 0,
                    blue = 0,
                    cover = 0;
                for (var i = 0; i < fineness * fineness; i++)
                {
                    var from = ((((y * fineness) + (i / fineness)) * width * fineness) + (x * fineness) + (i % fineness)) * 4;
                    if (fine[from + 3] == 0)
                        continue;
                    (red, green, blue, cover) = (red + fine[from], green + fine[from + 1], blue + fine[from + 2], cover + 1);
                }
                if (cover == 0)
                    continue;
                var to = ((y * width) + x) * 4;
                (pixels[to], pixels[to + 1], pixels[to + 2], pixels[to + 3]) = (
                    (byte)(red / cover),
                    (byte)(green / cover),
                    (byte)(blue / cover),
                    (byte)(cover * 255 / (fineness * fineness))
                );
            }
        }
        return pixels;
    }
}
