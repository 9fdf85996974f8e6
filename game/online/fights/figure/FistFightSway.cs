/*
 * Adds a dying swing to the spine and chest each time the animator has posed them. Kick adds the
 * component where needed and calls Play, whose tween writes _degrees; Lean reads that at every
 * Posing and bends the bones.
 */
namespace Quarnby;

/// <summary>Rocks the trunk on top of its movement when a punch hits the guard.</summary>
public sealed class FistFightSway : Component
{
    private const float SpineShare = 0.45f,
        ChestShare = 0.55f;
    private const float Vibrato = 3,
        Elasticity = 0.6f;

    private Animator _animator = null!;
    private Vector3 _pushDir;
    private float _degrees;

    protected override void Created()
    {
        _animator = Get<Animator>()!;
        Listen(_animator.Posing, Lean);
    }

    public static void Kick(Animator? animator, Vector3 pushDir, float degrees, float seconds)
    {
        if (seconds > 0 && degrees > 0 && animator is { IsActiveAndEnabled: true } && animator.Bone("Spine") is not null)
            animator.Node.GetOrAdd<FistFightSway>().Play(pushDir, degrees, seconds);
    }

    public void Play(Vector3 pushDir, float degrees, float seconds)
    {
        // A push without a level part is taken as one straight backward.
        if ((FightGeometry.LevelDirection(pushDir) ?? FightGeometry.LevelDirection(-Node.Forward)) is not { } direction)
            return;
        _pushDir = direction;
        Tween.Start(this, "sway", 0, 1, seconds, share => _degrees = degrees * SwingAt(share)).With(Ease.Linear);
    }

    /// <summary>
    /// Three half-waves that shrink to nothing: 0.83 at a sixth of the time, -0.5 × 0.6 = -0.3 at
    /// half, 0 at the end, so the trunk finishes upright.
    /// </summary>
    private static float SwingAt(float share) =>
        MathF.Sin(share * MathF.PI * Vibrato) * (1 - share) is var swing && swing < 0 ? swing * Elasticity : swing;

    private void Lean()
    {
        if (_degrees == 0)
            return;
        var lean = Node.DirectionToLocal(_pushDir) * _degrees;
        _animator.Bend("spine", lean.Z * SpineShare, lean.X * SpineShare);
        _animator.Bend("chest", lean.Z * ChestShare, lean.X * ChestShare);
    }
}
