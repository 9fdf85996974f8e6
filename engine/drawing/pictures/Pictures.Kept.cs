namespace Quarnby.Engine;

// Pictures of goods, vehicles and people for the interface. Each takes some milliseconds at its first use and is then kept,
// so ask when it is shown, not when its panel is built. Without a window the answer is the photo's icon.
public static partial class Pictures
{
    private static readonly Dictionary<(object Subject, Photo Photo), Sprite> Kept = [];

    private static long s_renderedInFrame = -1;

    /// <summary>Whoever has many to show asks for the next one in the next frame.</summary>
    public static bool HasRenderedThisFrame => s_renderedInFrame == Time.FrameNumber;

    public static Sprite Of(Model model, Photo photo) => Keep(model, model.Name, photo, () => Take(model, photo));

    public static Sprite Of(Node template, Photo photo) => Keep(template, template.Name, photo, () => Take(template, photo));

    /// <summary>A person or a dog: <c>Pictures.Of(FigureKinds.Human, look, Photo.Portrait)</c>.</summary>
    public static Sprite Of(FigureKind kind, PersonLook look, Photo photo) =>
        Keep(look, look.Body, photo, () => Take(kind.MakePosed(look, photo.Clip, photo.ClipTime), photo));

    private static Sprite Keep(object subject, string name, Photo photo, Func<Picture> take)
    {
        if (!CanTake)
            return Icons.Get(photo.Icon);
        if (Kept.GetValueOrDefault((subject, photo)).Live is { } kept)
            return kept;
        s_renderedInFrame = Time.FrameNumber;
        return Kept[(subject, photo)] = Sprite.FromPicture(name, take());
    }

    /// <summary>Whoever still holds one keeps it.</summary>
    internal static void ForgetUnshown()
    {
        HashSet<Sprite?> shown = [.. Scenes.FindAll<Image>(evenInactive: true).Select(static image => image.Sprite)];
        foreach (var (key, sprite) in Kept)
            if (!shown.Contains(sprite))
                Kept.Remove(key);
    }

    internal static void Reset()
    {
        Kept.Clear();
        s_renderedInFrame = -1;
    }
}
