using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class OpenAirTests
{
    [Fact]
    public void The_open_country_is_never_silent_and_has_a_sound_of_its_own_at_night_by_the_sea_and_in_town()
    {
        using var stage = Stage.NewGame();
        Assert.Equal(["amb_steppe"], HeardAt(1379, 315));
        Assert.Equal(["amb_sea", "amb_steppe"], HeardAt(1340, 685));
        GameTimeManager.Instance!.SkipHours(GameTimeManager.Instance.HoursUntil(23), notifyDays: false);
        Assert.Equal(["amb_night"], HeardAt(1150, 250));
        var wild = VolumeOf("amb_night");
        Assert.Equal(["amb_night", "amb_town"], HeardAt(500, 345));
        Assert.InRange(VolumeOf("amb_night"), 0.01f, wild / 2);

        IEnumerable<string> HeardAt(float x, float z)
        {
            ApartmentInteriorLoader.Instance!.TeleportPlayer(Land.On(x, z) + (Vector3.UnitY / 5), Quaternion.Identity);
            stage.Run(6, frame: 0.1);
            return Beds().Select(static bed => bed.Clip!.Name).Order(StringComparer.Ordinal);
        }
    }

    private static float VolumeOf(string clip) => Beds().Single(bed => bed.Clip!.Name == clip).Volume;

    private static List<SoundSource> Beds() =>
        Scenes.FindAll<SoundSource>().FindAll(static s => s is { IsPlaying: true, Clip.Bus.Name: "ambience" });
}
