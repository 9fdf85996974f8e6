namespace Quarnby.Tests;

public sealed class VehicleSoundTests
{
    private static float Heard(VehicleSound sound) => sound.audioSource is { IsPlaying: true } source ? source.Volume : 0;

    [Fact]
    public void Tyres_wind_brakes_and_reverse_are_each_heard_in_their_turn_and_a_parked_vehicle_is_silent()
    {
        using var vehicle = new DrivenVehicle();
        var audio = vehicle.Car.Audio!;
        vehicle.Cruise(20, 5);
        Assert.Equal((0, 0), (Heard(audio.brakeSound), Heard(audio.reverseSound)));
        var (wind, tyres) = (Heard(audio.windSound), Heard(audio.roadSound));
        vehicle.Cruise(80, 15);
        Assert.Equal(4, Heard(audio.windSound) / wind, 0.5f);
        Assert.Equal(4, Heard(audio.roadSound) / tyres, 0.5f);

        DrivenVehicle.Hold(Key.S, 1);
        Assert.True(Heard(audio.brakeSound) > 0);
        DrivenVehicle.HoldUntil(Key.S, () => vehicle.Car.speed < -10);
        Assert.Equal(0.25f, Heard(audio.reverseSound), 0.03f);

        Assert.Contains(audio.Node.GetAllInChildren<SoundSource>(), static s => s.IsPlaying && s.Clip!.Name.StartsWith("engine_"));
        vehicle.Car.IsEnabled = false;
        DrivenVehicle.Run(0.1f);
        Assert.DoesNotContain(audio.Node.GetAllInChildren<SoundSource>(), static s => s.IsPlaying);
    }
}
