namespace Quarnby;

/// <summary>The look of what the guide keeps locked. It still swallows taps.</summary>
public static class FtueHudLock
{
    public const float LockedAlpha = 0.45f;

    public static void Apply(Node? root, bool locked)
    {
        if ((locked ? root.Live?.GetOrAdd<AlphaGroup>() : root.Live?.Get<AlphaGroup>()) is { } group)
        {
            group.Alpha = locked ? LockedAlpha : 1;
            group.IsInteractable = !locked;
            group.CatchesTaps = true;
        }
    }
}
