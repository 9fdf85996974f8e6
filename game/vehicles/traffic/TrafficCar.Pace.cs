namespace Quarnby;

// How fast it may drive: by its lane, by who is before it, and by whose turn it is at a junction.
public sealed partial class TrafficCar
{
    private const float Pull = 1.7f,
        Comfort = 1.9f;

    /// <summary>Less doesn't move it from where it stands.</summary>
    private const float GetsGoingFrom = 0.5f;

    /// <summary>How hard it brakes at most, and what its tyres make of that.</summary>
    private const float Hardest = 7,
        Grip = 5;
    private const float Headway = 1.2f,
        StandingGap = 2.2f;
    private const float Patience = 15,
        LetsOthersPastAfter = 8;

    /// <summary>Metres that the painted line lies before the end of a lane.</summary>
    private const float LineBeforeEnd = 4.4f;

    /// <summary>Kept from what stands in the lane, so that there is room to drive around it.</summary>
    private const float RoomToPass = 6.5f;

    /// <summary>Something stands on every way that it could take across the junction.</summary>
    private bool _isBarred;

    /// <summary>Metres, without haste.</summary>
    private float StopsWithin => Speed * Speed / (2 * Comfort);

    /// <summary>Metres from its bumper to the line at the end of its lane.</summary>
    private float ToLine => _lane!.Length - Along - LineBeforeEnd - (Length / 2);

    /// <summary>Metres, when something suddenly stands there.</summary>
    internal float StopsAtBestWithin => Speed * Speed / (2 * Grip);

    private bool CanStopWithin(float metres) => Speed < 0.5f || metres > StopsAtBestWithin;

    /// <summary>More than <see cref="StandingGap"/> from what stands there. Who turns in the road uses all of it.</summary>
    private float RoomKept =>
        IsPassing ? 0
        : IsAcrossLane ? 0.5f - StandingGap
        : RoomToPass;

    private TrafficCar? CarBefore => _lane!.Cars.IndexOf(this) + 1 is var place && place < _lane.Cars.Count ? _lane.Cars[place] : null;

    private float ChooseAcceleration(float seconds)
    {
        var lane = _lane!;
        var toEnd = lane.Length - Along;
        var allowed = lane.SpeedAt(Along);
        if (_next is { } next)
        {
            allowed = MathF.Min(allowed, TrafficLane.SpeedBefore(next.SpeedAt(0), toEnd));
            if (next.Junction is { } junction)
                allowed = MathF.Min(allowed, SpeedBeforeJunction(junction, ToLine));
        }
        if (IsPassing || IsBesideLane)
            allowed = MathF.Min(allowed, IsPassing ? PassingSpeed : TurningSpeed);
        var free = Speed < allowed ? Pull * (1 - MathF.Pow(Speed / MathF.Max(allowed, 0.1f), 4)) : (allowed - Speed) * 2.5f;
        if (FindLeader(out var gap, out var leader))
            free = MathF.Min(free, Follow(gap, leader));
        if (IsWatchful && LookAhead(seconds, out gap, out leader))
            free = MathF.Min(free, Follow(leader < 0.5f ? gap - RoomKept : gap, leader));
        if (StandsFor > LetsOthersPastAfter && (free < GetsGoingFrom || IsHeldUp))
            LetOthersCross();
        else if (free > 0 && IsLeftOnJunction && !lane.Junction!.TryAdmit(this, lane))
            return -Comfort;
        return Math.Clamp(free, -Hardest, Pull);
    }

    /// <summary>Unless it only waits for its turn, or is nearly off the junction.</summary>
    private void LetOthersCross()
    {
        if (_next is not null && _crossing is { Junction: { } junction } way && (way == _lane || junction.HasAdmitted(this)))
            StandAside(junction);
    }

    private void StandAside(TrafficJunction junction)
    {
        // Whoever has found a way past goes on asking for it.
        if (Course.Count > 0 || NeedsJunction)
            junction.StandAside(this);
        else
            junction.Leave(this);
    }

    private float SpeedBeforeJunction(TrafficJunction junction, float toLine)
    {
        _isBarred = false;
        // Early enough to drive through without a stop when nobody is there.
        if (toLine > StopsWithin + 6)
            return float.PositiveInfinity;
        // The second in a queue can't go first: others would wait for it forever.
        if (CarBefore is { } first && !junction.HasAdmitted(first))
        {
            junction.Leave(this);
            return float.PositiveInfinity;
        }
        _isBarred = IsNear && !IsPassing && CanStopWithin(toLine) && _next!.IsBarred() && !TryChoose(static way => !way.IsBarred());
        // Whoever can't get across lets the others cross.
        if (IsHeldUp)
            StandAside(junction);
        else if (!_isBarred && (MayTake(_next!) || (StandsFor > Patience && TryChoose(MayTake))))
            return float.PositiveInfinity;
        return SpeedBeforeStop(toLine);
    }

    private static float SpeedBeforeStop(float metres) => metres < 0.4f ? 0 : MathF.Sqrt(2 * Comfort * (metres - 0.4f));

    private bool MayTake(TrafficLane way) => !IsCrossedByPlayer(way) && way.Junction!.Admits(this, way);

    /// <summary>Nobody insists on his way while another is free.</summary>
    private bool TryChoose(Predicate<TrafficLane> isFree)
    {
        var wanted = _next;
        if (wanted!.Junction!.HasAdmitted(this))
            LeaveJunction();
        foreach (var way in _lane!.Next)
        {
            _next = _crossing = way;
            if (isFree(way))
                return true;
        }
        _next = _crossing = wanted;
        return false;
    }

    /// <summary>Keeps a distance that grows with the speed and the difference of speeds.</summary>
    private float Follow(float gap, float leader)
    {
        var wish = StandingGap + MathF.Max(0, (Speed * Headway) + (Speed * (Speed - leader) / (2 * MathF.Sqrt(Pull * Comfort))));
        var share = wish / MathF.Max(gap, 0.1f);
        return Pull * (1 - (share * share));
    }

    /// <summary>Who has taken another way from the end of that lane, with his rear still on this one.</summary>
    private static TrafficCar? FindTurningOff(TrafficLane lane, TrafficLane next)
    {
        if (next.Junction is { } junction)
            foreach (var way in lane.Next)
                if (
                    way != next
                    && way.Cars.Count > 0
                    && way.Cars[0] is var car
                    && car.Along - (car.Length / 2) < junction.ClearAfter(way, next)
                )
                    return car;
        return null;
    }

    /// <summary>The next car on its way, from bumper to bumper, or where somebody who passes something has it wait.</summary>
    private bool FindLeader(out float gap, out float speed)
    {
        var lane = _lane!;
        var (place, before) = (lane.Cars.IndexOf(this) + 1, -Along);
        for (var i = 0; i < 4; i++)
        {
            if (
                lane.ClosedBy is not null
                && lane.ClosedBy != this
                && before + lane.ClosedAt > 0
                && (lane == _lane || _lane!.Junction is null)
                && CanStopWithin(before + lane.ClosedAt - (Length / 2))
                && (place >= lane.Cars.Count || lane.Cars[place].Along > lane.ClosedAt)
            )
            {
                (gap, speed) = (before + lane.ClosedAt - (Length / 2), 0);
                return true;
            }
            if (place < lane.Cars.Count)
            {
                var leader = lane.Cars[place];
                (gap, speed) = (before + leader.Along - ((Length + leader.Length) / 2), leader.Speed);
                return true;
            }
            before += lane.Length;
            if (before > 80 || (i == 0 ? _next ?? lane.Next[0] : lane.Next[0]) is not { } next)
                break;
            if (FindTurningOff(lane, next) is { } other)
            {
                (gap, speed) = (before + other.Along - ((Length + other.Length) / 2), other.Speed);
                return true;
            }
            (lane, place) = (next, 0);
        }
        (gap, speed) = (0, 0);
        return false;
    }
}
