namespace Quarnby.Content;

/// <summary>Lets the engine turn slowly while the driver only holds a speed, and uses its full range when he keeps his foot down.</summary>
internal sealed class EasyShifting : Component
{
    private float _haste;

    protected override void Frame()
    {
        if (Get<Veltra_Gearbox>() is not { CarController: { IsEnabled: true, Engine: { } engine } car } gearbox)
            return;
        var (pressed, rate) = car.throttleInput_V > 0.5f ? (1, 2) : (0, 1);
        _haste = Maths.MoveTowards(_haste, pressed, rate * Time.Delta);
        gearbox.shiftUpRPM = engine.maxEngineRPM * Maths.Lerp(0.4f, 0.78f, _haste);
        gearbox.shiftDownRPM = engine.maxEngineRPM * Maths.Lerp(0.24f, 0.28f, _haste);
    }
}
