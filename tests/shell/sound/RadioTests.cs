using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class RadioTests
{
    [Fact]
    public void It_is_silent_until_asked_for_and_then_follows_keys_and_doors()
    {
        using var stage = Stage.NewGame();
        CarEnterExit.All[0].EnterCar();
        stage.Run(1.5);
        var radio = VehicleRadio.Driven!;
        Assert.False(radio.IsOn || stage.Sees("RadioNext"));
        Assert.True(stage.Sees("RadioOn"));

        stage.Press(Key.Backslash);
        Assert.True(radio.radioSource!.IsPlaying && stage.Sees(radio.tracks[0].displayName));
        stage.Press(Key.LeftBracket);
        Assert.Equal(radio.tracks[^1], radio.CurrentTrack);
        stage.Press(Key.GamepadStart);
        stage.Run(0.4);
        stage.Tap(Loc.Get("hud_radio_next"));
        Assert.Equal(radio.tracks[0], radio.CurrentTrack);
        stage.GetOut();
        Assert.Equal((true, 1, 3000), (radio.IsOn, radio.radioSource.SpatialBlend, radio.radioSource.LowPass));
        Assert.False(stage.Sees("RadioNext"));

        stage.Restart();
        CarEnterExit.All[0].EnterCar();
        stage.Run(1.5);
        Assert.True(VehicleRadio.Driven!.IsOn);
    }

    [Fact]
    public void Switched_off_it_stays_off_for_whoever_gets_in_again_until_it_is_played()
    {
        using var stage = Stage.NewGame();
        VehicleRadio.EnabledSetting = true;
        Assert.True(IsOnAfterGettingIn());
        stage.Press(Key.Backslash);
        stage.GetOut();
        Assert.False(IsOnAfterGettingIn());
        stage.Restart();
        Assert.False(IsOnAfterGettingIn());
        Assert.True(stage.Sees("RadioNext"));

        stage.Press(Key.RightBracket);
        stage.GetOut();
        Assert.True(IsOnAfterGettingIn());

        bool IsOnAfterGettingIn()
        {
            CarEnterExit.All[0].EnterCar();
            stage.Run(1.5);
            return VehicleRadio.Driven!.IsOn;
        }
    }

    [Fact]
    public void Tracks_follow_each_other_past_gaps_and_one_radio_silences_the_other()
    {
        using var run = new Run(withGame: true);
        VehicleRadio.EnabledSetting = true;
        var second = new SoundClip("second", new short[48000]);
        var (first, other, empty) = (Radio(second, null, second), Radio(second), Radio(null, null));
        first.TurnOn();
        Run.Frames(60);
        Assert.Equal("2", first.CurrentTrack.displayName);
        other.TurnOn();
        empty.TurnOn();
        Assert.Equal((false, true, false), (first.IsOn, other.IsOn, empty.IsOn));

        VehicleRadio Radio(params SoundClip?[] clips) =>
            run.Scene.Add("Car").Add<VehicleRadio>(r => r.tracks = [.. clips.Select(static (clip, i) => new RadioTrack($"{i}", clip))]);
    }

    [Theory]
    [InlineData("tune", false)]
    [InlineData("sea_AMB", true)]
    public void Music_pauses_with_its_switch_and_ambience_does_not(string name, bool playsOn)
    {
        using var run = new Run(withGame: true);
        var source = run.Scene.Add("Music").Add<SoundSource>(s => s.Clip = new(name, new short[480000]));
        source.Add<MusicAutoPlay>();
        Run.Frames(50);
        SoundSettings.MusicEnabled = false;
        SoundSettings.Apply();
        Run.Frames(50);
        Assert.Equal(playsOn, source.IsPlaying);
        SoundSettings.MusicEnabled = true;
        SoundSettings.Apply();
        Assert.True(source.IsPlaying);
        Assert.Equal(playsOn ? 2 : 1, source.Position, 0.1f);
    }

    [Fact]
    public void Every_piece_lasts_two_minutes_and_ends_in_silence()
    {
        using var stage = Stage.NewGame();
        var tracks = CarEnterExit.All[0].Get<VehicleRadio>()!.tracks;
        Assert.All(tracks, static track => Assert.True(track.clip?.Length >= 120));

        var samples = tracks[0].clip!.SamplesOf();
        Assert.Equal(-20, Loudness.Of(samples, isWhole: true), 4f);
        Assert.All(samples[^100..].ToArray(), static s => Assert.InRange(s, -10, 10));
        tracks[0].clip!.Drop();
    }

    [Fact]
    public void One_piece_plays_through_the_loading_screen_and_fades_in_the_world()
    {
        using var stage = Stage.NewGame(scene: SceneTransition.LoadingSceneName);
        Assert.True(Scenes.Find<MusicAutoPlay>()!.Get<SoundSource>()!.IsPlaying);
        Scenes.Load("Game");
        stage.RunUntil(static () => Scenes.Active.Name == "Game");
        stage.Run(2.5);
        Assert.Null(Scenes.FindNamed("MenuMusic"));
    }
}
