namespace Quarnby.Content;

/// <summary>Moves the machines' parts while its node is active. They stay where they are when the work stops.</summary>
public sealed class FactoryMachinery : Component
{
    private const float HammerLift = 0.7f,
        HammerSeconds = 0.9f,
        FallShare = 0.15f;

    /// <summary>With degrees a second about their own y axis.</summary>
    public List<(Node Part, float Speed)> wheels = [];
    public Node? hammer;
    public ParticleEmitter? sparks;

    private float _stroke;

    protected override void Frame()
    {
        foreach (var (part, speed) in wheels)
            part.LocalRotation = Quaternion.Normalize(Maths.Then(Maths.Yaw(speed * Time.Delta), part.LocalRotation));
        _stroke += Time.Delta / HammerSeconds;
        if (_stroke >= 1)
        {
            _stroke %= 1;
            sparks?.Emit(14);
        }
        hammer?.LocalPosition = new(0, HammerLift * MathF.Min(_stroke / (1 - FallShare), (1 - _stroke) / FallShare), 0);
    }
}
