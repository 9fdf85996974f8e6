namespace Quarnby;

/// <summary>Switches off the lamps of vehicles that have faded to nothing.</summary>
public sealed class VeltraLightCuller : Manager<VeltraLightCuller>, ISparedByHardReset
{
    private const float Interval = 0.1f;
    private const float SeenFrom = 0.02f;

    private readonly List<LampSource> _lamps = new(64);
    private bool _isStale = true;
    private float _timer;

    [AtStart(StartStage.BeforeFirstScene)]
    private static void Bootstrap()
    {
        if (Instance is null)
            Scenes.Kept.Add("~VeltraLightCuller").Add<VeltraLightCuller>();
    }

    public static void RequestRescan() => Instance?._isStale = true;

    protected override void Activated()
    {
        _isStale = true;
        WhileActive.Listen(Veltra_Events.OnVeltraSpawned, VehicleChanged);
        WhileActive.Listen(Veltra_Events.OnVeltraDestroyed, VehicleChanged);
        WhileActive.Listen(Scenes.Loaded, SceneLoaded);
    }

    protected override void Frame()
    {
        if (_isStale)
            Rescan();
        _timer += Time.RealDelta;
        if (_timer < Interval)
            return;
        _timer = 0;
        // A vehicle that was switched off when it was sold tells nobody.
        _lamps.RemoveAll(static lamp => lamp.IsDestroyed);
        foreach (var lamp in _lamps)
            lamp.IsEnabled = lamp.Strength is null or > SeenFrom;
    }

    private void VehicleChanged(Veltra_CarController vehicle) => _isStale = true;

    private void SceneLoaded(Scene scene) => _isStale = true;

    private void Rescan()
    {
        _isStale = false;
        _lamps.Clear();
        foreach (var light in Scenes.FindAll<Veltra_Light>())
            if (light.lightSource.Live is { } source)
                _lamps.Add(source);
    }
}
