namespace Quarnby.Content;

/// <summary>What a ship shows of its way: a slow roll, foam, smoke and the engine's beat; lines while it lies at the quay.</summary>
internal sealed class ShipLook : Component
{
    private const float FullSpeed = 12;

    public PortShip ship = null!;
    public Node hull = null!,
        foam = null!,
        lines = null!;
    public ParticleEmitter smoke = null!;

    private SoundSource? _engine;
    private Vector3 _lastPosition;
    private float _pace;

    protected override void Activated() => (_lastPosition, _pace) = (Node.Position, 0);

    protected override void Started() => _engine = GameSfx.CreateLoop3D("diesel_idle_on", smoke.Node, 0.5f, 12, 110, playNow: false);

    protected override void LateFrame()
    {
        if (Time.Delta <= 0)
            return;
        var ahead = ship.IsMoving ? Vector3.Dot(Node.Position - _lastPosition, Node.Forward) / Time.Delta : 0;
        _pace = Maths.MoveTowards(_pace, Maths.Clamp01(ahead / FullSpeed), Time.Delta);
        _lastPosition = Node.Position;
        Roll((float)(Time.Now % 3600));
        foam.IsActive = _pace > 0.05f;
        foam.LocalPosition = new(0, (_pace - 1) * 0.9f, 0);
        lines.IsActive = Vector3.Distance(Node.Position, ship.BerthPosition) < 0.3f;
        smoke.Rate = Maths.Lerp(3, 18, _pace);
        Beat();
    }

    private void Roll(float time) =>
        hull.LocalRotation = Maths.FromAngles(
            (0.1f + (0.5f * _pace)) * MathF.Sin(0.7f * time),
            0,
            (0.4f + (1.4f * _pace)) * MathF.Sin(0.9f * time)
        );

    private void Beat()
    {
        if (_engine is null)
            return;
        _engine.Pitch = 0.5f + (0.3f * _pace);
        if (!_engine.IsPlaying)
            _engine.Play();
    }
}
