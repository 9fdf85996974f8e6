namespace Quarnby;

/// <summary>
/// A car of the city's traffic. Near the player it is a real body that steers, brakes and can be rammed; farther away it
/// only moves along its lane. <see cref="CityTraffic"/> lets it drive.
/// </summary>
public sealed partial class TrafficCar : Component
{
    /// <summary>From bumper to bumper.</summary>
    public float Length = 4.3f;

    /// <summary>Front axle to rear axle.</summary>
    public float Wheelbase = 2.6f;

    /// <summary>What exists only near the player: shell, colliders and wheels; and the simple picture for the distance.</summary>
    public Node NearParts = null!;
    public Node FarParts = null!;

    /// <summary>The front pair first.</summary>
    public WheelCollider[] Wheels = [];
    public Node[] WheelModels = [];

    /// <summary>What takes the colour of the car.</summary>
    public ModelRenderer[] Painted = [];

    private TrafficLamps? _lamps;
    private bool _isBraking;

    /// <summary>Its number in <see cref="CityTraffic"/>.</summary>
    public int Index { get; internal set; }
    public Body? Body { get; private set; }

    /// <summary>False while it was told to stop, such as after a crash.</summary>
    public bool IsDriving { get; private set; } = true;
    public Vector3 Velocity => IsNear ? Body!.Velocity : Node.Forward * Speed;

    /// <summary>A real body now, not only a picture.</summary>
    public bool IsNear { get; private set; }

    /// <summary>Looks out for more than its fellows.</summary>
    internal bool IsWatchful { get; set; }

    /// <summary>Seconds since it last moved.</summary>
    public float StandsFor { get; private set; }

    /// <summary>Metres a second forward.</summary>
    internal float Speed { get; private set; }

    /// <summary>On its side or roof.</summary>
    internal bool IsOverturned => Node.Up.Y < 0.5f;

    /// <summary>Won't get anywhere by itself any more.</summary>
    internal bool IsLost => IsOverturned || StandsFor > 45 || _strayedBy > 10;

    protected override void Created()
    {
        Body = Get<Body>();
        _lamps = Get<TrafficLamps>();
    }

    protected override void CollisionBegan(Collision collision)
    {
        CityTraffic.Tell(this, collision);
        if (MayPush(collision.OtherBody))
            PushAside(collision.OtherBody!);
    }

    /// <summary>Brakes, switches the hazard lights on and stays where it is.</summary>
    public void StopDriving()
    {
        if (!IsDriving)
            return;
        IsDriving = false;
        LeaveRoad();
    }

    /// <summary>Finds its way back onto the road and goes on.</summary>
    public void ResumeDriving()
    {
        if (IsDriving)
            return;
        IsDriving = true;
        StandsFor = 0;
    }

    /// <summary>Begins its life on a lane, already at speed.</summary>
    internal void Appear(TrafficLane lane, float along, Color paint)
    {
        foreach (var renderer in Painted)
            renderer.Paint = paint;
        IsDriving = true;
        StandsFor = 0;
        _strayedBy = 0;
        (_backLeft, _turnLeft) = (0, 0);
        TakeLane(lane, along);
        // Slowly enough to stop at the line, or behind a queue.
        Speed = MathF.Min(lane.SpeedAt(along) * 0.9f, SpeedBeforeStop(ToLine));
        if (FindLeader(out var gap, out var leader))
            Speed = MathF.Min(Speed, leader + SpeedBeforeStop(gap - StandingGap));
        PlaceOnLane();
        Node.IsActive = true;
    }

    internal void Vanish()
    {
        LeaveRoad();
        SetNear(false);
        Node.IsActive = false;
    }

    /// <summary>Turns into a real body, or back into a picture that glides along its lane.</summary>
    internal void SetNear(bool near)
    {
        if (near == IsNear)
            return;
        (IsNear, _backLeft, _strayedBy, _turnLeft) = (near, 0, 0, 0);
        (NearParts.IsActive, FarParts.IsActive) = (near, !near);
        Body!.IsEnabled = near;
        if (near)
            Body.Velocity = Node.Forward * Speed;
        else
            StopPassing();
    }

    /// <summary>Some time passes for it.</summary>
    internal void Drive(float seconds)
    {
        if (IsNear)
            Speed = Vector3.Dot(Body!.Velocity, Node.Forward);
        StandsFor = MathF.Abs(Speed) < 0.5f ? StandsFor + seconds : 0;
        if (IsDriving && (IsOverturned || (_lane is null && !FindRoad())))
            StopDriving();
        if (!IsDriving)
        {
            if (IsNear)
                HoldStill();
            else
                Speed = 0;
            return;
        }
        if (IsNear)
            FollowPlace();
        _triedFor = _triedFor > 0 && Speed < FreeSpeed ? _triedFor + seconds : 0;
        if (StandsFor > 0)
        {
            _waited += seconds;
            WaitedFirst += CarBefore is null ? seconds : 0;
        }
        if (IsNear && IsBacking)
        {
            BackOff(seconds);
            return;
        }
        var acceleration = ChooseAcceleration(seconds);
        _isBraking = acceleration < -0.7f || (Speed < 0.3f && acceleration <= 0);
        _pushesFor = StandsFor > 0 && acceleration > GetsGoingFrom ? _pushesFor + seconds : 0;
        if (IsNear)
            Steer(acceleration);
        else
        {
            Speed = MathF.Max(0, Speed + (acceleration * seconds));
            Advance(Speed * seconds);
            PlaceOnLane();
        }
    }

    /// <summary>Wheels and lamps, once a frame.</summary>
    internal void Show()
    {
        if (!IsNear)
            return;
        for (var i = 0; i < Wheels.Length; i++)
        {
            var (position, rotation) = Wheels[i].Pose;
            WheelModels[i].SetPlace(position, rotation);
        }
        _lamps?.Show(
            _isBraking && !IsBacking,
            IsBacking,
            !IsDriving ? 0
                : IsPassing ? MathF.Sign(_aside)
                : Turning,
            hazard: !IsDriving
        );
    }
}
