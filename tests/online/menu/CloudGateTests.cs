using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The menu on a device whose sign-in never answers.</summary>
public sealed class CloudGateTests
{
    private static CharacterSelectUI Menu => MenuPlay.Menu;

    [Fact]
    public void A_guest_begins_a_new_game_only_after_the_wait()
    {
        using var stage = AwaitingSignIn(savedSkin: null);
        Assert.Equal((false, true), (Menu.newGameButton.IsInteractable, Menu.cloudSyncIndicator.IsActive));
        stage.Run(8);
        Assert.Equal((true, false), (Menu.newGameButton.IsInteractable, Menu.cloudSyncIndicator.IsActive));
    }

    [Fact]
    public void A_save_can_be_continued_meanwhile_but_not_deleted_and_the_gate_opens_unasked()
    {
        using var stage = AwaitingSignIn("worker");
        Assert.Equal((true, false), (Menu.continueButton.IsInteractable, Menu.deleteButton.IsInteractable));
        stage.Run(8);
        Assert.Equal((true, false), (Menu.deleteButton.IsInteractable, Menu.confirmDeleteDialog.IsOpen));
    }

    private static Stage AwaitingSignIn(string? savedSkin)
    {
        var stage = MenuPlay.Begin(savedSkin);
        Scenes.Active.Add("Cloud").Add<CloudAuthManager>().Node.KeepAcrossScenes();
        var before = Menu;
        SceneTransition.Load("Menu");
        stage.RunUntil(() => Scenes.Find<CharacterSelectUI>() is { } menu && menu != before);
        stage.Run(1);
        return stage;
    }
}
