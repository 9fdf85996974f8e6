namespace Quarnby;

/// <summary>Knows the parts of a vehicle. Those it hasn't heard of are looked up when they are asked for.</summary>
public abstract class Veltra_MainComponent : Component
{
    private Body? _rigid;
    private Veltra_Input? _inputs;
    private Veltra_Engine? _engine;
    private Veltra_Clutch? _clutch;
    private Veltra_Gearbox? _gearbox;
    private Veltra_Axles? _axles;
    private Veltra_Stability? _stability;
    private Veltra_AeroDynamics? _aero;
    private Veltra_Audio? _audio;
    private Veltra_Lights? _lights;
    private Veltra_Damage? _damage;
    private Veltra_Particles? _particles;
    private Veltra_OtherAddons? _otherAddons;
    private Node? _centerPosition;
    private List<Veltra_Differential> _differentials = [];
    private List<Veltra_WheelCollider> _wheels = [];
    private List<Veltra_Axle> _powered = [], _braked = [], _steered = [], _handbraked = [];

    public Body? Rigid => _rigid.Live ?? (_rigid = Get<Body>());
    public Veltra_Input? Inputs => Part(ref _inputs);
    public Veltra_Engine? Engine => Part(ref _engine);
    public Veltra_Clutch? Clutch => Part(ref _clutch);
    public Veltra_Gearbox? Gearbox => Part(ref _gearbox);
    public Veltra_Axles? AxleManager => Part(ref _axles);
    public Veltra_Stability? Stability => Part(ref _stability);
    public Veltra_AeroDynamics? AeroDynamics => Part(ref _aero);
    public Veltra_Audio? Audio => Part(ref _audio);
    public Veltra_Lights? Lights => Part(ref _lights);
    public Veltra_Damage? Damage => Part(ref _damage);
    public Veltra_Particles? Particles => Part(ref _particles);
    public Veltra_OtherAddons? OtherAddonsManager => Part(ref _otherAddons);

    public IReadOnlyList<Veltra_Differential> Differentials => PartLists.Refresh(ref _differentials, Node);
    public IReadOnlyList<Veltra_WheelCollider> AllWheelColliders => PartLists.Refresh(ref _wheels, Node);

    public IReadOnlyList<Veltra_Axle> PoweredAxles => PartLists.Refresh(ref _powered, Axles, static a => a.isPower);
    public IReadOnlyList<Veltra_Axle> BrakedAxles => PartLists.Refresh(ref _braked, Axles, static a => a.isBrake);
    public IReadOnlyList<Veltra_Axle> SteeredAxles => PartLists.Refresh(ref _steered, Axles, static a => a.isSteer);
    public IReadOnlyList<Veltra_Axle> HandbrakedAxles => PartLists.Refresh(ref _handbraked, Axles, static a => a.isHandbrake);

    /// <summary>None with fewer than two axles.</summary>
    public Veltra_Axle? FrontAxle => Outermost(1);
    public Veltra_Axle? RearAxle => Outermost(-1);

    public int ActiveDifferentials
    {
        get
        {
            var count = 0;
            foreach (var differential in Differentials)
                if (differential.Node.IsActiveInTree) count++;
            return count;
        }
    }

    /// <summary>The middle of the vehicle, where the camera looks.</summary>
    public Vector3 CenterPosition
        => (_centerPosition.Live ?? (_centerPosition = Node.Find("_CenterPosition") ?? new Node("_CenterPosition", Node))).Position;

    private protected IReadOnlyList<Veltra_Axle> Axles => AxleManager?.Axles ?? [];

    internal void Take(Veltra_Component part)
    {
        switch (part)
        {
            case Veltra_Input inputs: _inputs = inputs; break;
            case Veltra_Engine engine: _engine = engine; break;
            case Veltra_Clutch clutch: _clutch = clutch; break;
            case Veltra_Gearbox gearbox: _gearbox = gearbox; break;
            case Veltra_Axles axles: _axles = axles; break;
            case Veltra_Stability stability: _stability = stability; break;
            case Veltra_AeroDynamics aero: _aero = aero; break;
            case Veltra_Audio audio: _audio = audio; break;
            case Veltra_Lights lights: _lights = lights; break;
            case Veltra_Damage damage: _damage = damage; break;
            case Veltra_Particles particles: _particles = particles; break;
            case Veltra_OtherAddons addons: _otherAddons = addons; break;
            default: OtherAddonsManager?.Take(part); break;
        }
    }

    private T? Part<T>(ref T? known) where T : Component => known.Live ?? (known = Veltra_TryGetComponentInChildren.Get<T>(Node));

    private Veltra_Axle? Outermost(int side)
    {
        if (Axles is not { Count: > 1 } axles) return null;
        var outermost = axles[0];
        foreach (var axle in axles)
            if (axle.Along * side > outermost.Along * side) outermost = axle;
        return outermost;
    }
}
