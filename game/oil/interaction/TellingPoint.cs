namespace Quarnby;

/// <summary>
/// Something to act on whose prompt tells how things stand. It is asked for in every frame, and written anew only when what it
/// shows has changed, or the language.
/// </summary>
/// <typeparam name="TShown">All that the prompt depends on.</typeparam>
public abstract class TellingPoint<TShown> : Interactable
{
    private TShown? _shown;
    private string? _promptCache;

    public override string PromptText
    {
        get
        {
            var now = Shown;
            if (_promptCache is null || !EqualityComparer<TShown>.Default.Equals(now, _shown))
                (_shown, _promptCache) = (now, BuildPrompt(now));
            return _promptCache;
        }
    }

    protected abstract TShown Shown { get; }

    protected override void Activated()
    {
        InvalidatePrompt();
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, InvalidatePrompt);
    }

    public void InvalidatePrompt() => _promptCache = null;

    protected abstract string BuildPrompt(TShown shown);

    /// <summary>For a press that does nothing: the prompt is the reason.</summary>
    protected void Explain() => HudHintToastUI.Instance?.Show(PromptText);
}
