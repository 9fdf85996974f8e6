using System.Globalization;
using Quarnby.Staging;
using static Quarnby.GraphicsQuality;

namespace Quarnby.Tests;

public sealed class AutomaticQualityTests : IDisposable
{
    [Theory]
    [InlineData("", "", Medium, 65, 60, false)]
    [InlineData("Adreno (TM) 530", "", Low, 50, 30, false)]
    [InlineData("Mali-G52 MC2", "targetFps=45", Low, 50, 60, false)]
    [InlineData("Adreno (TM) 610", "targetFps=44", Medium, 65, 30, false)]
    [InlineData("", "graphicsQuality=2", Medium, 65, 60, false)]
    [InlineData("", "graphicsQuality=2 resolutionPercent=170.0", High, 100, 60, true)]
    [InlineData("", "graphicsQuality=0", Low, 50, 60, true)]
    [InlineData("", "graphicsQuality=0 lowTierProfile.v1=1", Medium, 65, 60, false)]
    [InlineData("", "graphicsQuality=1 autoQuality.v1=0", Low, 50, 60, false)]
    public void The_first_run_chooses_unless_the_player_has(
        string phone,
        string stored,
        GraphicsQuality quality,
        float resolution,
        int fps,
        bool isManual
    )
    {
        using var run = new Run(withGame: true);
        LowMemoryDeviceProfile.Detect(isAndroid: phone.Length > 0, 8000, phone);
        foreach (var pair in stored.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static p => p.Split('=')))
        {
            if (int.TryParse(pair[1], out var whole))
                Prefs.SetInt("settings." + pair[0], whole);
            else
                Prefs.SetFloat("settings." + pair[0], float.Parse(pair[1], CultureInfo.InvariantCulture));
        }
        GameSettings.Load();
        Assert.Equal(
            (quality, resolution, fps, isManual),
            (GameSettings.Quality, GameSettings.ResolutionPercent, GameSettings.TargetFps, GameSettings.IsQualityManual)
        );
    }

    public void Dispose() => Screen.RefreshRate = 60;

    [Theory]
    [InlineData(60, 46, Medium)]
    [InlineData(60, 44, Low)]
    [InlineData(144, 46, Medium)]
    [InlineData(40, 40, Medium)]
    [InlineData(40, 29, Low)]
    [InlineData(30, 30, Medium)]
    public void Only_slow_play_lowers_the_quality_by_what_the_display_can_show(int display, int fps, GraphicsQuality quality)
    {
        using var run = new Run(withGame: true);
        Screen.RefreshRate = display;
        run.Scene.Add("Settings").Add<GameSettingsApplier>();
        Run.Frames(30 * fps, 1.0 / fps);
        foreach (var leave in (Action<bool>[])[GameLoop.Pause, static away => GameLoop.Focus(!away)])
        {
            leave(true);
            Run.Frames(60 * 20, 1.0 / 20);
            leave(false);
            Run.Frames(10 * fps, 1.0 / fps);
        }
        // The last ten seconds on another display say nothing of this one.
        Screen.RefreshRate = 50;
        Run.Frames(1, 1.0 / fps);
        Screen.RefreshRate = display;
        Run.Frames(24 * fps, 1.0 / fps);
        Assert.True(GameSettings.ShouldRunAutoQualityProbe);
        Run.Frames(2 * fps, 1.0 / fps);

        Assert.Null(Scenes.Find<GraphicsAutoQualityProbe>());
        GameSettings.Load();
        Assert.Equal((quality, quality, false), (GameSettings.Quality, GameSettings.AutoQuality, GameSettings.ShouldRunAutoQualityProbe));
    }

    /// <summary>A game without a window passes for one on a graphics card.</summary>
    [Fact]
    public void On_a_card_late_frames_take_the_extra_points_first_and_only_then_the_quality()
    {
        using var run = new Run(withGame: true);
        run.Scene.Add("Settings").Add<GameSettingsApplier>();
        Run.Frames(60 * 20, 1 / 60.0);
        GameLoop.Focus(false);
        Run.Frames(60 * 20, 1.0 / 20);
        GameLoop.Focus(true);
        Run.Frames(60 * 5, 1 / 60.0);
        Assert.Equal((1, 2048), (GraphicsSettings.RenderScale, GraphicsSettings.ShadowSize));

        Run.Frames(40 * 2, 1 / 40.0);
        Assert.Equal((0.755f, 1024), (GraphicsSettings.RenderScale, GraphicsSettings.ShadowSize));
        Run.Frames(40 * 22, 1 / 40.0);
        Assert.Equal(Medium, GameSettings.Quality);
        Run.Frames(40 * 8, 1 / 40.0);
        Assert.Equal((Low, 0.65f), (GameSettings.Quality, GraphicsSettings.RenderScale));
        GameSettings.Load();
        Assert.Equal(0.65f, GraphicsSettings.RenderScale);
    }

    [Theory]
    [InlineData(High, 80, 2, 2048)]
    [InlineData(Medium, 65, 2, 2048)]
    [InlineData(Medium, 100, 2, 2048)]
    [InlineData(Medium, 64, 0.748, 1024)]
    [InlineData(Low, 50, 0.65, 1024)]
    public void Who_wants_fewer_points_than_his_quality_has_gets_just_those(
        GraphicsQuality quality,
        float resolution,
        float scale,
        int shadows
    )
    {
        using var run = new Run(withGame: true);
        Prefs.SetInt("settings.pointsInTime ", 4 * Screen.Width * Screen.Height);
        GameSettings.ChoosePreset(quality);
        GameSettings.ResolutionPercent = resolution;
        GameSettings.Apply();
        Assert.Equal((scale, shadows), (MathF.Round(GraphicsSettings.RenderScale, 3), GraphicsSettings.ShadowSize));
    }

    [Fact]
    public void The_software_renderer_aims_at_30_and_keeps_shadows_and_skyline_at_the_lowest()
    {
        using var stage = Stage.NewGame(draw: true, traffic: false);
        if (!GraphicsSettings.IsSoftware)
            Assert.Skip("This machine has a graphics card.");
        foreach (
            var key in (string[])["qualityManual", "autoQuality.v2", "graphicsQuality", "resolutionPercent", "drawDistance", "targetFps"]
        )
            Prefs.Delete("settings." + key);
        stage.Restart();
        Assert.Equal((Medium, 30), (GameSettings.Quality, GraphicsSettings.TargetRate));
        for (var frame = 0; frame < 200 && GameSettings.Quality != Low; frame++)
            GameLoop.RunFrame(0.25);
        stage.Run(0.3);

        Assert.True(stage.Sees(Loc.Get("settings_quality_auto_lowered", Loc.Get("settings_quality_low"))));
        Assert.Equal((200, 4000, 115), (GraphicsSettings.DrawDistance, GraphicsSettings.FarPlane, GraphicsSettings.ShadowDistance));
    }

    [Fact]
    public void Short_memory_is_freed_at_most_twice_a_minute()
    {
        using var run = new Run(withGame: true);
        int FreedAfter(int seconds, double share)
        {
            Run.Frames(seconds, 1);
            MemoryWatch.Report(share);
            return LowMemoryDeviceProfile.UnloadCount;
        }

        Assert.Equal([0, 1, 1, 2], [FreedAfter(0, 0.3), FreedAfter(1, 0.5), FreedAfter(10, 0.7), FreedAfter(21, 0.8)]);
        Assert.Equal((MemoryUsage.Critical, 0), (LowMemoryDeviceProfile.LastMemoryUsage, LowMemoryDeviceProfile.MipmapLimit));
    }
}
