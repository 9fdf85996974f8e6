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
    public void A_gamepad_has_six_presses_at_most_to_whatever_the_phone_leads_to()
    {
        Key[] keys = [Key.GamepadUp, Key.GamepadDown, Key.GamepadLeft, Key.GamepadRight, Key.GamepadLeftShoulder, Key.GamepadRightShoulder];
        using var stage = Stage.NewGame();
        stage.Press(Key.GamepadStart);
        stage.Run(0.4);
        // That press, and the one that chooses.
        Dictionary<Control, int> presses = new() { [Interface.Selected!] = 2 };
        Queue<Control> next = new(presses.Keys);
        while (next.TryDequeue(out var from))
            foreach (var key in keys)
            {
                Interface.Selected = from;
                stage.Press(key);
                if (Interface.Selected is { } to && presses.TryAdd(to, presses[from] + 1))
                    next.Enqueue(to);
            }

        var phone = PhonePanelUI.Instance!;
        var targets = phone.Node.GetAllInChildren<Button>().Where(button => button.IsUsable && button != phone.closeButton).ToList();
        Assert.True(targets.Count > 25);
        Assert.All(targets, target => Assert.InRange(presses.GetValueOrDefault(target, 99), 2, 6));
    }

    [Fact]
    public void No_button_stands_twice()
    {
        using var stage = Stage.NewGame();
        var buttons = PhonePanelUI.Instance!.strip.Node.GetAllInChildren<Button>(evenInactive: true);
        Assert.Distinct(buttons.Select(static button => button.Node.Name));
    }
}
