/*
 * Decides what the dog does at each tick, according to CurrentMode. In Follow it runs to its
 * owner, waits, sits or is petted. Behind a vehicle it goes from ChaseVehicle to Lost when it
 * falls too far back, then to Rush once the owner has stopped or walked for a while, and from
 * there to UsualMode. A dig goes from GoDig to Digging and ends in Follow. The timers add up
 * Time.Delta, so TickMode belongs in every frame.
 */
namespace Quarnby;

// What it does in each mode.
public sealed partial class PetFollower
{
    private const float MovingAbove = 0.15f,
        HandsReach = 1.05f;

    private float _currentStopDistance;
    /// <summary>
    /// Null while no reaction is under way; otherwise the moment when the dog sets off.
    /// </summary>
    private double? _reactionReadyAt;
    private float _ownerStillTime,
        _vehicleStillTime,
        _catchupTimer;
    private Vector3 _digPoint;
    private float _digDuration;
    private double _digEndsAt,
        _goDigDeadline;

    /// <summary>
    /// Kept at least 0.5 m beyond the stopping distance, so that the dog doesn't start and stop at
    /// the same spot. With the default values and a stop at 2.9 m it is 3.4 m and not 3.2 m.
    /// </summary>
    private float ResumeDistance => Math.Max(_data.resumeDistance, _currentStopDistance + 0.5f);

    private void TickMode(float distance)
    {
        switch (CurrentMode)
        {
            case Mode.Follow:
                TickFollow(distance);
                break;
            case Mode.ChaseVehicle:
                TickChase(distance);
                break;
            case Mode.Lost:
                TickLost();
                break;
            case Mode.Rush:
                TickRush(distance);
                break;
            case Mode.GoDig:
                TickGoDig();
                break;
            case Mode.Digging:
                TickDigging();
                break;
        }
    }

    private void TickFollow(float distance)
    {
        // A running dog goes on to the stopping distance, while a standing one stays put until the
        // owner is past ResumeDistance.
        var isMoving = CurrentSpeed > MovingAbove;
        if (distance > _data.teleportDistance)
            PlaceBehindOwner(ArrivesAt);
        else if (Time.Now < _pettedUntil && distance < 1.5f * ResumeDistance)
            EnjoyPetting(distance);
        else if (distance <= (isMoving ? _currentStopDistance : ResumeDistance))
            WaitNearOwner(isMoving);
        else if (!isMoving && distance < 2.2f * ResumeDistance && !HasReacted())
        {
            // The dog has noticed but hesitates, turning on the spot. Beyond 2.2 times
            // ResumeDistance, about 7 m by default, it runs without this delay.
            SetSitting(false);
            TurnToOwner();
        }
        else
        {
            _ownerStillTime = 0;
            RunToOwner(SpeedAt(distance), _currentStopDistance);
        }
    }

    private void EnjoyPetting(float distance)
    {
        // The hand has to reach the dog, so it comes closer than its usual stopping distance
        // before it sits down.
        if (distance > HandsReach)
        {
            RunToOwner(_data.walkSpeed * 1.5f, HandsReach);
            return;
        }
        SlowDown();
        SetSitting(true);
        TurnToOwner();
    }

    /// <summary>
    /// The delay is drawn at the first call and kept for the next ones; WaitNearOwner clears it, so
    /// each new departure draws its own.
    /// </summary>
    private bool HasReacted() => Time.Now >= (_reactionReadyAt ??= Time.Now + Chance.Range(_data.reactionDelayMin, _data.reactionDelayMax));

    private void WaitNearOwner(bool wasMoving)
    {
        SlowDown();
        RestartStuckCheck();
        _reactionReadyAt = null;
        // True in the one tick in which the dog comes to rest, so the distance is drawn once per
        // stop and not in every frame.
        if (wasMoving && CurrentSpeed <= MovingAbove)
            RollStopDistance();
        if (SitWhileOwnerRests(slowerThan: 0.25f))
            return;
        SetSitting(false);
        TurnToOwner();
    }

    /// <summary>
    /// Returns whether the owner rests, not whether the dog sits. Until sitDelaySeconds have passed
    /// it keeps the pose it has; any faster movement sets the count back to 0.
    /// </summary>
    private bool SitWhileOwnerRests(float slowerThan)
    {
        var isResting = _ownerSpeed < slowerThan;
        _ownerStillTime = isResting ? _ownerStillTime + Time.Delta : 0;
        if (isResting && _ownerStillTime >= _data.sitDelaySeconds)
            SetSitting(true);
        return isResting;
    }

    /// <summary>
    /// By default 7 m is halfway between 4 and 10, which gives 4.35 m/s between walking and
    /// running. From 10 m on it jumps to the sprint. The minimum of 0.1 keeps equal ramp ends from
    /// dividing by zero.
    /// </summary>
    private float SpeedAt(float distance) =>
        distance >= _data.runRampEnd
            ? _data.sprintSpeed
            : Maths.Lerp(
                _data.walkSpeed,
                _data.runSpeed,
                (distance - _data.runRampStart) / Math.Max(0.1f, _data.runRampEnd - _data.runRampStart)
            );

    private void TickChase(float distance)
    {
        if (distance > _data.vehicleLoseDistance)
            GetLost();
        else if (distance > 1.5f * _currentStopDistance)
            RunToOwner(_data.sprintSpeed, 1.5f * _currentStopDistance);
        else
        {
            SlowDown();
            RestartStuckCheck();
            if (!SitWhileOwnerRests(slowerThan: 0.5f))
                SetSitting(false);
        }
    }

    private void GetLost()
    {
        (CurrentMode, _vehicleStillTime, _catchupTimer) = (Mode.Lost, 0, 0);
        // The dog is hidden where it stands, and stays so until PlaceBehindOwner shows it again.
        SetSitting(false);
        visualRoot?.IsActive = false;
        CurrentSpeed = 0;
    }

    private void TickLost()
    {
        SlowDown();
        // A vehicle has to stand without a break, so driving on resets its count. Time on foot
        // adds up, whatever the owner's speed.
        if (_ownerInVehicle)
            _vehicleStillTime = _ownerSpeed < 1 ? _vehicleStillTime + Time.Delta : 0;
        else
            _catchupTimer += Time.Delta;
        if (_ownerInVehicle ? _vehicleStillTime < _data.vehicleStopWaitSeconds : _catchupTimer < _data.catchupDelaySeconds)
            return;
        // Appears 16 m behind by default and up to 4 m to the side, to be seen running up.
        PlaceBehindOwner(_data.rushSpawnDistance, aside: Chance.Range(-4f, 4f));
        (CurrentMode, _prevOwnerPos) = (Mode.Rush, null);
        Bark(4, 30, 0.5f);
    }

    /// <summary>
    /// Ends 0.3 m before the distance at which RunToOwner would halt, so the dog can't stop short
    /// and remain in this mode.
    /// </summary>
    private void TickRush(float distance)
    {
        // The owner has driven off again before the dog was there.
        if (_ownerInVehicle && distance > _data.vehicleLoseDistance)
            GetLost();
        else if (distance > _currentStopDistance + 0.3f)
            RunToOwner(_data.sprintSpeed, _currentStopDistance);
        else
        {
            (CurrentMode, _pendingGreet) = (UsualMode, true);
            RollStopDistance();
        }
    }

    private void TickGoDig()
    {
        SetSitting(false);
        // The deadline frees the dog from a point it can't get to. Otherwise it walks until 0.7 m
        // away, which it reaches since Step halts only at 0.5 m.
        if (Time.Now >= _goDigDeadline)
            CancelDig();
        else if (Maths.FlatDistance(Node.Position, _digPoint) > 0.7f)
            Step(_digPoint, _data.runSpeed, stopAt: 0.5f, curves: false);
        else
        {
            (CurrentMode, _digEndsAt) = (Mode.Digging, Time.Now + _digDuration);
            animator?.SetBool("Dig", true);
        }
    }

    private void TickDigging()
    {
        SlowDown();
        TurnTo(_digPoint - Node.Position, Time.Delta);
        if (Time.Now < _digEndsAt)
            return;
        animator?.SetBool("Dig", false);
        // The mode is changed before the event, so a listener already finds the dog following.
        CurrentMode = Mode.Follow;
        OnDigComplete.Raise();
    }

    /// <summary>
    /// Between 2 and 2.9 m by default; a negative jitter counts as 0.
    /// </summary>
    private void RollStopDistance() => _currentStopDistance = _data.stopDistance + Chance.Range(0, Math.Max(0, _data.stopDistanceJitter));
}
