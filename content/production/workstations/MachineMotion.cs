namespace Quarnby.Content;

/// <summary>Moves what moves on a machine: its parts run up and down with its work, its belt with the packs. At rest it is switched off.</summary>
internal sealed class MachineMotion : Component
{
    private const float RunUpSeconds = 0.8f,
        RunDownSeconds = 3;

    /// <summary>So many times a second it turns about its forward axis, or with a stroke goes there and back.</summary>
    public sealed record Part(Node Node, float PerSecond, Vector3? Stroke = null)
    {
        public Vector3 Home { get; } = Node.LocalPosition;
    }

    public WorkstationController machine = null!;
    public Node slats = null!;
    public List<Part> parts = [];

    /// <summary>What they gave off stays in the air when the work ends.</summary>
    public List<ParticleEmitter> emitters = [];

    private float _pace;
    private double _worked;
    private float _beltShift;

    protected override void Created() => Listen(machine.OnStateChanged, Wake);

    protected override void Frame()
    {
        _pace = Maths.Clamp01(_pace + (Time.Delta / (machine.IsProcessing ? RunUpSeconds : -RunDownSeconds)));
        _worked += _pace * Time.Delta;
        foreach (var part in parts)
            Move(part, (float)(_worked * part.PerSecond % 1) * MathF.Tau);
        foreach (var emitter in emitters)
            emitter.IsEmitting = machine.IsProcessing;
        if (machine.IsAwake)
            RunBelt();
        else
            IsEnabled = _pace > 0;
    }

    private void Wake() => IsEnabled = true;

    private static void Move(Part part, float angle)
    {
        if (part.Stroke is { } stroke)
            part.Node.LocalPosition = part.Home + (stroke * MathF.Sin(angle));
        else
            part.Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
    }

    /// <summary>After the way from one slat to the next, all are where they began.</summary>
    private void RunBelt()
    {
        _beltShift = (_beltShift + (machine.beltSpeed * Time.Delta)) % ConveyorModel.SlatPitch;
        slats.LocalPosition = new(_beltShift, 0, 0);
    }
}
