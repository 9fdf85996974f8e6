/*
 * Opens the leaderboard as a sample window, with no setup.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RankingWindow : WindowSample<LeaderboardPanelUI>
{
    public override bool ListsFit => true;

    public override void Open(Stage stage) => Panel.Open();
}
