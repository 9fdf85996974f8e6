namespace Quarnby;

/// <summary>Hides parts of the HUD for several owners at once. When the last one lets go, a part is as it was before the first.</summary>
public static class FtueHudHide
{
    public const int OwnerPopup = 1,
        OwnerSubtitles = 2,
        OwnerSale = 4;

    private static readonly Dictionary<AlphaGroup, Entry> Entries = new(16);

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Entries.Clear();

    public static void Hide(AlphaGroup? group, int owner, float fadeSeconds)
    {
        if (group is not { IsDestroyed: false })
            return;
        if (Entries.TryGetValue(group, out var entry))
        {
            Entries[group] = entry with { Owners = entry.Owners | owner };
            if ((entry.Owners & owner) == 0 && fadeSeconds <= 0)
                Fade(group, 0, 0);
            return;
        }
        // A fade that is under way would be taken for its usual look.
        Tween.CompleteAll(group);
        Entries[group] = new(group.Alpha, group.IsInteractable, group.CatchesTaps, owner);
        group.IsInteractable = group.CatchesTaps = false;
        Fade(group, 0, fadeSeconds);
    }

    public static void Release(AlphaGroup? group, int owner, float fadeSeconds)
    {
        if (group is null || !Entries.TryGetValue(group, out var entry))
            return;
        if ((entry.Owners & ~owner) is not 0 and var others)
        {
            Entries[group] = entry with { Owners = others };
            return;
        }
        Entries.Remove(group);
        if (group.IsDestroyed)
            return;
        (group.IsInteractable, group.CatchesTaps) = (entry.IsInteractable, entry.CatchesTaps);
        Fade(group, entry.Alpha, fadeSeconds);
    }

    private static void Fade(AlphaGroup group, float alpha, float seconds)
    {
        Tween.StopAll(group);
        if (seconds > 0)
            group.FadeTo(alpha, seconds);
        else
            group.Alpha = alpha;
    }

    private readonly record struct Entry(float Alpha, bool IsInteractable, bool CatchesTaps, int Owners);
}
