namespace Quarnby;

// Where it goes.
public sealed partial class TrafficCar
{
    private const float SignalsFrom = 45;

    private TrafficLane? _lane;
    private TrafficLane? _next;

    /// <summary>The junction way that it still touches with its rear, or is about to take.</summary>
    private TrafficLane? _crossing;

    /// <summary>Metres from the beginning of its lane to its middle.</summary>
    internal float Along { get; private set; }

    /// <summary>Seconds that it has stood on this lane in all.</summary>
    private float _waited;

    /// <summary>The same as the first of its lane. Who has waited longest goes first, but nobody by what he waited behind others.</summary>
    internal float WaitedFirst { get; private set; }

    /// <summary>The way across a junction that it takes, or means to take.</summary>
    internal TrafficLane? Crossing => _crossing;

    /// <summary>Metres that its rear has come on <see cref="Crossing"/> and won't go back; negative before it.</summary>
    internal float RearOnCrossing =>
        (
            _lane == _crossing ? Along
            : _lane == _crossing?.Next[0] ? _crossing!.Length + Along
            : Along - (_lane?.Length ?? 0)
        )
        - (Length / 2)
        - MathF.Max(0, _backLeft);

    /// <summary>−1 while it signals left, 1 right.</summary>
    private int Turning
    {
        get
        {
            // Who turns round in the road does so towards his lane.
            if (IsAcrossLane)
                return MathF.Sign(Vector3.Dot(_lane!.Lane.AheadAt(Along), Node.Right));
            var way =
                _lane?.Junction is not null ? _lane
                : _lane is not null && _lane.Length - Along < SignalsFrom ? _next
                : null;
            return way is null || MathF.Abs(way.Turn) < 35 ? 0 : MathF.Sign(way.Turn);
        }
    }

    private void TakeLane(TrafficLane lane, float along)
    {
        LeaveRoad();
        (_lane, Along, _waited, WaitedFirst, _triedFor) = (lane, along, 0, 0, 0);
        lane.Enter(this);
        ChooseNext();
        if (lane.Junction is not { } junction)
            return;
        _crossing = lane;
        junction.Enter(this);
    }

    private void LeaveRoad()
    {
        _lane?.Cars.Remove(this);
        LeaveJunction();
        StopPassing();
        (_lane, _next) = (null, null);
    }

    private void LeaveJunction()
    {
        _crossing?.Junction!.Leave(this);
        _crossing = null;
    }

    /// <summary>It has stood there for long, and lets the others cross until it can go on.</summary>
    internal bool IsLeftOnJunction => _lane?.Junction?.HasAdmitted(this) == false;

    private void ChooseNext()
    {
        // Who passes something has made sure of one way only.
        _next = IsPassing ? _lane!.Next[0] : Chance.Pick(_lane!.Next);
        if (_lane.Junction is null)
            _crossing = _next;
    }

    private bool FindRoad()
    {
        if (CityTraffic.Instance?.Roads.Nearest(Node.Position, Node.Forward) is not { } found)
            return false;
        TakeLane(found.Lane, found.Along);
        return true;
    }

    /// <summary>Moves on along the lanes.</summary>
    private void Advance(float metres)
    {
        Along += metres;
        (_asideFrom, _asideTo) = (_asideFrom - metres, _asideTo - metres);
        while (Along > _lane!.Length)
        {
            if (_next is null)
                LeaveCrossing();
            var after = Along - _lane.Length;
            _lane.Cars.Remove(this);
            _lane = _next!;
            Along = after;
            (_waited, WaitedFirst, _triedFor) = (0, 0, 0);
            _lane.Enter(this);
            // Whoever couldn't stop any more has to be heeded, too.
            _lane.Junction?.Enter(this);
            _next = _lane.Junction is null ? null : Chance.Pick(_lane.Next);
        }
        // The junction stays its own until the rear is off it.
        if (_next is null && Along >= Length / 2)
            LeaveCrossing();
    }

    private void LeaveCrossing()
    {
        LeaveJunction();
        ChooseNext();
    }

    /// <summary>Where it is with its body, or soon will be.</summary>
    internal Vector3 PlaceAhead(float metres) =>
        metres <= Length / 2 || _lane is null ? Node.Position + (Node.Forward * metres) : PathAhead(metres);

    private Vector3 PointAhead(float metres)
    {
        var (lane, along) = LaneAhead(metres);
        return lane.Lane.PointAt(along);
    }

    private (TrafficLane Lane, float Along) LaneAhead(float metres)
    {
        var (lane, along) = (_lane!, Along + metres);
        for (var i = 0; i < 3 && along > lane.Length; i++)
        {
            along -= lane.Length;
            lane = (i == 0 ? _next : null) ?? lane.Next[0];
        }
        return (lane, along);
    }

    private void PlaceOnLane()
    {
        var position = _lane!.Lane.PointAt(Along);
        Node.SetPlace(position, Maths.LookRotation(PointAhead(1.5f) - PointAhead(-1.5f)));
    }
}
