namespace Quarnby;

/// <summary>The engines of the cars that pass close by. Each source follows one car until that is out of earshot.</summary>
public sealed class TrafficSound : Component
{
    private const int Heard = 5;
    private const float Full = 4,
        Reach = 35;

    /// <summary>Metres a second at which an engine is at its loudest and highest.</summary>
    private const float Fast = 14;

    public SoundClip? engine;

    private readonly SoundSource[] _sources = new SoundSource[Heard];
    private readonly TrafficCar?[] _followed = new TrafficCar?[Heard];

    protected override void Created()
    {
        for (var i = 0; i < Heard; i++)
            _sources[i] = new Node("Passing car", Node).Add<SoundSource>(source =>
            {
                (source.Clip, source.Loops) = (engine, true);
                (source.SpatialBlend, source.Doppler, source.RollOff) = (1, 0.5f, RollOff.Linear);
                (source.MinDistance, source.MaxDistance) = (Full, Reach);
            });
    }

    protected override void Frame()
    {
        if (SoundListener.Current is not { } listener || CityTraffic.Instance is not { } traffic)
            return;
        var ear = listener.Node.Position;
        for (var i = 0; i < Heard; i++)
            if (_followed[i] is { } car)
                Follow(i, car, ear);
        for (var i = 0; i < traffic.Cars.Count; i++)
            if (
                traffic.Cars[i] is var car
                && IsHeard(car, ear)
                && Array.IndexOf(_followed, car) < 0
                && Array.IndexOf(_followed, null) is var free and >= 0
            )
            {
                _followed[free] = car;
                Follow(free, car, ear);
                _sources[free].Play();
            }
    }

    private void Follow(int i, TrafficCar car, Vector3 ear)
    {
        var source = _sources[i];
        if (!IsHeard(car, ear))
        {
            _followed[i] = null;
            source.Stop();
            return;
        }
        var effort = Maths.Clamp01(MathF.Abs(car.Speed) / Fast);
        source.Node.Position = car.Node.Position;
        source.Volume = Maths.Lerp(0.3f, 0.7f, effort);
        // No two sound quite alike.
        source.Pitch = Maths.Lerp(0.55f, 1.2f, effort) * (1 + (car.Index % 5 * 0.04f));
    }

    private static bool IsHeard(TrafficCar car, Vector3 ear) =>
        car is { IsDestroyed: false, Node.IsActive: true } && Vector3.DistanceSquared(car.Node.Position, ear) < Reach * Reach;
}
