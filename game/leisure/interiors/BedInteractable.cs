namespace Quarnby;

/// <summary>Opens the sleep panel. Its node stands on the floor under the middle of the bed, with the foot end forward.</summary>
public abstract class BedInteractable : Interactable
{
    /// <summary>The height that the movement "Sleep" is made for.</summary>
    public const float UsualMattressTop = 0.39f;

    public float mattressTop = UsualMattressTop;

    public override string PromptText => Loc.GetOr("furn_prompt_sleep", "Спать");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Inspect);
    public override Sprite? PromptIconSprite => promptIcon == InteractionIcon.Default ? Icons.Get("bed") : null;

    public override void Interact(PlayerInteraction player) => SleepPanelUI.Show(force: false);
}
