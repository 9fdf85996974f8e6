using Quarnby.Content;

namespace Quarnby.Tests;

public class SoundSynthesisTests
{
    private static SoundLibrary Make()
    {
        var content = typeof(Sounds).Assembly;
        var files = content.GetManifestResourceNames().Where(n => n.EndsWith("/sounds.json", StringComparison.Ordinal));
        return new([.. files.Select(n => ContentFile.In(content, n))]);
    }

    [Fact]
    public void A_name_in_two_files_is_refused()
    {
        var file = new ContentFile("sounds.json", """{ "engines": { "steam": [], }, }""");
        Assert.Contains("steam", Assert.Throws<InvalidDataException>(() => new SoundLibrary(file, file)).Message);
    }

    [Fact]
    public void A_recipe_always_gives_the_same_sound_and_each_take_another()
    {
        var (one, other) = (Make(), Make());
        foreach (var name in new[] { "ui_click", "engine_start", "step_sand", "level_up" })
            Assert.True(one.Find(name)!.SamplesOf().SequenceEqual(other.Find(name)!.SamplesOf()), name);
        var steps = one.Find("step_sand")!;
        Assert.False(steps.SamplesOf(0).SequenceEqual(steps.SamplesOf(1)));
    }

    /// <summary>Where a loop begins again, the wave and its slope go on as anywhere else.</summary>
    [Theory]
    [InlineData("engine_med_on")]
    [InlineData("diesel_idle_off")]
    [InlineData("brake_squeal")]
    [InlineData("refuel_loop")]
    [InlineData("wind_drive")]
    public void A_loop_has_no_seam(string name)
    {
        var samples = Make().Find(name)!.SamplesOf();
        var bends = new int[samples.Length];
        for (var i = 0; i < samples.Length; i++)
            bends[i] = Math.Abs(samples[i] - (2 * samples[(i + 1) % samples.Length]) + samples[(i + 2) % samples.Length]);
        var usual = bends.Order().ElementAt(samples.Length * 999 / 1000);
        Assert.InRange(Math.Max(bends[^1], bends[^2]), 0, usual);
    }
}
