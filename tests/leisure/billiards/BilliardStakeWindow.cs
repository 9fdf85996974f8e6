using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BilliardStakeWindow : WindowSample<BilliardPanelUI>
{
    /// <summary>The champion has the most to say, and sits down with a newcomer only this way.</summary>
    public override void Open(Stage stage)
    {
        BilliardPanelUI.ShowHotSeat(BilliardScenes.MatchAt(4).Table);
        Panel.OpenNpc(BilliardScenes.MatchAt(4).Table, Content.PoolOpponents.All[^1].Profile);
    }
}
