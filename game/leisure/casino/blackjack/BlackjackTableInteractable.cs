/*
 * Gives a blackjack table its prompt and opens the panel for the table that was found.
 */
namespace Quarnby;

public sealed class BlackjackTableInteractable : CasinoTableInteractable<BlackjackTable>
{
    public override string PromptText => Loc.GetOr("blackjack_prompt_play", "Играть в блэкджек");

    protected override void SitAt(BlackjackTable found) => BlackjackPanelUI.Show(found);
}
