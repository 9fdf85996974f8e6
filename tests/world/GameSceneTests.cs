using Quarnby.Staging;

namespace Quarnby.Tests;

public class GameSceneTests
{
    [Fact]
    public void The_game_begins_without_an_error()
    {
        using var stage = Stage.NewGame(scene: "Game");
        stage.Run(1);
        Assert.Equal("Game", Scenes.Active.Name);
    }
}
