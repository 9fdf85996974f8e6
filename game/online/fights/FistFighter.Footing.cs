/*
 * Holds the fighter to a spot and turns him to the opponent while the duel lasts. TakeSpot places
 * him and remembers the spot, ReturnToSpot walks him back to it, and FaceOpponent turns him.
 * ApplyLocks takes walking and interaction away and gives them back, judging by InDuel,
 * IsKnockedOut and _controlsBackAt, so callers must change those first. FindReferences has to run
 * before the rest, which otherwise finds no components to act on.
 */
namespace Quarnby;

// Where the fighter stands and faces, and what is taken from the player meanwhile.
public sealed partial class FistFighter
{
    private const float TurnSpeed = 720;
    private const float SpotTolerance = 0.03f;
    private const float GroundRayRise = 1.5f,
        GroundRayLength = 4;

    private ThirdPersonController? _tpc;
    private CharacterInputs? _input;
    private Walker? _walker;
    private PlayerInteraction? _interaction;
    private Vector3 _homePos;
    private double? _controlsBackAt;
    /// <summary>
    /// Filled when the lock closes and written back when it opens.
    /// </summary>
    private (float MoveSpeed, float SprintSpeed, float JumpHeight) _saved;

    /// <summary>In a duel, on the ground or getting up: the player neither walks nor acts.</summary>
    public bool IsLocked { get; private set; }

    private void FindReferences()
    {
        (_animator, _walker) = (Get<Animator>(), Get<Walker>());
        (_tpc, _input) = (Get<ThirdPersonController>(), Get<CharacterInputs>());
        _interaction = Node.GetInChildren<PlayerInteraction>();
    }

    private void TakeSpot(Vector3 standPos, float faceYaw)
    {
        EmoteController.Instance?.StopEmote();
        PlayerInteraction.FindCarry(Node)?.DropCargoNearby();
        Tween.StopAll(this);
        // Stopping the tweens leaves the last shake offset here; if kept, the next shake would
        // take it off a view whose yaw has been reset since.
        _appliedShake = default;
        _tpc?.HardStop();
        Teleport(SnapToGround(standPos), faceYaw);
        _tpc?.ResetCameraYaw(faceYaw);
    }

    /// <summary>
    /// The ray starts 1.5 above the point and is 4 long, so it finds ground down to 2.5 below; for
    /// a point at height 10 it runs from 11.5 to 7.5. If it meets nothing, the point stays as it
    /// is.
    /// </summary>
    private Vector3 SnapToGround(Vector3 point)
    {
        var layers = _tpc.Live is { GroundLayers: not 0 and var ground } ? ground : Physics.AllLayers;
        var above = point + new Vector3(0, GroundRayRise, 0);
        return Physics.Raycast(above, -Vector3.UnitY, out var hit, GroundRayLength, layers) ? hit.Point : point;
    }

    private void Teleport(Vector3 position, float yaw)
    {
        // The home moves along with the body, or else ReturnToSpot would pull a fighter who got up
        // elsewhere back to his old spot.
        _homePos = position;
        Node.SetPlace(position, Maths.Yaw(yaw));
    }

    private void ReturnToSpot()
    {
        // Height is ignored, and the step is never longer than the way left, so he doesn't
        // overshoot.
        var way = (_homePos - Node.Position) with { Y = 0 };
        if (_walker.Live is { IsEnabled: true } walker && way.Length() >= SpotTolerance)
            walker.Move(Maths.MoveTowards(Vector3.Zero, way, Config.returnSpeed * Time.Delta));
    }

    private float? HeadingToOpponent() =>
        _opponent.Live is { } opponent ? FightGeometry.HeadingOf(opponent.Position - Node.Position) : null;

    /// <summary>
    /// Turns by at most the given angle. LateFrame allows 720 degrees a second, which is 14.4 in a
    /// frame of 0.02 seconds; StartPunch allows 180 and so turns him fully at once.
    /// </summary>
    private void FaceOpponent(float mostDegrees)
    {
        if (HeadingToOpponent() is not { } heading)
            return;
        var yaw = Node.Angles.Y;
        Node.Rotation = Maths.Yaw(yaw + Math.Clamp(Maths.DeltaAngle(yaw, heading), -mostDegrees, mostDegrees));
    }

    private void UpdateLockOn()
    {
        if (_tpc.Live is not { } walking)
            return;
        walking.LockOnActive = IsStanding && _opponent.Live is not null;
        walking.LockOnYaw = HeadingToOpponent() ?? walking.LockOnYaw;
    }

    private void ReturnControlsWhenDue()
    {
        if (_controlsBackAt is not { } due || Time.Now < due)
            return;
        // Cleared first, because ApplyLocks keeps the lock for as long as a time is set.
        _controlsBackAt = null;
        ApplyLocks();
    }

    private void ApplyLocks()
    {
        // Goes on only if the lock has to change. Locking twice would save the zeroed speeds as
        // the player's own, and he couldn't walk after the duel.
        if (IsLocked == (InDuel || IsKnockedOut || _controlsBackAt is not null))
            return;
        IsLocked = !IsLocked;
        // A vehicle that was entered meanwhile keeps the interaction off by itself.
        _interaction.Live?.SetInteractionEnabled(!IsLocked && CarEnterExit.CurrentDrivenCar is null);
        if (_tpc.Live is not { } walking)
            return;
        if (IsLocked)
        {
            _saved = (walking.MoveSpeed, walking.SprintSpeed, walking.JumpHeight);
            walking.HardStop();
        }
        (walking.MoveSpeed, walking.SprintSpeed, walking.JumpHeight) = IsLocked ? default : _saved;
    }

    private void ClearMoveInput()
    {
        // A sprint that is switched on by toggle outlasts the lock, while one that is held down is
        // dropped.
        if (IsLocked && _input.Live is { } input)
            (input.move, input.jump, input.sprint) = (default, false, input.sprint && input.sprintToggle);
    }
}
