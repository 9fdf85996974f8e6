/*
 * Shows the world rating with 14 rivals on the all-time and the weekly board. It needs an online
 * stage, as the rows come from the server.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class WorldRatingWindow : WindowSample<GlobalLeaderboardPanelUI>
{
    public override Func<Stage> OwnStage => static () => BoardPlay.OnBoards();

    public override void Fill(Stage stage)
    {
        for (var place = 1; place <= 14; place++)
        {
            // Dividing by the place keeps the order of the numbers: 1e11, 5e10, 3.3e10.
            var rival = stage.AddRival("networth", 1e11 / place, $"Basin Petroleum {place}", isVip: place % 3 == 0);
            rival.Ask(new Wire.AddScore("networth_weekly", 1e9 / place, ""));
        }
    }

    public override void Open(Stage stage)
    {
        Panel.Open();
        stage.RunFrames(5);
    }
}
