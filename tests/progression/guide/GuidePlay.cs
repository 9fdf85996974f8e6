using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class GuidePlay
{
    /// <summary>Step by step with Backspace, as a player does who has pressed the intro's start.</summary>
    public static void SkipTheGuide(this Stage stage)
    {
        for (var steps = 0; FtueGates.IsActive; steps++)
        {
            Assert.True(steps < 14, "Skipping goes round in circles.");
            stage.RunUntil(static () => FtueObjectiveUI.Instance!.skipButton.IsUsable && !Input.IsHeldBack, within: 6);
            stage.Press(Key.Backspace);
            stage.Press(Key.Backspace);
        }
        stage.Run(0.3);
    }

    /// <summary>Moves the selection there with arrows or the cross, trying the likeliest way first, and presses it.</summary>
    public static void Choose(this Stage stage, Control control, Hands hands)
    {
        (Key Key, Vector2 Way)[] arrows =
        [
            (hands.Down, -Vector2.UnitY),
            (hands.Up, Vector2.UnitY),
            (hands.Right, Vector2.UnitX),
            (hands.Left, -Vector2.UnitX),
        ];
        List<(Control?, Key)> tried = [];
        while (Interface.Selected is var from && from != control)
        {
            Assert.True(tried.Count < 60, $"The {hands.Name} doesn't get to {Interface.PathOf(control.Node)}.");
            var way = control.Node.Rect.ScreenArea.Centre - from?.Node.Rect.ScreenArea.Centre ?? default;
            var next = arrows.MinBy(arrow => (tried.Count(t => t == (from, arrow.Key)), -Vector2.Dot(arrow.Way, way))).Key;
            tried.Add((from, next));
            stage.Press(next);
        }
        stage.PressAll(hands == Hands.Gamepad ? Key.GamepadSouth : Key.Enter);
    }

    /// <summary>Round the tail of the own vehicle where that stands in the way.</summary>
    public static void WalkAroundVehicleTo(this Stage stage, Vector3 goal)
    {
        var vehicle = GarageManager.Instance!.ActiveVehicle!;
        var (from, to) = (vehicle.ToLocal(Scenes.FindTagged("Player")!.Position), vehicle.ToLocal(goal));
        if (from.Length() < 6 && from.X * to.X < 0 && Math.Abs(to.X) > 1)
        {
            foreach (var side in (float[])[Math.Sign(from.X), Math.Sign(to.X)])
            {
                var corner = vehicle.ToWorld(new(2 * side, 0, -5));
                stage.WalkTo(corner.X, corner.Z);
            }
        }
        stage.WalkTo(goal.X, goal.Z);
    }
}
