namespace Quarnby.Engine;

// Pictures of goods, vehicles and people for the interface. Each takes some milliseconds when it is first seen, so the running
// game takes one a frame, and keeps it. Without a window the answer is the photo's icon.
public static partial class Pictures
{
    private static readonly Dictionary<(object Subject, Photo Photo), Sprite> Kept = [];

    private static readonly Queue<Sprite> Soon = [];
    private static long s_takenInFrame = -1;

    internal static bool HasTakenThisFrame => s_takenInFrame == Time.FrameNumber;

    public static Sprite Of(Model model, Photo photo) => Keep(model, model.Name, photo, () => Take(model, photo));

    public static Sprite Of(Node template, Photo photo) => Keep(template, template.Name, photo, () => Take(template, photo));

    /// <summary>A person or a dog: <c>Pictures.Of(FigureKinds.Human, look, Photo.Portrait)</c>.</summary>
    public static Sprite Of(FigureKind kind, PersonLook look, Photo photo) =>
        Keep(look, look.Body, photo, () => Take(kind.MakePosed(look, photo.Clip, photo.ClipTime), photo));

    /// <summary>For a picture that must be there at once when it comes into sight: it is taken in a frame that has time for it.</summary>
    public static void TakeSoon(Sprite? sprite)
    {
        if (sprite is { IsTaken: false })
            Soon.Enqueue(sprite);
    }

    internal static void TakeNext()
    {
        while (!HasTakenThisFrame && Soon.TryDequeue(out var sprite))
            sprite.Take();
    }

    private static Sprite Keep(object subject, string name, Photo photo, Func<Picture> take)
    {
        if (!CanTake)
            return Icons.Get(photo.Icon);
        if (Kept.GetValueOrDefault((subject, photo)).Live is { } kept)
            return kept;
        return Kept[(subject, photo)] = Sprite.TakenLate(name, photo.Width, photo.Height, TakeNow);

        Picture TakeNow()
        {
            s_takenInFrame = Time.FrameNumber;
            return take();
        }
    }

    /// <summary>Whoever still holds one keeps it.</summary>
    internal static void ForgetUnshown()
    {
        HashSet<Sprite?> shown = [.. Scenes.FindAll<Image>(evenInactive: true).Select(static image => image.Sprite)];
        foreach (var (key, sprite) in Kept)
            if (!shown.Contains(sprite))
                Kept.Remove(key);
    }

    [AtStart(StartStage.Clean)]
    private static void Reset()
    {
        Kept.Clear();
        Soon.Clear();
        s_takenInFrame = -1;
    }
}
