using Quarnby.Staging;

namespace Quarnby.Tests;

public class HandsOnDevicesTests
{
    private static ThirdPersonController Walker => Scenes.FindTagged("Player")!.Get<ThirdPersonController>()!;

    [Fact]
    public void Fingers_look_and_jump_until_the_mouse_takes_over_again()
    {
        using var stage = Stage.NewGame();
        Assert.False(stage.Sees("WalkStick"));
        stage.TravelByTouch();
        var (yaw, ground) = (Walker.CameraYaw, Walker.Node.Position.Y);
        stage.Swipe(new(700, 400), new(800, 400));
        Assert.InRange(Walker.CameraYaw - yaw, 25, 36);
        stage.Run(1);
        stage.Touch("Jump", 0.2);
        Assert.True(Walker.Node.Position.Y > ground + 0.5f);

        yaw = Walker.CameraYaw;
        stage.Look(100, 0);
        Assert.Equal((true, false), (Input.IsCursorLocked, stage.Sees("WalkStick")));
        Assert.True(Walker.CameraYaw > yaw + 5);
    }

    [Fact]
    public void Fingers_reach_every_button_on_foot_and_at_the_wheel()
    {
        using var stage = Stage.NewGame();
        stage.TravelByTouch();
        AssertReached();
        stage.Touch("OpenMap");
        Assert.True(FullMapPanelUI.Instance!.IsOpen);
        stage.Touch("Close");
        stage.GetIn(CarEnterExit.All[0].Node);
        AssertReached();

        void AssertReached()
        {
            stage.Run(1);
            var covered =
                from button in Scenes.FindAll<Button>()
                where button.IsUsable && button.Node.GetInParents<Canvas>() is { Root.IsInWorld: false }
                select Interface.WhyNotTappable(button.Node.Rect) into why
                where why is not null
                select why;
            Assert.Empty(covered.ToList());
        }
    }

    [Fact]
    public void A_window_takes_the_stick_from_under_the_thumb()
    {
        using var stage = Stage.NewGame();
        stage.TravelByTouch();
        Input.FeedTouch(1, Interface.FindVisible("WalkStick")!.ScreenArea.Centre + new Vector2(0, 60), down: true);
        stage.Run(0.5);
        Assert.NotEqual(default, Walker.Get<CharacterInputs>()!.move);
        stage.Touch("PhoneButton");
        Assert.Equal(default, Walker.Get<CharacterInputs>()!.move);
    }

    [Fact]
    public void A_driver_who_touches_the_screen_can_choose_how_to_steer()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("en");
        stage.TravelByTouch();
        stage.GetIn(CarEnterExit.All[0].Node);
        foreach (var button in (string[])["OptionsButton", "Arrows", "Joystick", "Close"])
        {
            stage.Touch(button);
            stage.Run(0.3);
        }
        Assert.Equal((true, false, false), (stage.Sees("Joystick"), stage.Sees("left"), stage.Sees("WalkStick")));
    }

    [Fact]
    public void The_middle_button_frees_the_cursor_until_it_is_pressed_again()
    {
        using var stage = Stage.NewGame();
        stage.Press(Key.MouseMiddle);
        stage.Press(Key.LeftAlt);
        GameLoop.Focus(true);
        Assert.False(Input.IsCursorLocked);
        stage.Press(Key.MouseMiddle);
        Assert.True(Input.IsCursorLocked);
    }

    [Fact]
    public void Full_screen_is_switched_in_a_window_too_presses_nothing_there_and_is_kept()
    {
        using var stage = Stage.NewGame();
        stage.Press(Key.F11);
        stage.Restart();
        Assert.True(Screen.IsFull);
        stage.Press(Key.Tab);
        stage.Run(0.3);
        stage.Hold([Key.LeftAlt, Key.Enter], 0.1f);
        Assert.Equal((false, true), (Screen.IsFull, PhonePanelUI.Instance!.IsOpen));
    }

    [Theory]
    [InlineData(Key.F)]
    [InlineData(Key.GamepadNorth)]
    public void The_door_opens_while_its_buttons_are_hidden(Key key)
    {
        using var stage = Stage.NewGame();
        stage.GetIn(CarEnterExit.All[0].Node);
        CarEnterManager.Instance!.ShowExitButton(false);
        stage.Press(key);
        stage.Run(1);
        Assert.Null(CarEnterExit.CurrentDrivenCar);
        CarEnterManager.Instance.HideButton();
        stage.Press(key);
        Assert.NotNull(CarEnterExit.CurrentDrivenCar);
    }

    [Fact]
    public void The_press_that_closes_a_window_is_no_jump_but_the_next_one_is()
    {
        using var stage = Stage.NewGame();
        stage.Run(1);
        var ground = Walker.Node.Position.Y;
        stage.Press(Key.GamepadStart);
        stage.Run(0.3);
        Interface.Selected = PhonePanelUI.Instance!.closeButton;
        stage.Hold(Key.GamepadSouth, 0.3f);
        Assert.Null(Modal.Topmost);
        Assert.Equal(ground, Walker.Node.Position.Y, 0.05f);
        stage.Run(0.1);
        stage.Hold(Key.GamepadSouth, 0.3f);
        Assert.True(Walker.Node.Position.Y > ground + 0.5f);
    }
}
