/*
 * Base of the vehicle's controller that caches its parts, so that the rest of the code reaches
 * them through properties. Parts get in by two ways: Veltra_Component.Register hands them to Take,
 * or a property finds its field empty and searches the tree through Part. Axles, wheels and
 * differentials come as arrays from one shared PartLists, which is created on first use and told
 * to forget its content whenever a part registers.
 */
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
    private Veltra_Lod? _lod;
    private Veltra_OtherAddons? _otherAddons;
    private Node? _centerPosition;
    private PartLists? _lists;

    /// <summary>
    /// Looked up with Get rather than through Part, since the body sits beside this component and
    /// not among the parts below it.
    /// </summary>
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
    public Veltra_Lod? LOD => Part(ref _lod);
    public Veltra_OtherAddons? OtherAddonsManager => Part(ref _otherAddons);

    public Veltra_Differential[] Differentials => Lists.Differentials;
    public Veltra_WheelCollider[] AllWheelColliders => Lists.Wheels;
    public Veltra_Axle[] PoweredAxles => Lists.Powered;
    public Veltra_Axle[] BrakedAxles => Lists.Braked;
    public Veltra_Axle[] SteeredAxles => Lists.Steered;
    public Veltra_Axle[] HandbrakedAxles => Lists.Handbraked;

    /// <summary>None with fewer than two axles.</summary>
    public Veltra_Axle? FrontAxle => Lists.Front;
    public Veltra_Axle? RearAxle => Lists.Rear;

    /// <summary>
    /// Counted anew on each call, since a differential can be switched off at any time. It can be
    /// 0, so check before dividing by it.
    /// </summary>
    public int ActiveDifferentials
    {
        get
        {
            var count = 0;
            foreach (var differential in Differentials)
                if (differential.Node.IsActiveInTree)
                    count++;
            return count;
        }
    }

    /// <summary>The middle of the vehicle, where the camera looks.</summary>
    public Vector3 CenterPosition =>
        (_centerPosition.Live ?? (_centerPosition = Node.Find("_CenterPosition") ?? new Node("_CenterPosition", Node))).Position;

    internal Veltra_Axle[] Axles => Lists.Axles;

    /// <summary>
    /// Goes through Now on each access, so don't hold on to an array across the registration of a
    /// part.
    /// </summary>
    private PartLists Lists => (_lists ??= new(Node)).Now;

    /// <summary>
    /// Called by Veltra_Component.Register, again for each part on GetAllComponents. The latest
    /// part of a kind replaces the one known before.
    /// </summary>
    internal void Take(Veltra_Component part)
    {
        // Done for any part, whatever its kind, before the switch. Until a list has been asked for
        // there is nothing to forget.
        _lists?.Forget();
        switch (part)
        {
            case Veltra_Input inputs:
                _inputs = inputs;
                break;
            case Veltra_Engine engine:
                _engine = engine;
                break;
            case Veltra_Clutch clutch:
                _clutch = clutch;
                break;
            case Veltra_Gearbox gearbox:
                _gearbox = gearbox;
                break;
            case Veltra_Axles axles:
                _axles = axles;
                break;
            case Veltra_Stability stability:
                _stability = stability;
                break;
            case Veltra_AeroDynamics aero:
                _aero = aero;
                break;
            case Veltra_Audio audio:
                _audio = audio;
                break;
            case Veltra_Lights lights:
                _lights = lights;
                break;
            // A vehicle can have several lights, so they go to the lights part instead of a field
            // here. Without that part the light is passed over.
            case Veltra_Light light:
                Lights?.RegisterLight(light);
                break;
            case Veltra_Damage damage:
                _damage = damage;
                break;
            case Veltra_Particles particles:
                _particles = particles;
                break;
            case Veltra_OtherAddons addons:
                _otherAddons = addons;
                break;
            // Veltra_Lod has no case above and lands here too, so its field is filled by the
            // search in Part alone.
            default:
                OtherAddonsManager?.Take(part);
                break;
        }
    }

    /// <summary>
    /// Takes the field by reference, so that a find is stored in it and the next access skips the
    /// search. A part that isn't there leaves null and is searched for again on each access, so
    /// keep the result in a local rather than ask twice.
    /// </summary>
    private T? Part<T>(ref T? known)
        where T : Component => known.Live ?? (known = Veltra_TryGetComponentInChildren.Get<T>(Node));
}
