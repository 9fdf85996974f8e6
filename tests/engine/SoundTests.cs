namespace Quarnby.Tests;

public class SoundTests
{
    private static SoundClip Tone(float seconds, string name = "tone")
    {
        var samples = new short[(int)(seconds * 48000)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(16000 * MathF.Sin(i * 2 * MathF.PI / 48));
        return new SoundClip(name, samples);
    }

    /// <summary>Runs the game and hears it: the loudness of each ear.</summary>
    private static (float Left, float Right) Listen(int frames)
    {
        var heard = new float[960 * 2];
        float left = 0,
            right = 0;
        for (var i = 0; i < frames; i++)
        {
            Run.Frames(1);
            SoundOutput.Record(heard);
            for (var j = 0; j < heard.Length; j += 2)
            {
                left += heard[j] * heard[j];
                right += heard[j + 1] * heard[j + 1];
            }
        }
        return (MathF.Sqrt(left / (frames * 960)), MathF.Sqrt(right / (frames * 960)));
    }

    [Fact]
    public void A_source_ends_with_its_clip_though_nobody_hears_it()
    {
        using var run = new Run();
        var source = run.Scene.Add("bell").Add<SoundSource>(s => s.Clip = Tone(1));
        source.Play();
        source.PlayOnce(Tone(0.5f));
        Run.Frames(49);
        Assert.True(source.IsPlaying);
        Run.Frames(2);
        Assert.False(source.IsPlaying);

        source.Pitch = 2;
        source.Play();
        source.Pause();
        Run.Frames(100);
        source.Resume();
        Run.Frames(24);
        Assert.True(source.IsPlaying);
        Run.Frames(2);
        Assert.False(source.IsPlaying);

        source.Loops = true;
        source.Play();
        Run.Frames(200);
        Assert.True(source.IsPlaying);
        source.Node.IsActive = false;
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_click_is_heard_though_the_frame_lasts_longer()
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        run.Scene.Add("button").Add<SoundSource>().PlayOnce(Tone(0.05f));
        GameLoop.RunFrame(0.25);
        var heard = new float[9600];
        SoundOutput.Record(heard);
        Assert.True(heard.Max() > 0.4f);
    }

    [Fact]
    public void Distance_and_side_decide_what_each_ear_hears()
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        run.Scene.Add("ears").Add<SoundListener>();
        var source = run
            .Scene.Add("drum")
            .Add<SoundSource>(s =>
            {
                (s.Clip, s.Loops, s.SpatialBlend) = (Tone(0.5f), true, 1);
                (s.MinDistance, s.MaxDistance, s.RollOff) = (5, 25, RollOff.Linear);
            });
        source.Node.Position = new(0, 0, 5);
        source.Play();
        Listen(10);
        var near = Listen(10);
        Assert.Equal(near.Left, near.Right, 3);
        source.Node.Position = new(0, 0, 15);
        Listen(10);
        Assert.Equal(0.5f, Listen(10).Left / near.Left, 2);
        source.Node.Position = new(10, 0, 0);
        Listen(10);
        var (left, right) = Listen(10);
        Assert.True(right > 2 * left);
        source.Node.Position = new(0, 0, 26);
        Listen(10);
        Assert.Equal(0, Listen(10).Left, 4);
    }

    [Fact]
    public void Filters_take_off_what_lies_beyond_their_cut_off()
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        var source = run.Scene.Add("radio").Add<SoundSource>(s => (s.Clip, s.Loops) = (Tone(0.5f), true));
        source.Play();
        Listen(10);
        var open = Listen(10).Left;
        source.LowPass = 250;
        Listen(10);
        Assert.Equal(1 / 16f, Listen(10).Left / open, 2);
        (source.LowPass, source.HighPass) = (0, 4000);
        Listen(10);
        Assert.Equal(1 / 16f, Listen(10).Left / open, 2);
    }

    [Fact]
    public void Music_steps_back_for_a_reward_and_every_sound_for_a_pause()
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        var music = run.Scene.Add("music").Add<SoundSource>(s => (s.Clip, s.Loops, s.Bus) = (Tone(0.5f), true, SoundBus.Music));
        music.Play();
        Listen(10);
        var full = Listen(10).Left;
        music.PlayOnce(new SoundClip("reward", new short[48000]) { Ducks = true });
        Listen(10);
        Assert.Equal(-4, Decibels.FromGain(Listen(10).Left / full), 0.1f);
        Listen(70);
        Assert.Equal(full, Listen(10).Left, 3);

        SoundListener.IsPaused = true;
        Listen(10);
        var position = music.Position;
        Assert.Equal(0, Listen(10).Left, 4);
        Assert.Equal(position, music.Position);
        music.IgnoresListenerPause = true;
        Listen(10);
        Assert.Equal(full, Listen(10).Left, 3);
    }

    [Theory]
    [InlineData(0, -4)]
    [InlineData(1, 0)]
    public void An_engine_steps_back_for_a_radio_in_the_cab_but_not_for_one_that_is_heard_from_outside(float blend, float change)
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        var engine = run.Scene.Add("engine").Add<SoundSource>(s => (s.Clip, s.Loops, s.Bus) = (Tone(0.5f), true, SoundBus.Vehicles));
        engine.Play();
        Listen(10);
        var full = Listen(10).Left;
        var silence = new SoundClip("song", new short[480000]);
        run.Scene.Add("radio").Add<SoundSource>(s => (s.Clip, s.SpatialBlend, s.Bus) = (silence, blend, SoundBus.Music)).Play();
        Listen(60);
        Assert.Equal(change, Decibels.FromGain(Listen(10).Left / full), 0.1f);
    }

    [Fact]
    public void Many_loud_sounds_stay_below_the_ceiling()
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        var source = run.Scene.Add("crowd").Add<SoundSource>();
        var heard = new float[960 * 2];
        for (var i = 0; i < 30; i++)
        {
            source.PlayOnce(Tone(0.3f), 1.25f);
            Run.Frames(1);
            SoundOutput.Record(heard);
            foreach (var sample in heard)
                Assert.InRange(sample, -0.892f, 0.892f);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(60)]
    public void Whoever_comes_back_to_a_minimised_game_hears_what_sounds_then(float secondsAway)
    {
        using var run = new Run();
        SoundOutput.OpenForRecording();
        var engine = run.Scene.Add("engine").Add<SoundSource>(s => (s.Clip, s.Loops, s.Volume) = (Tone(0.5f), true, 0.4f));
        engine.Play();
        var music = run.Scene.Add("music").Add<SoundSource>(s => s.Clip = new("quiet song", new short[96000]) { Bus = SoundBus.Music });
        music.Play();
        Listen(10);
        var usual = Listen(10).Left;

        GameLoop.Pause(true);
        for (var spent = 0f; spent < secondsAway; spent += 0.05f)
        {
            engine.PlayOnce(Tone(0.2f));
            GameLoop.RunFrame(0.05);
        }
        Run.Frames(10);
        engine.PlayOnce(Tone(2));
        Run.Frames(10);
        GameLoop.Pause(false);

        Assert.Equal(0.4f, music.Position, 2);
        Listen(2);
        Assert.Equal(2, Listen(10).Left / usual, 0.03f);
        Listen(95);
        Assert.Equal(1, Listen(3).Left / usual, 0.03f);
    }

    private sealed class Lines : List<string>, ILogHandler
    {
        public void Write(LogLevel level, object? context, string format, params object?[] args) => Add(string.Format(format, args));

        public void WriteException(Exception exception, object? context) => Add(exception.ToString());
    }

    [Fact]
    public void Without_a_sound_card_the_game_says_so_once_and_plays_on()
    {
        using var run = new Run();
        var (usual, lines) = (Log.Handler, new Lines());
        Log.Handler = lines;
        SoundOutput.Open();
        var source = run.Scene.Add("bell").Add<SoundSource>(s => s.Clip = Tone(0.1f));
        source.Play();
        Run.Frames(3);
        Assert.True(source.IsPlaying);
        Run.Frames(3);
        Assert.False(source.IsPlaying);
        Log.Handler = usual;
        Assert.Equal(SoundOutput.IsOpen ? 0 : 1, lines.Count);
    }

    /// <summary>By a device that takes its sound in pieces of 20 ms, and falls a little behind the clock.</summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 0.5, false)]
    [InlineData(2, 0.01, false)]
    [InlineData(3, 0.01, true)]
    public void Only_repeated_gaps_count_for_a_longer_buffer(int gaps, double length, bool counts)
    {
        var (watch, seen, random) = (new GapWatch(), false, new Random(1));
        for (double now = 100; now < 160; now += 0.004 + (0.012 * random.NextDouble()))
        {
            var lost = length * Math.Clamp(Math.Floor((now - 110) / 5), 0, gaps);
            seen |= watch.Sees(Math.Floor((now - 100 - lost) * 0.9998 / 0.02) * 0.02, now);
        }
        Assert.Equal(counts, seen);
    }

    [Theory]
    [InlineData("pulseaudio", false, false, false)]
    [InlineData("pulseaudio", true, false, true)]
    [InlineData("pulseaudio", false, true, true)]
    [InlineData("pipewire", true, true, false)]
    public void Sounds_come_later_only_where_they_would_have_gaps(string system, bool isDrawnBySoftware, bool hadGaps, bool isLong) =>
        Assert.Equal(isLong, SoundOutput.NeedsLongBuffer(system, isDrawnBySoftware, hadGaps));

    [Theory]
    [InlineData(2000, 1, 0.6f, 0)]
    [InlineData(2000, 0.5f, 0.3f, 0.3f)]
    [InlineData(4000, 1, 0, 0)]
    [InlineData(4001, 1, 0, 0)]
    [InlineData(0, 1, 0, 0)]
    public void A_layer_of_an_engine_is_loudest_in_the_middle_of_its_band(float rpm, float throttle, float on, float off)
    {
        var layer = new EngineLayer("engine_low", 0, 4000, 0, 2, 0.6f);
        Assert.Equal((on, off, Math.Min(rpm / 2000, 2)), layer.At(rpm, throttle));
    }
}
