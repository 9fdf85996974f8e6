namespace Quarnby;

/// <summary>Tells the player when a part of the save could not be applied, before he plays on without it.</summary>
public sealed class SaveHealthIndicator : Component
{
    private const float DelaySeconds = 2;

    protected override void Started()
    {
        if (SaveManager.Instance is { LoadHadErrors: true })
            After(DelaySeconds, static () => HudHintToastUI.Instance?.Show(Loc.Get("save_health_load_errors")));
    }
}
