using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BilliardResultWindow : WindowSample<BilliardPanelUI>
{
    public override void Open(Stage stage)
    {
        BilliardPanelUI.ShowHotSeat(BilliardScenes.MatchAt(5).Table);
        BilliardScenes.MatchAt(5).Forfeit(0, BilliardEndReason.EightEarly);
    }
}
