namespace Quarnby.Content;

/// <summary>Connects the terminal with its panel and effects, which are parts of the screen.</summary>
public sealed class TerminalLinks : Component
{
    protected override void Started()
    {
        var terminal = Get<OilRefineryTerminal>()!;
        terminal.panelUI = Scenes.Find<OilRefineryPanelUI>(evenInactive: true);
        terminal.effectsController = Scenes.Find<SellEffectsController>(evenInactive: true);
    }
}
