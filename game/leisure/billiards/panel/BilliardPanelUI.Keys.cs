namespace Quarnby;

// Keys, gamepad, wheel and right mouse button. They work the same controls as a finger does.
public sealed partial class BilliardPanelUI
{
    // Degrees a second, and degrees a step.
    private const float SlowestTurn = 5,
        FastestTurn = 60,
        FineTurn = 1,
        FineStep = 0.1f;
    private const float SecondsToFastestTurn = 1.2f,
        SecondsToFullPower = 2;

    /// <summary>Metres of cloth that the mouse is pulled for full power.</summary>
    private const float FullPull = 0.5f;

    /// <summary>Metres a second for the ball in hand, and radii of its face for the dot.</summary>
    private const float HandSpeed = 0.6f,
        DotSpeed = 1.5f;

    private Puller _puller;
    private Vector2 _pullStart;
    private float _secondsPulled,
        _secondsTurned;
    private KeyRepeat _fineSteps;

    /// <summary>Where the keys have led the ball in hand. It may lie within another ball, which the ball then passes.</summary>
    private Vector2? _hand;

    private enum Puller
    {
        None,
        Mouse,
        Space,
        Trigger,

        /// <summary>The pull is over, and the trigger still down.</summary>
        SpentTrigger,
    }

    private static float Trigger => Input.Axis(InputAxis.GamepadRightTrigger);

    private static float Between(Key less, Key more) => (Input.IsHeld(more) ? 1 : 0) - (Input.IsHeld(less) ? 1 : 0);

    private static Vector2 Stick(InputAxis x, InputAxis y) => new(Input.Axis(x), Input.Axis(y));

    private void ResetKeys() => (_puller, _hand, _secondsTurned) = (Puller.None, null, 0);

    private void ReadKeys()
    {
        if (
            Match.IsBallInHand && (Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl) || Input.IsHeld(Key.GamepadLeftShoulder))
        )
            LeadBall();
        else
        {
            _hand = null;
            TurnAim(-ClockwiseDegrees() * Maths.ToRadians);
        }
        MoveDot();
        if (_puller == Puller.None)
            TakeHold();
        PullCue();
    }

    private void LeadBall()
    {
        var stick = Stick(InputAxis.GamepadLeftX, InputAxis.GamepadLeftY);
        var way = new Vector2(Between(Key.A, Key.D), Between(Key.S, Key.W)) + (stick * stick.Length());
        if (way != default)
            _hand = MoveCueBall((_hand ?? CuePosition) + (way * (HandSpeed * Time.RealDelta)));
    }

    private float ClockwiseDegrees()
    {
        var keys = Between(Key.A, Key.D);
        _secondsTurned = keys == 0 ? 0 : _secondsTurned + Time.RealDelta;
        var isFine = Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift);
        var byKeys =
            keys * (isFine ? FineTurn : Maths.Lerp(SlowestTurn, FastestTurn, Maths.Clamp01(_secondsTurned / SecondsToFastestTurn)));
        var byStick = MathF.Pow(Input.Axis(InputAxis.GamepadLeftX), 3) * FastestTurn;
        var cross = Between(Key.GamepadLeft, Key.GamepadRight);
        var steps = (_fineSteps.Fires(cross != 0) ? cross : 0) - Input.Axis(InputAxis.Wheel);
        return ((byKeys + byStick) * Time.RealDelta) + (steps * FineStep);
    }

    private void MoveDot()
    {
        var way =
            new Vector2(Between(Key.Left, Key.Right), Between(Key.Down, Key.Up)) + Stick(InputAxis.GamepadRightX, InputAxis.GamepadRightY);
        if (Input.Take(Key.C) || Input.Take(Key.GamepadRightStick))
            spinWidget.MoveDot(default);
        else if (way != default)
            spinWidget.MoveDot(spinWidget.Spin + (way * (DotSpeed * Time.RealDelta)));
    }

    private void TakeHold()
    {
        if (powerSlider.IsDragging)
            return;
        if (Input.WasPressed(Key.MouseRight) && PointUnder(Input.MousePosition) is { } point)
            (_puller, _pullStart) = (Puller.Mouse, point);
        else if (Input.WasPressed(Key.Space))
            (_puller, _secondsPulled) = (Puller.Space, 0);
        else if (Trigger > 0)
            _puller = Puller.Trigger;
    }

    /// <summary>Space and trigger are squared, for most pots need less than a third of the power.</summary>
    private void PullCue()
    {
        switch (_puller)
        {
            case Puller.Mouse when Input.WasPressed(Key.MouseLeft):
            case Puller.Trigger or Puller.SpentTrigger when Trigger <= 0:
                CallOffPull();
                break;
            case Puller.Mouse:
                var pulled = Vector2.Dot(_pullStart - (PointUnder(Input.MousePosition) ?? _pullStart), ShotInput.DirectionOf(_angle));
                PullUntil(!Input.IsHeld(Key.MouseRight), pulled / FullPull);
                break;
            case Puller.Space:
                _secondsPulled += Time.RealDelta;
                PullUntil(!Input.IsHeld(Key.Space), MathF.Pow(_secondsPulled / SecondsToFullPower, 2));
                break;
            case Puller.Trigger:
                PullUntil(Input.Take(Key.GamepadSouth), Trigger * Trigger);
                break;
        }
    }

    private void PullUntil(bool letsGo, float power)
    {
        powerSlider.Pull(power);
        if (!letsGo)
            return;
        _puller = Puller.None;
        powerSlider.LetGo();
    }

    private void CallOffPull()
    {
        _puller = Trigger > 0 ? Puller.SpentTrigger : Puller.None;
        powerSlider.CallOff();
    }
}
