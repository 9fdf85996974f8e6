namespace Quarnby;

/// <summary>Opens a game at its table: against the table's opponent, or for two players where it has none.</summary>
public sealed class BilliardTableInteractable : Interactable
{
    public BilliardTable? table;
    public BilliardNpcProfile? npcOpponent;

    public BilliardTable? Table => table ??= Node.GetInParents<BilliardTable>();

    public override string PromptText =>
        npcOpponent is null
            ? Loc.GetOr("billiards_prompt_play", "Играть в бильярд")
            : Loc.GetOr("billiards_prompt_play_npc_fmt", "Сыграть с: {0}", npcOpponent.DisplayName);

    public override InteractionIcon PromptIcon => IconOr(InteractionIcon.Inspect);
    public override Sprite? PromptIconSprite => promptIcon == InteractionIcon.Default ? Icons.Get("pool_ball") : null;
    public override bool IsAvailable => !BilliardPanelUI.IsOpen && !BlackjackPanelUI.IsOpen && !RoulettePanelUI.IsOpen && Table is not null;

    public override void Interact(PlayerInteraction player)
    {
        if (Table is not { } found)
            Log.Warning("[BilliardTableInteractable] Нет BilliardTable в родителях.", this);
        else if (npcOpponent is null)
            BilliardPanelUI.ShowHotSeat(found);
        else
            BilliardPanelUI.ShowVsNpc(found, npcOpponent);
    }
}
