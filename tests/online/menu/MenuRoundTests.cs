using Quarnby.Staging;
using static Quarnby.Tests.MenuPlay;

namespace Quarnby.Tests;

public class MenuRoundTests
{
    private sealed record Device(Key Yes, Key Right, Key Down, Key Up, Key Left, Key Settings, Key Delete)
    {
        public static readonly Device Keyboard = new(Key.Enter, Key.Right, Key.Down, Key.Up, Key.Left, Key.Escape, Key.Delete);
        public static readonly Device Gamepad = new(
            Key.GamepadSouth,
            Key.GamepadRight,
            Key.GamepadDown,
            Key.GamepadUp,
            Key.GamepadLeft,
            Key.GamepadStart,
            Key.GamepadNorth
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Three_games_are_begun_left_continued_and_deleted_with_one_device(bool byGamepad)
    {
        var keys = byGamepad ? Device.Gamepad : Device.Keyboard;
        using var stage = Begin();
        string[]? firstCensus = null;
        foreach (
            var (classId, skinId) in ((string, string)[])
                [("worker", "worker_driller"), ("businessman", "businessman_director"), ("engineer", "engineer_surveyor")]
        )
        {
            for (var i = 0; i < 4 && Menu.SelectedCharacter!.characterId != classId; i++)
                stage.PressAll(keys.Right);
            stage.PressAll(keys.Down, keys.Yes);
            GiveName(stage, keys);
            AssertPlays(stage, classId, skinId);
            stage.PressAll(keys.Yes);

            PlayerWallet.Instance!.SetMoney(4321);
            ExitToMenu(stage, keys);
            Assert.Equal(("Ab", skinId, 4321), (Saved.playerName, Menu.SelectedSkin!.skinId, Saved.money));
            stage.PressAll(keys.Yes);
            AssertPlays(stage, classId, skinId);
            Assert.Equal(4321, PlayerWallet.Instance!.Money);

            ExitToMenu(stage, keys);
            stage.PressAll(keys.Delete, keys.Yes);
            Assert.True(Saved.exists, "The safe answer has the focus.");
            stage.PressAll(keys.Delete, keys.Right, keys.Yes);
            Assert.False(CharacterSelectBootstrap.HasSlotFiles);
            Assert.Equal(firstCensus ??= Census(), Census());

            // The skin that was looked at last is still on its podium.
            stage.PressAll(keys.Up);
        }
    }

    private static void GiveName(Stage stage, Device keys)
    {
        if (keys == Device.Gamepad)
            stage.PressAll(keys.Yes, keys.Right, keys.Yes, keys.Yes, Key.GamepadWest, Key.GamepadStart);
        else
        {
            stage.Type("  Ab ");
            stage.Press(Key.Enter);
        }
    }

    private static void AssertPlays(Stage stage, string classId, string skinId)
    {
        stage.AwaitScene("Game");
        Assert.Equal((classId, skinId), (CharacterBonusManager.Instance!.ActiveCharacter!.characterId, SkinManager.WornSkinId));
    }

    private static void ExitToMenu(Stage stage, Device keys)
    {
        stage.PressAll(keys.Settings);
        if (keys == Device.Gamepad)
            stage.Choose(Scenes.FindNamed("Strip settings_title")!.Get<Button>()!, Hands.Gamepad);
        Choose(stage, keys.Yes, static () => Interface.Selected?.Node.Name == "ExitToMenu", keys.Down, keys.Left);
        stage.AwaitScene("Menu");
    }

    private static void Choose(Stage stage, Key yes, Func<bool> isThere, params Key[] ways)
    {
        for (var step = 0; step < 40 && !isThere(); step++)
            stage.Press(ways[step % ways.Length]);
        Assert.True(isThere());
        stage.PressAll(yes);
    }

    /// <summary>All that outlives a scene, and all that the menu has at its top.</summary>
    private static string[] Census() =>
        [.. ((Node[])[.. Scenes.Kept.Roots, .. Scenes.Active.Roots]).Select(static root => root.Name).Order(StringComparer.Ordinal)];
}
