/*
 * Checks that the lamps of a bus follow the driver, the daylight, the engine and damage. Tests act
 * through keys or directly on the lamps, let some frames pass and then ask Shines. The daylight
 * value is static, so it is set to 0 both before and after each test to keep one from lighting the
 * next.
 */
namespace Quarnby.Tests;

public sealed class LampTests : IDisposable
{
    private readonly DrivenVehicle _vehicle = new("bus_02");
    private readonly Veltra_Lights _lights;

    public LampTests()
    {
        _lights = _vehicle.Car.Lights!;
        Daylight.Lamps = 0;
    }

    public void Dispose()
    {
        Daylight.Lamps = 0;
        _vehicle.Dispose();
    }

    /// <summary>
    /// Takes the first lamp of the type as its representative and throws if there is none.
    /// </summary>
    private Veltra_Light Lamp(LightType type) => _lights.lights.First(l => l.lightType == type);

    /// <summary>
    /// Either a light source or a glowing renderer is enough, and a lamp that lacks one of them is
    /// judged by the other.
    /// </summary>
    private bool Shines(LightType type) =>
        Lamp(type) is { lightSource.Strength: > 0.5f } or { emissiveRenderer: { IsEnabled: true, Glow: > 0.5f } };

    [Fact]
    public void They_follow_pedals_gear_and_switches()
    {
        // Asks for each type in the enum, so the bus needs a lamp of each.
        LightType[] Shining() => [.. Enum.GetValues<LightType>().Where(Shines)];
        Assert.Empty(Shining());
        Input.FeedKey(Key.Slash, down: true);
        DrivenVehicle.Run(0.3f);
        Assert.Equal([LightType.IndicatorLeftLight, LightType.IndicatorRightLight], Shining());
        // 0.7 seconds after the key the indicators are in their dark phase, which shows that they
        // blink.
        DrivenVehicle.Run(0.4f);
        Assert.Empty(Shining());
        _lights.indicatorsAll = false;
        // From standstill the key leads into reverse; further down, at speed, the same key brakes.
        Input.FeedKey(Key.S, down: true);
        DrivenVehicle.Run(2);
        Assert.Contains(LightType.Reverselight, Shining());
        Input.FeedKey(Key.S, down: false);
        DrivenVehicle.HoldUntil(Key.W, () => _vehicle.Car.speed > 20);
        DrivenVehicle.Run(0.2f);
        DrivenVehicle.Hold(Key.S, 0.3f);
        Assert.Contains(LightType.Brakelight, Shining());
    }

    [Fact]
    public void Head_lamps_come_on_in_the_dark_and_go_off_with_the_engine()
    {
        Daylight.Lamps = 1;
        DrivenVehicle.Run(0.1f);
        Assert.True(Shines(LightType.Headlight_LowBeam));
        DrivenVehicle.Hold(Key.L, 0.1f);
        Assert.False(Shines(LightType.Headlight_LowBeam));
        // Switched on again, so that only the stopped engine can explain the darkness below.
        DrivenVehicle.Hold(Key.L, 0.1f);
        _vehicle.Car.KillEngine();
        DrivenVehicle.Run(0.2f);
        Assert.False(Shines(LightType.Headlight_LowBeam));
    }

    [Fact]
    public void Hard_knocks_break_them_until_they_are_repaired()
    {
        _lights.lowBeamHeadlights = true;
        var lamp = Lamp(LightType.Headlight_LowBeam);
        lamp.OnCollision(3.2f);
        Assert.False(lamp.broken);
        // Knocks add up: 3.2 is withstood, but 0.05 more breaks the lamp.
        lamp.OnCollision(0.05f);
        DrivenVehicle.Run(0.1f);
        Assert.True(lamp.broken);
        Assert.False(Shines(LightType.Headlight_LowBeam));
        lamp.OnRepair();
        DrivenVehicle.Run(0.1f);
        Assert.True(Shines(LightType.Headlight_LowBeam));
    }
}
