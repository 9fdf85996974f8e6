namespace Quarnby;

/// <summary>
/// Something to act on whose prompt tells how things stand. It is asked for in every frame, and written anew only when what it
/// shows has changed, or the language.
/// </summary>
/// <typeparam name="TShown">All that the prompt depends on.</typeparam>
public abstract class TellingPoint<TShown> : Interactable
{
    private Shown<TShown> _shown;
    private string _prompt = "";

    public override string PromptText
    {
        get
        {
            var now = Shown;
            if (_shown.Changes(now))
                _prompt = BuildPrompt(now);
            return _prompt;
        }
    }

    protected abstract TShown Shown { get; }

    protected abstract string BuildPrompt(TShown shown);

    /// <summary>For a press that does nothing: the prompt is the reason.</summary>
    protected void Explain() => HudHintToastUI.Instance?.Show(PromptText);
}
