using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BlackjackWindow : WindowSample<BlackjackPanelUI>
{
    public override Func<Stage> OwnStage => static () => Stage.NewGame().InCasino(100_000);

    public override void Open(Stage stage)
    {
        BlackjackPanelUI.Show(CasinoPlay.Cards);
        Panel.OnChip(5);
    }
}
