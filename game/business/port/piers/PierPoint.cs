namespace Quarnby;

/// <summary>Something to act on at a pier. Its prompt is written anew only when what it shows has changed, or the language.</summary>
/// <typeparam name="TShown">All that the prompt depends on.</typeparam>
public abstract class PierPoint<TShown> : Interactable
{
    private TShown? _shown;
    private string? _prompt;

    public sealed override string PromptText
    {
        get
        {
            var now = Shown;
            if (_prompt is null || !EqualityComparer<TShown>.Default.Equals(now, _shown))
                (_shown, _prompt) = (now, BuildPrompt(now));
            return _prompt;
        }
    }

    protected static PortTradeManager? Port => PortTradeManager.Instance;
    protected abstract TShown Shown { get; }

    protected override void Activated()
    {
        InvalidatePrompt();
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, InvalidatePrompt);
    }

    protected abstract string BuildPrompt(TShown shown);

    protected void ShowPromptAsHint() => HudHintToastUI.Instance?.Show(PromptText);

    /// <summary>Trades what is in the hands for what <paramref name="book"/> writes down. What is refused goes back into them.</summary>
    protected static bool TryHandIn(PlayerCarry carry, Func<bool> book, out Vector3 from)
    {
        var pack = carry.TakeCarriedBarrel() ?? carry.TakeCarriedPack();
        from = pack?.Node.Position ?? default;
        if (pack is null)
            return false;
        // Whoever hears of the booking may save at once, and must not find the pack lying here as well.
        pack.Node.IsActive = false;
        if (book())
        {
            pack.Node.Destroy();
            return true;
        }
        pack.Node.IsActive = true;
        _ = pack is OilBarrel barrel ? carry.TryPickUpBarrel(barrel) : carry.TryPickUpPack(pack);
        return false;
    }

    private void InvalidatePrompt() => _prompt = null;
}
