/*
 * Shows the prompt at a roulette table, and opens the roulette panel for it.
 */
namespace Quarnby;

public sealed class RouletteTableInteractable : CasinoTableInteractable<RouletteTable>
{
    public override string PromptText => Loc.GetOr("roulette_prompt_play", "Играть в рулетку");

    protected override void SitAt(RouletteTable found) => RoulettePanelUI.Show(found);
}
