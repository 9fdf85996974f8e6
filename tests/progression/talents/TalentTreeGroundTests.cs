using Quarnby.Staging;

namespace Quarnby.Tests;

public class TalentTreeGroundTests
{
    [Fact]
    public void The_world_is_drawn_again_after_the_tree_was_closed_or_the_game_killed()
    {
        using var stage = Stage.NewGame();
        foreach (var leave in new Action[] { () => stage.Press(Key.Escape), () => stage.Kill() })
        {
            TalentTreePanelUI.Open();
            stage.Run(1);
            Assert.True(HidesWorld.IsHidden);
            leave();
            stage.Run(1);
            Assert.False(HidesWorld.IsHidden);
        }
    }
}
