using Quarnby.Staging;

namespace Quarnby.Tests;

public class ContinueTests
{
    [Fact]
    public void The_game_goes_on_where_it_was_left()
    {
        using var stage = Stage.NewGame();
        Assert.Equal(150_000, PlayerWallet.Instance!.Money);
        PlayerWallet.Instance.TrySpendMoney(400);
        ResourceWarehouse.Instance!.AddResource(ResourceType.Oil, 12);
        PlayerLevelSystem.Instance!.AddExp(230);
        stage.Run(61);
        stage.Restart();
        Assert.Equal(149_600, PlayerWallet.Instance!.Money);
        Assert.Equal(12, ResourceWarehouse.Instance!.GetAmount(ResourceType.Oil));
        Assert.Equal(9, GameTimeManager.Instance!.CurrentHour);
        Assert.Equal((3, 10, "worker"), (PlayerLevelSystem.Instance!.Level, PlayerLevelSystem.Instance.CurrentExp, CharacterBonusManager.Instance!.ActiveCharacter?.characterId));
    }

    [Fact]
    public void The_player_is_asked_before_a_new_game_replaces_an_unreadable_one()
    {
        using var stage = Stage.NewGame();
        stage.ExpectError("не читается");
        GameLoop.End();
        foreach (var file in Directory.GetFiles(stage.Folder, "slot_*")) File.WriteAllText(file, "noise");
        Assert.Throws<StageException>(stage.Kill);
        stage.Tap("NewGame");
        stage.RunUntil(static () => PlayerWallet.Instance is not null);
        Assert.NotEmpty(Directory.GetFiles(stage.Folder, "*.unreadable-*"));
    }
}
