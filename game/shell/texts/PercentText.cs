namespace Quarnby;

/// <summary>A percentage that stays the same, as the game's language writes it.</summary>
public sealed class PercentText : Component
{
    public int percent;

    protected override void Activated()
    {
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Write);
        Write();
    }

    private void Write() => Get<Label>()!.Text = Percents.Of(percent);
}
