namespace Quarnby;

/// <summary>
/// A place of the refinery where the player acts. Its prompt is asked for in every frame, and written anew only when the
/// signature of what it says, or the language, has changed.
/// </summary>
public abstract class RefineryPoint : Interactable
{
    private int _promptSignature;
    private string? _promptCache;

    public sealed override string PromptText
    {
        get
        {
            if (!IsAvailable)
                return base.PromptText;
            var signature = PromptSignature;
            if (_promptCache is null || signature != _promptSignature)
                (_promptSignature, _promptCache) = (signature, BuildPrompt());
            return _promptCache;
        }
    }

    protected abstract int PromptSignature { get; }

    protected override void Activated()
    {
        InvalidatePrompt();
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, InvalidatePrompt);
    }

    public void InvalidatePrompt() => _promptCache = null;

    protected abstract string BuildPrompt();

    /// <summary>For a press that does nothing: the prompt is the reason.</summary>
    protected void Explain() => HudHintToastUI.Instance?.Show(PromptText);
}
