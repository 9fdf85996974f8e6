/*
 * Checks that rivals' news waits for the guide. The player's worth and place already change during
 * the intro, but the feed stays without items that name a source until the guide is marked done.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RivalsAndGuideTests
{
    [Fact]
    public void Rivals_keep_quiet_until_the_guide_is_over()
    {
        using var stage = Stage.AtIntro();
        stage.Run(8);
        for (var card = 0; card < 6; card++)
        {
            stage.Press(Key.Enter);
            stage.Run(3);
        }
        RankingTests.BeWorth(stage, 300_000);
        Assert.Equal((11, 0), (LeaderboardManager.Instance!.PlayerRank, NewsOfRivals()));

        // Ends the guide through its save entry; the popup still on screen has to be closed
        // separately.
        FtueManager.Instance!.SetStepFromSave((int)FtueManager.Step.Done, completed: true, FtueManager.FtueVersion);
        FtueManager.Instance.Popup?.ForceClose();
        stage.Run(8);
        Assert.Equal(3, NewsOfRivals());

        static int NewsOfRivals() => NewsFeedManager.Instance!.Items.Count(static item => item.sourceId.Length > 0);
    }
}
