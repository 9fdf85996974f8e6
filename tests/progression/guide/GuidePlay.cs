/*
 * Lets a test drive the guide and the interface the way a player would, through key presses and
 * walking on a Stage. The extension methods share no state; each repeats an action until the game
 * shows the result, and the two key loops assert a limit so that a stuck guide fails the test. The
 * walking helpers plan a route in the vehicle's own space, then walk it in world space.
 */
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
            // The first Backspace only asks and the second confirms, so both have to land while
            // the button is usable and input is free.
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
            // Fewest tries from this control win, then the best direction. With the target 30
            // right and 100 up, Up goes first; if that leads back here, Right is next. With
            // nothing selected the way is zero, so Down starts.
            var next = arrows.MinBy(arrow => (tried.Count(t => t == (from, arrow.Key)), -Vector2.Dot(arrow.Way, way))).Key;
            tried.Add((from, next));
            stage.Press(next);
        }
        stage.PressAll(hands == Hands.Gamepad ? Key.GamepadSouth : Key.Enter);
    }

    /// <summary>Round the corners of the vehicle there, if it stands in the way.</summary>
    public static void WalkAroundVehicleTo(this Stage stage, Vector3 goal)
    {
        stage.ClearVehicleOnWayTo(goal);
        stage.WalkTo(goal.X, goal.Z);
    }

    /// <summary>Only as far as the last of those corners.</summary>
    public static void ClearVehicleOnWayTo(this Stage stage, Vector3 goal)
    {
        var vehicle = CarEnterExit.All.MinBy(car => Maths.FlatDistance(car.Node.Position, goal))!.Node;
        var (from, to) = (vehicle.ToLocal(Scenes.FindTagged("Player")!.Position), vehicle.ToLocal(goal));
        Vector3[] corners = [new(-2.2f, 0, -4.2f), new(2.2f, 0, -4.2f), new(-2.2f, 0, 4.2f), new(2.2f, 0, 4.2f)];
        IEnumerable<Vector3[]> ways =
        [
            [from, to],
            .. corners.SelectMany(a => corners.Select(b => (Vector3[])[from, a, b, to])),
        ];
        // Seventeen routes compete: the direct one and sixteen by two corners. Where both corners
        // are the same, Distinct leaves one stop; the direct route leaves none, so nobody walks.
        var best = ways.MinBy(static way => way.Zip(way[1..], Cost).Sum())!;
        foreach (var point in best[1..^1].Distinct().Select(vehicle.ToWorld))
            stage.WalkTo(point.X, point.Z);

        // Each of 99 samples inside the vehicle's box adds 2. Crossing at z = 0 from x = -4 to 4
        // costs 8 plus about 78, while the way round by two corners costs about 13.5.
        static float Cost(Vector3 a, Vector3 b) =>
            Maths.FlatDistance(a, b)
            + Enumerable.Range(1, 99).Count(i => Vector3.Abs(Vector3.Lerp(a, b, i / 100f)) is { X: < 1.6f, Z: < 3.5f }) * 2;
    }
}
