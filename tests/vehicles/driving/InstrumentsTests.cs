using Quarnby.Staging;

namespace Quarnby.Tests;

public class InstrumentsTests
{
    [Fact]
    public void Instruments_follow_the_vehicle_and_a_finger_on_the_pedal_drives_it()
    {
        using var stage = Stage.NewGame();
        stage.Run(1);
        Scenes.Find<CarEnterExit>()!.EnterCar();
        stage.Run(1.5);
        var screen = Scenes.Find<Veltra_UIManager>()!;
        stage.Hold(Key.W, 2);
        var car = screen.carController!;
        Assert.InRange(int.Parse(screen.speedText!.Text), car.absoluteSpeed - 1, car.absoluteSpeed + 1);
        Assert.Equal("1", screen.gearText!.Text);
        Assert.False(stage.Sees("throttle"));

        stage.Hold(Key.S, 3);
        stage.Hold(Key.S, 2);
        Assert.Equal("R", screen.gearText.Text);
        stage.Hold(Key.W, 2);

        Input.FeedTouch(0, default, down: true);
        Input.FeedTouch(0, default, down: false);
        stage.RunFrames(3);
        var pedal = Interface.FindVisible("throttle")!.ScreenArea.Centre;
        Input.FeedTouch(1, pedal, down: true);
        stage.Run(0.5);
        Assert.Equal(1, Veltra_InputManager.Instance.GetInputs().throttleInput);
        Input.FeedTouch(1, pedal, down: false);
        stage.Run(0.5);
        Assert.Equal(0, Veltra_InputManager.Instance.GetInputs().throttleInput);
        stage.Press(Key.W);
        Assert.False(stage.Sees("throttle"));
    }

    [Fact]
    public void A_driver_who_chooses_the_manual_gearbox_shifts()
    {
        using var stage = Stage.NewGame();
        stage.Run(1);
        Scenes.Find<CarEnterExit>()!.EnterCar();
        stage.Run(1.5);
        var screen = Scenes.Find<Veltra_UIManager>()!;
        Assert.False(stage.Sees("GearUp"));
        stage.Press(Key.O);
        stage.Tap("Automatic");
        stage.Tap("Manual");
        stage.Press(Key.Escape);
        Assert.False(stage.Sees("Manual"));
        stage.Tap("GearUp");
        stage.Run(1);
        Assert.Equal("2", screen.gearText!.Text);
        stage.Press(Key.PageDown);
        stage.Run(1);
        Assert.Equal("1", screen.gearText.Text);
    }

    [Theory]
    [InlineData("Gamepad", "pad_a")]
    [InlineData("DualSenseGamepadHID", "pad_cross")]
    public void A_gamepad_button_is_shown_as_it_looks(string layout, string picture)
    {
        using var stage = Stage.NewGame();
        Input.FeedGamepadLayout(layout);
        stage.Run(1);
        Scenes.Find<CarEnterExit>()!.EnterCar();
        stage.Run(0.5);
        stage.Press(Key.O);
        stage.Tap("Key Brake");
        stage.Press(Key.GamepadSouth);
        var icon = Interface.FindVisible("ActionBindingIcon")!.Node;
        Assert.Equal(picture, icon.Get<Image>()!.Sprite!.Name);
        Assert.Equal("Key Brake", icon.Parent!.Name);
        stage.Tap("Key Brake");
        stage.Press(Key.B);
        Assert.False(stage.Sees("ActionBindingIcon"));
        stage.Tap("Key Steering");
        stage.Press(Key.GamepadLeft);
        stage.Press(Key.GamepadRight);
        Assert.Equal("pad_dpad", Interface.FindVisible("ActionBindingIcon")!.Get<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void A_button_without_a_picture_shows_what_is_printed_on_it()
    {
        using var stage = Stage.NewGame();
        Input.FeedGamepadLayout("SwitchProControllerHID");
        Scenes.Find<CarEnterExit>()!.EnterCar();
        stage.OpenApp("Strip drive_options", byGamepad: true);
        Assert.True(stage.Sees("ZR"));
        Assert.True(stage.Sees("B"));
    }

    [Fact]
    public void A_gamepad_sees_and_changes_its_own_buttons()
    {
        using var stage = Stage.NewGame();
        stage.Run(1);
        Scenes.Find<CarEnterExit>()!.EnterCar();
        stage.Run(0.5);
        stage.OpenApp("Strip drive_options", byGamepad: true);
        var handbrake = Scenes.FindNamed("Key Handbrake")!;
        string Picture() => handbrake.Find("ActionBindingIcon")!.Get<Image>()!.Sprite!.Name;
        Assert.Equal("pad_a", Picture());
        stage.SelectByGamepad(handbrake.Get<Button>()!);
        stage.Press(Key.GamepadSouth);
        stage.Press(Key.GamepadEast);
        Assert.Equal(("pad_b", true), (Picture(), Modal.Topmost is not null));
        stage.Press(Key.GamepadEast);
        stage.Press(Key.O);
        Assert.True(stage.Sees("Space"));
    }

    [Fact]
    public void In_the_cabin_the_buttons_clear_the_dials_and_their_keys_still_work()
    {
        using var stage = Stage.NewGame();
        stage.GetIn(CarEnterExit.All[0].Node);
        var buttons = Scenes.FindNamed("Respawn")!.GetInParents<AlphaGroup>()!;
        stage.Press(Key.C);
        stage.Run(3);
        Assert.Equal(0, buttons.Alpha);
        stage.Press(Key.O);
        stage.Run(0.3);
        Assert.NotNull(Modal.Topmost);
        Assert.Equal(1, buttons.Alpha);
    }
}
