namespace Quarnby;

/// <summary>Opens the sleep panel. Its node stands on the floor under the middle of the bed, with the foot end forward.</summary>
public abstract class BedInteractable : Interactable
{
    /// <summary>The height that the movement "Sleep" is made for.</summary>
    public const float UsualMattressTop = 0.39f;

    /// <summary>Above heads and most furniture, and below the lintels of doors.</summary>
    private const float SightHeight = 1.95f;

    public float mattressTop = UsualMattressTop;

    public override string PromptText => Loc.GetOr("furn_prompt_sleep", "Спать");
    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Inspect);
    public override Sprite? PromptIconSprite => promptIcon == InteractionIcon.Default ? Icons.Get("bed") : null;

    /// <summary>A bed behind a wall is near enough to be offered, but nobody sees what is meant.</summary>
    protected bool IsInSight
    {
        get
        {
            if (PlayerInteraction.Local?.Node.Position is not { } player)
                return false;
            var way = (Node.Position - player) with { Y = 0 };
            return !Physics.Raycast(player + new Vector3(0, SightHeight, 0), way, way.Length());
        }
    }

    public override void Interact(PlayerInteraction player) => SleepPanelUI.Show(force: false);
}
