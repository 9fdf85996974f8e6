namespace Quarnby;

/// <summary>A place of the refinery where the player acts. One that isn't wired to it has nothing to tell.</summary>
public abstract class RefineryPoint<TShown> : TellingPoint<TShown>
{
    public sealed override string PromptText => IsAvailable ? base.PromptText : Loc.Get(promptText);
}
