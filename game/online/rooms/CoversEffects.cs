namespace Quarnby;

/// <summary>On a card that stands where the list of effects may reach: the list is unseen for as long as any such card shows.</summary>
public sealed class CoversEffects : Component
{
    private static int s_shown;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_shown = 0;

    protected override void Activated() => Count(1);

    protected override void Deactivated() => Count(-1);

    private static void Count(int change)
    {
        s_shown += change;
        if (ActiveBuffsHudUI.Instance?.Get<AlphaGroup>() is { } effects)
            (effects.Alpha, effects.CatchesTaps) = s_shown > 0 ? (0, false) : (1, true);
    }
}
