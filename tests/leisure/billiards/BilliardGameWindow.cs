using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BilliardGameWindow : WindowSample<BilliardPanelUI>
{
    public override void Open(Stage stage)
    {
        var match = BilliardScenes.MatchAt(5);
        var longName = Content.PoolOpponents.All[0].Profile.DisplayName;
        BilliardPanelUI.Show(match.Table, new LocalHumanPlayer(longName), new LocalHumanPlayer(longName), 0);
    }
}
