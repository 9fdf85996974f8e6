/*
 * Supplies two sets of button pictures that DrivingOptions gives to Veltra_GamepadIcons, one with
 * letters and one with shapes. Both start from Common and add the eight pictures in which they
 * differ: four face buttons, two shoulders and two triggers.
 */
using Pictures = Quarnby.Veltra_GamepadIcons.GamepadIcons;

namespace Quarnby.Content;

/// <summary>What is printed on the buttons of a gamepad.</summary>
internal static class GamepadPictures
{
    /// <summary>
    /// Built anew on each access, and the eight differing pictures are left unset. A picture added
    /// here reaches both sets.
    /// </summary>
    private static Pictures Common =>
        new()
        {
            startButton = Icons.Get("pad_start"),
            selectButton = Icons.Get("pad_select"),
            dpad = Icons.Get("pad_dpad"),
            dpadUp = Icons.Get("pad_dpad_up"),
            dpadDown = Icons.Get("pad_dpad_down"),
            dpadLeft = Icons.Get("pad_dpad_left"),
            dpadRight = Icons.Get("pad_dpad_right"),
            leftStick = Icons.Get("pad_stick_l"),
            rightStick = Icons.Get("pad_stick_r"),
            leftStickPress = Icons.Get("pad_stick_press_l"),
            rightStickPress = Icons.Get("pad_stick_press_r"),
        };

    /// <summary>
    /// Buttons go by where they lie and not by what is printed on them: buttonSouth is pad_a here
    /// and pad_cross in Shapes.
    /// </summary>
    public static Pictures Letters =>
        Common with
        {
            buttonSouth = Icons.Get("pad_a"),
            buttonEast = Icons.Get("pad_b"),
            buttonWest = Icons.Get("pad_x"),
            buttonNorth = Icons.Get("pad_y"),
            leftShoulder = Icons.Get("pad_lb"),
            rightShoulder = Icons.Get("pad_rb"),
            leftTrigger = Icons.Get("pad_lt"),
            rightTrigger = Icons.Get("pad_rt"),
        };

    /// <summary>
    /// Has to fill the same eight members as Letters, since Common has nothing to fall back on for
    /// them.
    /// </summary>
    public static Pictures Shapes =>
        Common with
        {
            buttonSouth = Icons.Get("pad_cross"),
            buttonEast = Icons.Get("pad_circle"),
            buttonWest = Icons.Get("pad_square"),
            buttonNorth = Icons.Get("pad_triangle"),
            leftShoulder = Icons.Get("pad_l1"),
            rightShoulder = Icons.Get("pad_r1"),
            leftTrigger = Icons.Get("pad_l2"),
            rightTrigger = Icons.Get("pad_r2"),
        };
}
