namespace Quarnby;

/// <summary>Something that the player can act on while walking.</summary>
public abstract class Interactable : Component
{
    /// <summary>For an action that would only explain why it can't be done now: everything else goes first.</summary>
    public const int HintPriority = -50;

    /// <summary>Key of the text on the button.</summary>
    public string promptText = "interact_default";
    public InteractionIcon promptIcon;

    public virtual string PromptText => Loc.Get(promptText);
    public virtual InteractionIcon PromptIcon => promptIcon;

    /// <summary>A picture to show instead of the icon.</summary>
    public virtual Sprite? PromptIconSprite => null;
    public virtual bool IsAvailable => true;
    public virtual InteractionSlot Slot => InteractionSlot.Building;
    public virtual int FocusPriority => 0;

    public abstract void Interact(PlayerInteraction player);

    /// <summary>The icon that was set for this one object, or else the usual one of its kind.</summary>
    protected InteractionIcon IconOr(InteractionIcon fallback) => promptIcon == InteractionIcon.Default ? fallback : promptIcon;

    protected static PlayerCarry? LocalCarry => PlayerInteraction.Local?.Carry;
    protected static bool LocalHandsBusy => LocalCarry is { HasCargo: true };
}
