namespace Quarnby.Staging;

// The way to what has no key of its own.
public sealed partial class Stage
{
    private const int MostSteps = 40;

    /// <summary>Opens the phone and presses what has this text or name: "App garage", "Strip hud_emotes".</summary>
    public void OpenApp(string textOrName, bool byGamepad = false)
    {
        // Leaving an app leads back to the phone.
        if (PhonePanelUI.Instance is not { IsOpen: true })
            Press(byGamepad ? Key.GamepadStart : Key.Tab);
        Run(0.3);
        if (byGamepad)
        {
            SelectByGamepad(Seen(textOrName).Node.GetInParents<Button>()!);
            Press(Key.GamepadSouth);
        }
        else
        {
            var element = Seen(textOrName);
            element.Node.GetInParents<ScrollView>()?.Show(element);
            RunFrames(1);
            Tap(textOrName);
        }
        Run(0.5);
    }

    /// <summary>Steps toward a control with the cross; where the longer way leads in a circle, it tries the other.</summary>
    public void SelectByGamepad(Control target)
    {
        var tried = new HashSet<(Control?, Key)>();
        for (var steps = 0; Interface.Selected != target; steps++)
        {
            if (steps == MostSteps)
                throw new StageException($"The gamepad doesn't get to {Interface.PathOf(target.Node)}.");
            var way = target.Node.Rect.ScreenArea.Centre - (Interface.Selected?.Node.Rect.ScreenArea.Centre ?? default);
            var across = way.X > 0 ? Key.GamepadRight : Key.GamepadLeft;
            var along = way.Y > 0 ? Key.GamepadUp : Key.GamepadDown;
            var (first, second) = Math.Abs(way.X) > 3 * Math.Abs(way.Y) ? (across, along) : (along, across);
            Press(tried.Add((Interface.Selected, first)) ? first : second);
            RunFrames(1);
        }
    }
}
