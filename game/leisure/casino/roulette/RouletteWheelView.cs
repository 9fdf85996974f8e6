/*
 * Shows what the table decides: BeginSpin runs the ball to a number, ShowResult puts it there, and
 * SetIdle cuts a spin short. LateFrame turns the rotor and then places the ball in the rotor's
 * axes, at rest or by Spin. Evaluate works out the ball's place from the share of the spin alone,
 * so a late joiner sees the same flight. FireEvents compares that share with _bouncesFired and
 * _lastFret to send each sound at its moment.
 */
using static Quarnby.RouletteRules;

namespace Quarnby;

/// <summary>
/// Turns the wheel, and runs the ball into the pocket that the table names. It decides nothing. The ball is placed in the rotor's
/// own axes, by the share of the spin that is over, in real time: so it lands at the same moment for everybody.
/// </summary>
public sealed class RouletteWheelView : Component
{
    public const float PocketStep = 360f / PocketCount;
    /// <summary>
    /// Compared with squared lengths as well as with a speed.
    /// </summary>
    private const float Tiny = 0.0001f;

    public Node? rotor;
    public Node? ball;
    public Vector3 rotorAxis = Vector3.UnitZ;

    /// <summary>The direction of the angle 0.</summary>
    public Vector3 rotorReference = Vector3.UnitX;
    public float zeroAngle;

    /// <summary>The numbers follow each other toward negative angles.</summary>
    public bool numbersClockwise = true;
    public float pocketRadius = 0.23f,
        pocketHeight = 0.03f;
    public float trackRadius = 0.36f,
        trackHeight = 0.07f;
    /// <summary>
    /// Degrees per second; the sign also decides from which side the ball comes to its pocket.
    /// </summary>
    public float rotorSpeed = 28;
    public float spinRevolutions = DefaultSpinRevolutions,
        decayPower = DefaultSpinDecayPower;

    /// <summary>The shares of the spin at which the ball leaves the track, and reaches the pockets.</summary>
    public float trackExit = 0.6f,
        rattleStart = 0.78f;
    public int bounces = 2;
    public float diamondBounceHeight = 0.03f,
        fretHopHeight = 0.012f;

    private Mode _mode;
    private int _number = -1;
    private float _duration = 1;
    private double _startRealtime;
    /// <summary>
    /// How far the sounds of this spin have come; BeginSpin sets them for the moment at which it is
    /// joined.
    /// </summary>
    private int _bouncesFired,
        _lastFret;

    public enum Mode
    {
        Idle = 0,
        Spinning = 1,
        Resting = 2,
    }

    public Node? Rotor => rotor;

    private RouletteWheelAudio Audio => field ??= Node.GetOrAdd<RouletteWheelAudio>();
    private Vector3 Axis => rotorAxis.LengthSquared() > Tiny ? Vector3.Normalize(rotorAxis) : Vector3.UnitZ;
    /// <summary>
    /// X and Y can't both lie along one axis, so the last fallback has a value.
    /// </summary>
    private Vector3 Reference => Across(rotorReference) ?? Across(Vector3.UnitX) ?? Across(Vector3.UnitY)!.Value;

    protected override void Created() => ball?.IsActive = _mode != Mode.Idle;

    protected override void Started() => Audio.StartWheelLoop(rotor);

    protected override void LateFrame()
    {
        if (rotor is null)
            return;
        // The rotor turns before the ball is placed, or the ball would lag a frame behind. A
        // resting ball is placed anew each frame to ride along.
        rotor.LocalRotation = Quaternion.Normalize(Maths.Then(Turn(rotorSpeed * Time.Delta), rotor.LocalRotation));
        if (_mode == Mode.Resting)
            PlaceBall(PocketAngle(_number), pocketRadius, pocketHeight);
        else if (_mode == Mode.Spinning)
            Spin(Maths.Clamp01((float)(Time.RealNow - _startRealtime) / _duration));
    }

    /// <summary>
    /// Get rather than Audio, which would add the component if there were none.
    /// </summary>
    protected override void Deactivated() => Get<RouletteWheelAudio>()?.StopRoll();

    /// <param name="elapsed">Seconds of it that have passed already.</param>
    public void BeginSpin(int number, float duration, float elapsed)
    {
        // Sets the number, makes the ball if need be and stops an earlier roll. If the spin is all
        // but over, or there is no ball, this result simply stays.
        ShowResult(number);
        // At least half a second, since LateFrame divides by it.
        _duration = Math.Max(duration, 0.5f);
        elapsed = Math.Clamp(elapsed, 0, _duration);
        if (elapsed >= _duration - 0.05f || ball is null)
            return;
        (_mode, _startRealtime) = (Mode.Spinning, Time.RealNow - elapsed);
        var t = elapsed / _duration;
        (_bouncesFired, _lastFret) = (BouncesPassed(t), FretIndex(t));
        // The ball must be in place before its position is handed to the sound.
        Evaluate(t);
        Audio.SpinStarted(ball.Position, elapsed);
    }

    public void ShowResult(int number)
    {
        (_mode, _number) = (Mode.Resting, Math.Clamp(number, 0, PocketCount - 1));
        if (rotor is not null)
            ball ??= FeltPieces.Plain("RouletteBall (auto)", static kit => kit.Ball(default, 0.0125f, new(Color.White))).Copy(Node);
        ball?.IsActive = true;
        Audio.StopRoll();
    }

    /// <summary>A ball that still runs drops into its pocket at once.</summary>
    public void SetIdle()
    {
        // The mode becomes Resting, not Idle: the ball stays visible in the last pocket.
        if (_mode == Mode.Spinning)
            ShowResult(_number);
    }

    /// <summary>
    /// In the rotor's axes. With numbersClockwise, the number at wheel index 3 lies at zeroAngle −
    /// 3 × PocketStep.
    /// </summary>
    public float PocketAngle(int number) => zeroAngle + (WheelIndexOf(number) * (numbersClockwise ? -PocketStep : PocketStep));

    private void Spin(float t)
    {
        Evaluate(t);
        FireEvents(t, ball!.Position);
        Audio.Tick(ball.Position, SpinSpeed01(t, decayPower), 1 - Drop(t), rotor!.Position, Vector3.Transform(Axis, rotor.Rotation));
        if (t < 1)
            return;
        // Leaving the mode makes Settled sound once per spin.
        _mode = Mode.Resting;
        Audio.Settled(ball.Position);
    }

    private void Evaluate(float t)
    {
        var (travel, drop) = (Travel(t), Drop(t));
        var down = Maths.SmoothStep(0, 1, drop);
        var height = float.Lerp(trackHeight, pocketHeight, down);
        // With 2 bounces the sine makes three arcs, touching down at a third and two thirds of the
        // drop, which is at t = 0.66 and 0.72 by default. Each arc is lower than the last.
        if (drop is > 0 and < 1 && bounces > 0)
            height += (1 - (0.6f * drop)) * MathF.Abs(MathF.Sin(drop * MathF.PI * (bounces + 1))) * diamondBounceHeight;
        else if (t >= rattleStart && t < 1)
            height += MathF.Abs(MathF.Cos(MathF.PI * (((travel / PocketStep) + 0.5f) % 1))) * fretHopHeight * Rattle(t);
        // The travel is an offset from the pocket, and has to end at 0, or the ball would jump
        // when it comes to rest.
        PlaceBall(PocketAngle(_number) + (rotorSpeed >= 0 ? travel : -travel), float.Lerp(trackRadius, pocketRadius, down), height);
    }

    private void FireEvents(float t, Vector3 position)
    {
        if (BouncesPassed(t) > _bouncesFired)
        {
            _bouncesFired = BouncesPassed(t);
            // Of 2 bounces the first has strength 1 and the second 0.5. With no bounces this isn't
            // reached, so nothing is divided by 0.
            Audio.DiamondHit(position, 1 - ((_bouncesFired - 1f) / bounces));
        }
        if (t >= rattleStart && t < 1 && FretIndex(t) != _lastFret)
            Audio.FretClick(position, Rattle(t));
        _lastFret = FretIndex(t);
    }

    private void PlaceBall(float angle, float radius, float height)
    {
        if (rotor is not null)
            ball?.Position = rotor.ToWorld((Axis * height) + (Vector3.Transform(Reference, Turn(angle)) * radius));
    }

    private float Travel(float t) => SpinTravelDegrees(t, spinRevolutions, decayPower);

    /// <summary>0 on the track, 1 among the pockets.</summary>
    private float Drop(float t) => Maths.InverseLerp(trackExit, rattleStart, t);

    /// <summary>What is left of the speed with which it reached the pockets.</summary>
    private float Rattle(float t) => Maths.Clamp01(SpinSpeed01(t, decayPower) / Math.Max(SpinSpeed01(rattleStart, decayPower), Tiny));

    /// <summary>
    /// The arcs outnumber the bounces by one; the cap keeps the end of the last arc from counting
    /// as a hit.
    /// </summary>
    private int BouncesPassed(float t) => Math.Max(0, Math.Min(bounces, (int)(Drop(t) * (bounces + 1))));

    private int FretIndex(float t) => (int)((Travel(t) / PocketStep) + 0.5f);

    private Quaternion Turn(float degrees) => Quaternion.CreateFromAxisAngle(Axis, degrees * Maths.ToRadians);

    private Vector3? Across(Vector3 direction) =>
        direction - (Axis * Vector3.Dot(direction, Axis)) is var flat && flat.LengthSquared() >= Tiny ? Vector3.Normalize(flat) : null;
}
