namespace Quarnby;

/// <summary>Lets a number float up, with a sound, for a gain of experience. Gains that follow each other closely add up.</summary>
public sealed class ExpGainUIController : Widget
{
    /// <summary>A sale grants for every barrel in one frame; the sounds would add up.</summary>
    private const float SoundInterval = 0.05f;

    public Rectangle popupParent = null!;
    public ExpGainPopup popupTemplate = null!;

    private PlayerLevelSystem? _levels;
    private ExpGainPopup? _shown;

    protected override void Deactivated() => _levels = null;

    protected override void Frame()
    {
        if (_levels != PlayerLevelSystem.Instance)
            Subscribe(PlayerLevelSystem.Instance);
    }

    private void Subscribe(PlayerLevelSystem? levels) => WhileActive.Listen((_levels = levels)?.OnExpGained, HandleExpGained);

    private void HandleExpGained(int amount)
    {
        if (_shown.Live is { } shown)
            shown.Add(amount);
        else
            Show(amount);
        GameSfx.Play2D("xp_gain", 1, SoundInterval);
    }

    private void Show(int amount)
    {
        var popup = popupTemplate.Node.Copy(popupParent.Node);
        popup.Rect.Position = new(Chance.Range(-10f, 10f), Chance.Range(-5f, 5f));
        popup.IsActive = true;
        _shown = popup.Get<ExpGainPopup>()!;
        _shown.Init(amount);
    }
}
