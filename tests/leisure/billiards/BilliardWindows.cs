using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BilliardStakeWindow : WindowSample<BilliardPanelUI>
{
    public override void Open(Stage stage)
    {
        BilliardPanelUI.ShowHotSeat(BilliardScenes.MatchAt(4).Table);
        Panel.OpenNpc(BilliardScenes.MatchAt(4).Table, Content.PoolOpponents.All[^1].Profile);
    }
}

public sealed class BilliardGameWindow : WindowSample<BilliardPanelUI>
{
    public override void Open(Stage stage)
    {
        var match = BilliardScenes.MatchAt(5);
        var longName = Content.PoolOpponents.All[0].Profile.DisplayName;
        BilliardPanelUI.Show(match.Table, new LocalHumanPlayer(longName), new LocalHumanPlayer(longName), 0);
    }
}

public sealed class BilliardResultWindow : WindowSample<BilliardPanelUI>
{
    public override void Open(Stage stage)
    {
        BilliardPanelUI.ShowHotSeat(BilliardScenes.MatchAt(5).Table);
        BilliardScenes.MatchAt(5).Forfeit(0, BilliardEndReason.EightEarly);
    }
}
