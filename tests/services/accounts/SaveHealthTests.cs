using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SaveHealthTests
{
    [Fact]
    public void Whoever_plays_on_a_full_disk_is_told_again_and_again_until_it_has_room()
    {
        using var stage = Stage.NewGame();
        stage.ExpectError("Save failed");
        // A folder in its place keeps the temporary copy from being written.
        var obstacle = Directory.CreateDirectory(Path.Combine(stage.Folder, "slot_main.json.tmp"));
        PlayerWallet.Instance!.SetMoney(9);
        SaveManager.Instance!.RequestDeferredSave(0);
        for (var times = 0; times < 2; times++)
        {
            stage.RunUntil(static () => HudHintToastUI.Instance!.messageText!.Text == SaveHealthIndicator.SaveFailedText, within: 90);
            stage.Run(1);
            Assert.True(stage.Sees(SaveHealthIndicator.SaveFailedText));
            HudHintToastUI.Instance!.Show("-");
        }

        obstacle.Delete();
        stage.Run(21);
        stage.Kill();
        Assert.Equal(9, PlayerWallet.Instance!.Money);
    }
}
