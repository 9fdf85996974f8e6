namespace Quarnby;

/// <summary>The end of an exhaust pipe, which points along its node's up axis. It smokes while the vehicle is slow, and spits flames.</summary>
public sealed class Veltra_Exhaust : Veltra_Component
{
    private const float SmokesUpTo = 25;
    private const float LiftedOff = 0.25f;
    private const float LongestPop = 0.5f;

    /// <summary>Pops when the driver lifts off at high revs.</summary>
    public bool flameOnCutOff;
    public ParticleEmitter? flame;
    public float flareBrightness = 1;
    public Color flameColor = new(1, 0, 0);
    public Color boostFlameColor = new(0, 0, 1);

    // Of the smoke, at idle and at full throttle.
    public float minEmission = 5,
        maxEmission = 20;
    public float minSize = 1,
        maxSize = 4;
    public float minSpeed = 0.1f,
        maxSpeed = 1;

    private ParticleEmitter? _smoke;
    private LampSource? _flameLight;
    private LensFlare? _flare;
    private float _flameTime;

    public bool popping { get; private set; }

    protected override void Started()
    {
        _smoke = Get<ParticleEmitter>();
        _flameLight = flame?.Node.GetInChildren<LampSource>();
        _flare = Node.GetInChildren<LensFlare>();
        if (_smoke is not null)
            return;
        Log.Error($"No particle system found on the exhaust named {Node.Name}, disabling this component.", this);
        IsEnabled = false;
    }

    protected override void Frame()
    {
        // What a parked vehicle tells of itself is as old as its last drive.
        if (CarController is not { IsEnabled: true, engineRunning: true } car)
        {
            Reload();
            return;
        }
        Smoke(car);
        Burn(car);
    }

    public override void Reload()
    {
        _smoke?.Stop();
        if (popping)
            ShowFlame(null);
    }

    private void Smoke(Veltra_CarController car)
    {
        if (_smoke is not { } smoke)
            return;
        var throttle = car.throttleInput_V;
        smoke.IsEmitting = car.absoluteSpeed <= SmokesUpTo;
        smoke.Rate = Math.Clamp(maxEmission * throttle, minEmission, maxEmission);
        smoke.Speed = Math.Clamp(maxSpeed * throttle, minSpeed, maxSpeed);
        smoke.Size = Math.Clamp(maxSize * throttle, minSize, maxSize);
    }

    private void Burn(Veltra_CarController car)
    {
        if (flame is null)
            return;
        if (car.throttleInput_V >= LiftedOff)
            _flameTime = 0;
        var isBoosted = car.nosInput_V >= 0.75f;
        var isCutOff =
            flameOnCutOff && car is { engineRPM: >= 5000 and <= 5500, throttleInput_V: <= LiftedOff } && _flameTime <= LongestPop;
        if (isBoosted || isCutOff)
        {
            _flameTime += Time.Delta;
            ShowFlame(isBoosted ? boostFlameColor : flameColor);
        }
        else if (popping)
            ShowFlame(null);
    }

    private void ShowFlame(Color? color)
    {
        popping = color is not null;
        flame?.IsEmitting = popping;
        var brightness = popping ? Chance.Range(0.25f, 1) * 3 : 0;
        _flameLight?.Strength = brightness;
        _flare?.Intensity = LensFlare.SeenFrom(Camera.Main, Node.Position, Node.Up) * flareBrightness * brightness;
        if (color is not { } burning)
            return;
        flame?.Color = burning;
        _flameLight?.Light.Light = new(burning.R, burning.G, burning.B);
    }
}
