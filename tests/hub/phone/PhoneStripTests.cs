using Quarnby.Staging;

namespace Quarnby.Tests;

public class PhoneStripTests
{
    private const string Options = "Strip drive_options";

    private static bool IsOpen => PhonePanelUI.Instance!.IsOpen;

    [Theory]
    [InlineData(Key.Tab, Key.Enter)]
    [InlineData(Key.GamepadStart, Key.GamepadSouth)]
    public void Its_key_opens_and_closes_it_and_a_button_is_ready_to_be_pressed(Key phone, Key confirm)
    {
        using var stage = Stage.NewGame();
        stage.Press(phone);
        Assert.True(IsOpen);
        stage.Press(phone);
        stage.Run(0.3);
        Assert.False(IsOpen);

        stage.Press(phone);
        stage.Run(0.3);
        stage.Press(confirm);
        stage.Run(0.3);
        Assert.False(IsOpen);
    }

    [Fact]
    public void A_button_is_there_only_while_its_twin_on_the_HUD_is_and_presses_that()
    {
        using var stage = Stage.NewGame();
        stage.Press(Key.Tab);
        stage.Run(0.3);
        Assert.False(stage.Sees(Options));
        stage.Press(Key.Escape);

        stage.GetIn(CarEnterExit.All[0].Node);
        stage.Press(Key.GamepadStart);
        stage.Run(0.3);
        stage.Tap(Options);
        stage.Run(0.3);
        Assert.Equal((false, true), (IsOpen, Veltra_UIManager.Instance!.settings!.IsActive));
        stage.Press(Key.Tab);
        Assert.False(IsOpen);
        stage.Press(Key.O);
        stage.Run(0.3);
        Assert.Null(Modal.Topmost);
    }

    [Fact]
    public void No_button_stands_twice()
    {
        using var stage = Stage.NewGame();
        var buttons = PhonePanelUI.Instance!.strip.Node.GetAllInChildren<Button>(evenInactive: true);
        Assert.Distinct(buttons.Select(static button => button.Node.Name));
    }
}
