/*
 * Moves the dog over the ground, round walls and, when it is stuck, back to its owner. Step does
 * one frame of walking: it bends the way, avoids walls, eases the speed, checks for a floor and
 * sets the height. CheckStuck watches the progress and falls back on PlaceBehindOwner, which uses
 * FreeWay to find a spot that isn't behind a wall. Both the walk and the placing rest on
 * FindFloor, a ray straight down. _data has to be set before any of it, and _target before the
 * steps that concern the owner.
 */
namespace Quarnby;

// How it gets over the ground and round walls.
public sealed partial class PetFollower
{
    private const float GroundProbeUp = 2.5f,
        GroundProbeDown = 7,
        GroundSnapTolerance = 3,
        AvoidProbeHeight = 0.4f,
        AvoidProbeRadius = 0.25f,
        WallNormalMaxY = 0.5f,
        StuckCheckPeriod = 2.5f,
        StuckMinProgress = 0.5f;

    /// <summary>Metres below the sea's level, where its back stays dry.</summary>
    private const float Paddling = -0.42f;

    /// <summary>
    /// The smaller turns come first. A positive angle means the side to which the wall's normal
    /// leans, and AvoidWalls flips the sign if that is the other one.
    /// </summary>
    private static readonly float[] Detours = [40, -40, 80, -80];

    private readonly int _groundMask = Layers.Mask("Default", "Road", "Buildings"),
        _wallMask = Layers.Mask("Default", "Buildings", "PropsMedium");
    private float _sideBiasDeg;
    private double _nextSideBiasReroll;
    private float _stuckTimer;
    private Vector3 _stuckAnchorPos;

    private void RunToOwner(float speed, float stopAt)
    {
        SetSitting(false);
        Step(_target!.Position, speed, stopAt, curves: true);
    }

    private void Step(Vector3 goal, float speed, float stopAt, bool curves)
    {
        // Distance is measured on the flat, so a goal higher up or lower down doesn't keep the dog
        // walking.
        var way = (goal - Node.Position) with { Y = 0 };
        var distance = way.Length();
        // Also keeps the division below from meeting a distance of zero.
        if (distance <= stopAt)
        {
            SlowDown();
            return;
        }
        var direction = way / distance;
        // The bend fades towards the goal. With a stop at 2 m and a bias of 16 degrees it is 8
        // degrees at 4.5 m and the full 16 from 7 m on; within 1.2 m of the stop the dog goes
        // straight.
        if (curves && distance > stopAt + 1.2f)
            direction = Turned(direction, Maths.Clamp01((distance - stopAt) / 5) * _sideBiasDeg);
        direction = AvoidWalls(direction);
        CurrentSpeed += (speed - CurrentSpeed) * Maths.EaseShare(_data.accelSharpness, Time.Delta);
        // A long frame can't carry the dog past its goal: the step ends at half of stopAt before
        // it at the latest.
        var next = Node.Position + (direction * Math.Min(CurrentSpeed * Time.Delta, distance - (stopAt / 2)));
        // Without a floor ahead the dog stays where it is, but the time still counts as being
        // stuck, so it is fetched in the end.
        if (!HasFloor(next))
        {
            SlowDown();
            CheckStuck(distance);
            return;
        }
        // A height more than 3 m off, or no usable ground, leaves the dog at its present height
        // instead of making it jump.
        Node.Position = GroundAt(next) is { } height && MathF.Abs(height - next.Y) <= GroundSnapTolerance ? next with { Y = height } : next;
        TurnTo(direction, Time.Delta);
        CheckStuck(distance);
    }

    private void SlowDown()
    {
        CurrentSpeed -= CurrentSpeed * Maths.EaseShare(1.5f * _data.accelSharpness, Time.Delta);
        // Easing takes a share of what is left and would only creep towards zero, so the rest is
        // cut off.
        if (CurrentSpeed < 0.05f)
            CurrentSpeed = 0;
    }

    private Vector3 AvoidWalls(Vector3 direction)
    {
        if (!IsBlocked(direction, out var wall))
            return direction;
        var side = Vector3.Dot(wall.Normal, Vector3.Cross(Vector3.UnitY, direction)) > 0 ? 1 : -1;
        foreach (var degrees in Detours)
            if (Turned(direction, degrees * side) is var detour && !IsBlocked(detour, out _))
                return detour;
        // With every detour blocked it walks straight on, and CheckStuck deals with the lack of
        // progress.
        return direction;
    }

    private bool IsBlocked(Vector3 direction, out RayHit wall)
    {
        var nose = Node.Position + new Vector3(0, AvoidProbeHeight, 0);
        // Looks further ahead the faster it runs: 0.9 m when standing, about 2.5 m at 6.5 m/s. A
        // hit whose normal points up by more than 0.5 is a slope to walk on, not a wall.
        return Physics.SphereCast(nose, AvoidProbeRadius, direction, out wall, (CurrentSpeed * 0.25f) + 0.9f, _wallMask)
            && wall.Normal.Y <= WallNormalMaxY;
    }

    /// <summary>A barrel that stands there is no ground. Out of its depth the dog paddles.</summary>
    private float? GroundAt(Vector3 point) => FindFloor(point, out var hit) && hit.Body is null ? MathF.Max(hit.Point.Y, Paddling) : null;

    /// <summary>Outside a flat there is none.</summary>
    private bool HasFloor(Vector3 point) => FindFloor(point, out _);

    /// <summary>
    /// Starts 2.5 m above the point and reaches 7 m below it, so a floor higher or lower than that
    /// is not found.
    /// </summary>
    private bool FindFloor(Vector3 point, out RayHit hit) =>
        Physics.Raycast(point + new Vector3(0, GroundProbeUp, 0), -Vector3.UnitY, out hit, GroundProbeUp + GroundProbeDown, _groundMask);

    private void CheckStuck(float distanceToGoal)
    {
        if ((_stuckTimer += Time.Delta) < StuckCheckPeriod)
            return;
        // Progress is the straight line from where the period began, so running in circles counts
        // as being stuck too.
        var progress = Vector3.Distance(Node.Position, _stuckAnchorPos);
        RestartStuckCheck();
        // Less than 0.5 m in 2.5 seconds is a problem only far from the goal, beyond 4.8 m by
        // default; close by, standing still is normal.
        if (progress >= StuckMinProgress || distanceToGoal <= 1.5f * _data.resumeDistance)
            return;
        PlaceBehindOwner(ReturnsAt);
        CancelDig();
    }

    private void RestartStuckCheck() => (_stuckTimer, _stuckAnchorPos) = (0, Node.Position);

    private void PlaceBehindOwner(float distance, float aside = 0)
    {
        var ahead = _target!.Forward with { Y = 0 };
        // An owner who faces almost straight up or down has no direction on the flat, so a fixed
        // one is used instead of normalising next to nothing.
        var back = ahead.LengthSquared() < 0.01f ? -Vector3.UnitZ : -Vector3.Normalize(ahead);
        var point = _target.Position + FreeWay((back * distance) + (Vector3.Cross(Vector3.UnitY, back) * aside));
        Node.Position = point with { Y = GroundAt(point) ?? point.Y };
        // A whole second's turn at once, 720 degrees by default, so the dog faces its owner
        // immediately.
        TurnTo(_target.Position - point, seconds: 1);
        visualRoot?.IsActive = true;
        CurrentSpeed = 0;
        // The jump must not count as progress, nor the time before it as being stuck.
        RestartStuckCheck();
    }

    /// <summary>From the owner; in a room, who has a wall behind him finds it beside or before him.</summary>
    private Vector3 FreeWay(Vector3 wanted)
    {
        // Tries behind, both sides and the front in this order. The first way without a wall is
        // taken, otherwise the longest stretch up to one. The wanted way must have a length, as it
        // is divided by it.
        var (from, length, best) = (_target!.Position + new Vector3(0, AvoidProbeHeight, 0), wanted.Length(), Vector3.Zero);
        foreach (var degrees in (ReadOnlySpan<float>)[0, 70, -70, 180])
        {
            var direction = Turned(wanted / length, degrees);
            var isBlocked =
                Physics.SphereCast(from, AvoidProbeRadius, direction, out var wall, length, _wallMask) && wall.Normal.Y <= WallNormalMaxY;
            // Stays 0.1 m off the wall: a hit at 1.5 m leaves 1.4 m.
            var free = direction * (isBlocked ? MathF.Max(0, wall.Distance - 0.1f) : length);
            if (!HasFloor(_target.Position + free))
                continue;
            if (!isBlocked)
                return free;
            if (free.LengthSquared() > best.LengthSquared())
                best = free;
        }
        // Still zero if no direction had a floor, which puts the dog at the owner's own position.
        return best;
    }

    private void TurnToOwner() => TurnTo(_target!.Position - Node.Position, Time.Delta);

    private void TurnTo(Vector3 direction, float seconds)
    {
        // So short a direction has no reliable heading, and the dog keeps its own.
        if ((direction with { Y = 0 }).LengthSquared() < 0.0001f)
            return;
        var (heading, most) = (Maths.HeadingOf(Node.Forward), _data.turnDegPerSec * seconds);
        // Turns by the difference between the headings, held to the speed limit: at 720 degrees
        // per second, a frame of 0.02 seconds allows 14.4 degrees.
        Node.Rotation = Maths.Yaw(heading + Math.Clamp(Maths.DeltaAngle(heading, Maths.HeadingOf(direction)), -most, most));
    }

    /// <summary>
    /// Draws the side to which the dog's way bends in Step, and sets the next draw at least 2
    /// seconds ahead, however small the setting.
    /// </summary>
    private void RollSideBias()
    {
        var most = Math.Max(0, _data.followSideBiasDeg);
        _sideBiasDeg = Chance.Range(-most, most);
        _nextSideBiasReroll = Time.Now + Math.Max(2, _data.sideBiasRerollSeconds);
    }

    private static Vector3 Turned(Vector3 direction, float degrees) => Vector3.Transform(direction, Maths.Yaw(degrees));
}
