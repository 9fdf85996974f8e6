namespace Quarnby;

// How it gets around what stands in its lane, such as a truck that is being loaded. Places are metres ahead of its middle.
public sealed partial class TrafficCar
{
    private const float SideStep = 3.5f;
    private const float PassingSpeed = 6;
    private const float PassesAfter = 3;
    private const float LongestPass = 45;
    private const float RoomForOncoming = 80;

    /// <summary>Lost goods are pushed aside by whoever has waited for them this long: before a junction there is no way around them.</summary>
    private const float PushesAfter = 10,
        PushesFor = 5;
    private const float HeaviestPushed = 120;

    private static readonly List<Collider> Standing = [];

    private TrafficLane? _borrowed;
    private float _passLeft,
        _pushLeft;

    /// <summary>Where it wants to be from here on: on its lane, or beside it while it passes something.</summary>
    private Vector3 PathAhead(float metres)
    {
        var (lane, along) = LaneAhead(metres);
        var point = lane.Lane.PointAt(along);
        return _borrowed is null || metres > _passLeft ? point : Beside(point, lane.Lane.AheadAt(along));
    }

    private static Vector3 Beside(Vector3 point, Vector3 ahead) => point - (Vector3.Cross(Vector3.UnitY, ahead) * SideStep);

    /// <summary>Borrows the oncoming lane once it is free for long enough, and gives it back behind the obstacle.</summary>
    private void Pass()
    {
        if (_borrowed is not null)
        {
            if (_passLeft < -5)
                StopPassing();
        }
        else if (_isSeen && _seenSpeed < 0.3f && StandsFor > PassesAfter)
            TryPass((Length / 2) + _seenGap);
    }

    private bool MayPush(Body? thing) => _pushLeft > 0 && thing is { Mass: < HeaviestPushed };

    /// <summary>To the roadside.</summary>
    private void PushAside(Body thing) => thing.AddVelocity((Node.Right * 3) + Vector3.UnitY);

    private void TryPass(float begin)
    {
        var end = FindEnd(begin) + (Length / 2) + 1;
        var (lane, along) = LaneAhead(end);
        // It must be back in its lane before the next junction, and find a place there.
        if (end - begin > LongestPass || lane.Junction is not null || along + 6 > lane.Length)
            return;
        if (FindLeader(out var gap, out _) && gap < end + 3)
            return;
        var ahead = lane.Lane.AheadAt(along);
        if (
            CityTraffic.Instance!.Roads.Nearest(Beside(lane.Lane.PointAt(along), ahead), -ahead)
                is not
                ({ Junction: null } oncoming, var there)
            || oncoming.ClosedBy is not null
        )
            return;
        foreach (var other in oncoming.Cars)
            if (other.Along > there - RoomForOncoming && other.Along < there + end + 6)
                return;
        _borrowed = oncoming;
        _passLeft = end;
        oncoming.ClosedBy = this;
        oncoming.ClosedAt = there - 8;
        // Someone who heeds no rules may come the other way.
        if (FindObstacle(end + 25))
            StopPassing();
    }

    private float FindEnd(float begin)
    {
        const float step = 2.5f,
            free = 7;
        var end = begin;
        for (var metres = begin; metres < end + free && metres - begin < LongestPass + step; metres += step)
        {
            Physics.OverlapSphere(PointAhead(metres) + new Vector3(0, 1, 0), 0.95f, Standing);
            foreach (var collider in Standing)
                if (collider.Body != Body && IsObstacle(collider, out _))
                    end = metres + step;
        }
        return end;
    }

    private void StopPassing()
    {
        if (_borrowed is null)
            return;
        (_borrowed.ClosedBy, _borrowed.ClosedAt) = (null, float.PositiveInfinity);
        _borrowed = null;
    }
}
