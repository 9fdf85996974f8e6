namespace Quarnby;

/// <summary>Records how its vehicle is driven, and drives it the same way again.</summary>
[CallOrder(-53)]
[Unplaced("A tool for tuning vehicles: a replay would drive the player's truck for him.")]
public sealed class Veltra_Recorder : Veltra_Component
{
    public enum RecorderMode
    {
        Neutral,
        Record,
        Play,
    }

    /// <summary>Metres that a replay may stray before it is put right.</summary>
    private const float Stray = 0.03f;

    private readonly Veltra_Inputs _replayed = new();
    private List<Moment> _clip = [];
    private int _next;

    /// <summary>The vehicle in one physics step.</summary>
    public readonly record struct Moment(
        Vector3 Position,
        Quaternion Rotation,
        Vector3 Velocity,
        Vector3 AngularVelocity,
        float Throttle,
        float Brake,
        float Steer,
        float Handbrake,
        float Clutch,
        float Nos
    );

    public RecorderMode mode { get; private set; }

    /// <summary>What was recorded last; <see cref="Play(IReadOnlyList{Moment})"/> takes it, also on another vehicle.</summary>
    public IReadOnlyList<Moment> Clip => _clip;

    protected override void PhysicsStep()
    {
        if (mode == RecorderMode.Neutral)
            return;
        if (CarController is not { IsEnabled: true, Rigid: { } body, Inputs: { } inputs })
            Stop();
        else if (mode == RecorderMode.Record)
            _clip.Add(MomentOf(body, inputs.inputs));
        else if (_next < _clip.Count)
            Show(_clip[_next++], body);
        else
            Stop();
    }

    public override void Reload() => Stop();

    /// <summary>Begins a recording, or ends the one that runs.</summary>
    public void Record()
    {
        if (mode == RecorderMode.Record)
            Stop();
        else if (mode == RecorderMode.Neutral)
            (_clip, mode) = ([], RecorderMode.Record);
    }

    /// <summary>Replays the last recording, or ends the replay that runs.</summary>
    public void Play() => Play(_clip);

    public void Play(IReadOnlyList<Moment> clip)
    {
        if (mode == RecorderMode.Play)
            Stop();
        else if (mode == RecorderMode.Neutral && clip.Count > 0 && CarController?.Inputs is { } inputs)
        {
            _clip = [.. clip];
            _next = 0;
            mode = RecorderMode.Play;
            inputs.OverrideInputs(_replayed);
        }
    }

    public void Stop()
    {
        var wasPlaying = mode == RecorderMode.Play;
        mode = RecorderMode.Neutral;
        if (!wasPlaying || CarController?.Inputs is not { } inputs || inputs.inputs != _replayed)
            return;
        inputs.DisableOverrideInputs();
        inputs.ResetInputs();
    }

    private static Moment MomentOf(Body body, Veltra_Inputs by) =>
        new(
            body.Node.Position,
            body.Node.Rotation,
            body.Velocity,
            body.AngularVelocity,
            by.throttleInput,
            by.brakeInput,
            by.steerInput,
            by.handbrakeInput,
            by.clutchInput,
            by.nosInput
        );

    private void Show(in Moment moment, Body body)
    {
        _replayed.throttleInput = moment.Throttle;
        _replayed.brakeInput = moment.Brake;
        _replayed.steerInput = moment.Steer;
        _replayed.handbrakeInput = moment.Handbrake;
        _replayed.clutchInput = moment.Clutch;
        _replayed.nosInput = moment.Nos;
        if (Vector3.Distance(body.Node.Position, moment.Position) > Stray)
            body.Node.SetPlace(moment.Position, moment.Rotation);
        (body.Velocity, body.AngularVelocity) = (moment.Velocity, moment.AngularVelocity);
    }
}
