namespace Quarnby;

/// <summary>
/// Something to act on whose prompt tells how things stand. It is asked for in every frame, and written anew only when what it
/// shows has changed, or the language.
/// </summary>
/// <typeparam name="TShown">All that the prompt depends on.</typeparam>
public abstract class TellingPoint<TShown> : Interactable
{
    private Shown<TShown> _shown;
    private string _promptCache = "";

    public override string PromptText
    {
        get
        {
            var now = Shown;
            if (_shown.Changes(now))
                _promptCache = BuildPrompt(now);
            return _promptCache;
        }
    }

    protected abstract TShown Shown { get; }

    /// <summary>For a change that isn't among what the prompt depends on.</summary>
    public void InvalidatePrompt() => _shown = default;

    protected abstract string BuildPrompt(TShown shown);

    /// <summary>For a press that does nothing: the prompt is the reason.</summary>
    protected void Explain() => HudHintToastUI.Instance?.Show(PromptText);
}
