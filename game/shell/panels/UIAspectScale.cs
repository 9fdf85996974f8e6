namespace Quarnby;

/// <summary>Scales an element by the shape of the screen, upright or lying alike.</summary>
[Unplaced("The layouts are made for 16:9 at their full size.")]
public sealed class UIAspectScale : Component
{
    public Entry[] entries = [new(16, 9, 0.85f), new(4, 3, 0.85f)];
    public float tolerance = 0.02f;
    public float defaultScale = 1;

    public sealed record Entry(float width, float height, float scale);

    protected override void Activated()
    {
        WhileActive.Listen(Screen.Resized, Apply);
        Apply();
    }

    private void Apply() => Node.Rect.Scale = new(Array.Find(entries, Matches)?.scale ?? defaultScale);

    private bool Matches(Entry entry) => MathF.Abs(RatioOf(entry.width, entry.height) - RatioOf(Screen.Width, Screen.Height)) <= tolerance;

    /// <summary>What has no area matches nothing.</summary>
    private static float RatioOf(float width, float height) =>
        width > 0 && height > 0 ? MathF.Max(width, height) / MathF.Min(width, height) : float.NaN;
}
