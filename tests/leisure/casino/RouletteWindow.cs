using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RouletteWindow : WindowSample<RoulettePanelUI>
{
    public override Func<Stage> OwnStage => static () => Stage.NewGame().InCasino(100_000);

    public override void Open(Stage stage)
    {
        // Going over every spot takes longer than a round.
        CasinoManager.Config.rouletteBettingSeconds = 1000;
        RoulettePanelUI.Show(CasinoPlay.Wheel);
        CasinoPlay.Wheel.TryPlace(153, 4500, out _);
    }
}
