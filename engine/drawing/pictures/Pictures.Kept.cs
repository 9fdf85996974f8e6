namespace Quarnby.Engine;

// Pictures of goods, vehicles and people for the interface. Each takes some milliseconds when it is first seen, so the running
// game begins one a frame, shows it when the graphics device has it ready, and keeps it. Without a window the answer is the
// photo's icon.
public static partial class Pictures
{
    private static readonly Dictionary<(object Subject, Photo Photo), Sprite> Kept = [];

    private static readonly Queue<Sprite> Soon = [];
    private static readonly List<Sprite> Begun = [];
    private static long s_begunInFrame = -1;

    private static bool HasBegunThisFrame => s_begunInFrame == Time.FrameNumber;

    public static Sprite Of(Model model, Photo photo) => Keep(model, model.Name, photo, () => Begin(model, photo));

    public static Sprite Of(Node template, Photo photo) => Keep(template, template.Name, photo, () => Begin(template, photo));

    /// <summary>A person or a dog: <c>Pictures.Of(FigureKinds.Human, look, Photo.Portrait)</c>.</summary>
    public static Sprite Of(FigureKind kind, PersonLook look, Photo photo) =>
        Keep(look, look.Body, photo, () => Begin(kind.MakePosed(look, photo.Clip, photo.ClipTime), photo));

    /// <summary>For a picture that must be there at once when it comes into sight: it is taken in a frame that has time for it.</summary>
    public static void TakeSoon(Sprite? sprite)
    {
        if (sprite is { IsTaken: false })
            Soon.Enqueue(sprite);
    }

    /// <summary>False while its picture isn't there. It is then begun, as soon as a frame has time for it.</summary>
    internal static bool IsReady(Sprite sprite)
    {
        if (!sprite.IsTaken && !HasBegunThisFrame)
            Begin(sprite);
        return sprite.IsTaken;
    }

    internal static void EndFrame()
    {
        while (!HasBegunThisFrame && Soon.TryDequeue(out var sprite))
            Begin(sprite);
        Begun.RemoveAll(static sprite => sprite.TakeIfReady());
    }

    private static void Begin(Sprite sprite)
    {
        if (sprite.Begin())
            Begun.Add(sprite);
    }

    private static Sprite Keep(object subject, string name, Photo photo, Func<PixelRead> begin)
    {
        if (!CanTake)
            return Icons.Get(photo.Icon);
        if (Kept.GetValueOrDefault((subject, photo)).Live is { } kept)
            return kept;
        return Kept[(subject, photo)] = Sprite.TakenLate(name, photo.Width, photo.Height, BeginNow);

        PixelRead BeginNow()
        {
            s_begunInFrame = Time.FrameNumber;
            return begin();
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
        Begun.Clear();
        s_begunInFrame = -1;
    }
}
