namespace Quarnby;

/// <summary>Cars of the traffic that the player rams stop, are shoved aside, and drive on after a while once they stand upright.</summary>
public sealed class TrafficCrashHandler : Component
{
    /// <summary>Metres per second below which a hit is ignored.</summary>
    public float minImpactSpeed = 5;
    public float recoverDelay = 6;

    /// <summary>Share of the level relative speed that the car takes on.</summary>
    public float kickFactor = 0.4f;
    public float maxKickSpeed = 8;
    public float spinFactor = 0.25f;

    private readonly List<Knocked> _knocked = new(8);

    private record struct Knocked(int Index, Node Go, float Timer);

    protected override void Activated()
    {
        WhileActive.Listen(CityTraffic.Crashed, OnCrash);
        WhileActive.Listen(CityTraffic.CarDisabled, OnCarDisabled);
    }

    protected override void Frame()
    {
        for (var i = _knocked.Count - 1; i >= 0; i--)
        {
            var knocked = _knocked[i];
            knocked.Timer -= Time.Delta;
            if (knocked.Timer > 0)
                _knocked[i] = knocked;
            else if (knocked.Go is { IsDestroyed: false, IsActiveInTree: true } && knocked.Go.Up.Y <= 0.5f)
                _knocked[i] = knocked with { Timer = recoverDelay };
            else
            {
                _knocked.RemoveAt(i);
                if (knocked.Go is { IsDestroyed: false, IsActiveInTree: true })
                    CityTraffic.Instance?.CarAt(knocked.Index)?.ResumeDriving();
            }
        }
    }

    private void OnCrash(TrafficCrash crash)
    {
        if (crash is not { Obstacle: TrafficObstacle.Player, Other: { Body: not null } other })
            return;
        if (CityTraffic.Instance?.CarAt(crash.Car) is not { } car)
            return;
        if (crash.RelativeVelocity.Length() < minImpactSpeed)
            return;
        for (var i = 0; i < _knocked.Count; i++)
        {
            if (_knocked[i].Index != crash.Car)
                continue;
            _knocked[i] = _knocked[i] with { Timer = recoverDelay };
            return;
        }
        car.StopDriving();
        if (kickFactor > 0 && car.Body is { } body)
            Shove(body, other, crash.RelativeVelocity);
        _knocked.Add(new(crash.Car, car.Node, recoverDelay));
    }

    private void Shove(Body car, Collider by, Vector3 relative)
    {
        var shove = new Vector3(relative.X, 0, relative.Z) * kickFactor;
        if (shove.Length() > maxKickSpeed)
            shove = Vector3.Normalize(shove) * maxKickSpeed;
        car.AddVelocity(shove);
        var bounds = by.Bounds;
        var arm = Vector3.Clamp(car.WorldCentreOfMass, bounds.Min, bounds.Max) - car.WorldCentreOfMass;
        car.AddAngularVelocity(spinFactor * Vector3.Cross(arm, shove));
    }

    private void OnCarDisabled(int index) => _knocked.RemoveAll(k => k.Index == index);
}
