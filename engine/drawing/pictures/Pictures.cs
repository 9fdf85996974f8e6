using SDL;

namespace Quarnby.Engine;

/// <summary>Takes pictures. Needs an open <see cref="GameWindow"/>, with or without a display.</summary>
public static partial class Pictures
{
    private static ModelPass? s_models;

    /// <summary>Only the thread that has a window open can.</summary>
    public static unsafe bool CanTake => Gpu.IsReady && SDL3.SDL_GL_GetCurrentContext() is not null;

    /// <summary>Has the driver compile its shaders.</summary>
    internal static void Prepare() => s_models ??= new();

    /// <summary>What the main camera sees, as a PNG file of any size.</summary>
    public static void Save(string path, int width, int height) =>
        Save(path, Take(Camera.Main ?? throw new InvalidOperationException("No camera is there to take a picture."), width, height));

    public static Picture Take(Camera camera, int width, int height)
    {
        using var target = new GpuTarget(new GpuTexture(TextureKind.Color, width, height));
        Renderer.DrawInto(camera, target);
        return target.Read().Take();
    }

    /// <summary>What the player sees, interface included, at the size of the screen (<see cref="Screen.Resize"/>).</summary>
    public static Picture TakeScreen() => TakeScreen(wholly: true);

    /// <summary>The same as one of the running game's frames, which builds on those before it: for what fades or lags behind.</summary>
    public static Picture TakeFrame() => TakeScreen(wholly: false);

    private static Picture TakeScreen(bool wholly)
    {
        using var target = new GpuTarget(new GpuTexture(TextureKind.Color, Screen.Width, Screen.Height));
        Renderer.DrawScreen(target, wholly);
        return target.Read().Take();
    }

    /// <summary>A model alone, drawn anew at each call; the interface asks <see cref="Of(Model, Photo)"/>.</summary>
    public static Picture Take(Model model, Photo photo) => Begin(model, photo).Take();

    /// <summary>A template, or a thing in a scene, with all that is switched on below it and nothing around it.</summary>
    public static Picture Take(Node thing, Photo photo) => Begin(thing, photo).Take();

    private static PixelRead Begin(Model model, Photo photo) => Begin([new(model.Levels[0], Matrix4x4.Identity, photo.Paint)], photo);

    private static PixelRead Begin(Node thing, Photo photo) =>
        Begin(StudioPart.AllOf(thing, photo.Paint), photo, FloorOf(thing, photo.Framing));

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

    private static PixelRead Begin(List<StudioPart> parts, Photo photo, float floor = float.MinValue)
    {
        using var target = new GpuTarget(new GpuTexture(TextureKind.Color, photo.Width, photo.Height));
        Prepare();
        s_models!.Draw(parts, target, photo, floor);
        return target.Read();
    }

    public static void Save(string path, Picture picture) => File.WriteAllBytes(path, picture.ToPng());
}
