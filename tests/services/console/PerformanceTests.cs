using Quarnby.Staging;

namespace Quarnby.Tests;

public class PerformanceTests
{
    [Fact]
    public void One_long_frame_counts_until_it_leaves_the_window()
    {
        var stats = new FrameStats(windowSeconds: 10);
        stats.Add(0.15f);
        for (var i = 0; i < 590; i++)
            stats.Add(1f / 60);
        var summary = stats.ComputeFpsStats(hitchThresholdMs: 100);
        Assert.Equal((1, 150, 7), (summary.HitchCount, Maths.Round(summary.MsWorst), Maths.Round(summary.Fps1Low)));

        for (var i = 0; i < 20; i++)
            stats.Add(1f / 60);
        summary = stats.ComputeFpsStats(hitchThresholdMs: 100);
        Assert.Equal((0, 60, 60), (summary.HitchCount, Maths.Round(stats.Fps), Maths.Round(summary.Fps1Low)));
    }

    [Fact]
    public void The_overlay_comes_by_its_key_or_three_quick_taps_and_is_copied_without_marks()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        var hud = Scenes.Find<PerformanceHUD>()!;
        stage.Press(Key.F3);
        stage.Run(1);
        hud.copyButton.Click();
        Assert.StartsWith("FPS  now: 50 ", Clipboard.Text);

        var corner = new Vector2(Screen.Width - 2, Screen.Height - 2);
        stage.Touch(corner);
        stage.Run(0.6);
        stage.Touch(corner);
        stage.Touch(corner);
        Assert.True(hud.overlay.IsActive);
        stage.Touch(corner);
        Assert.False(hud.overlay.IsActive);
    }

    [Fact]
    public void The_render_toggles_sleep_until_the_console_wakes_them()
    {
        using var stage = ConsoleWindow.DevelopersGame();
        Assert.False(stage.Sees("FX"));
        DebugManager.Instance!.GetAllCommands()[Loc.Get("debug_cat_ps1")].Single(static c => c.Name == "Post FX").Action!();
        stage.RunFrames(2);
        stage.Tap("FX");
        stage.Tap("Vignette");
        stage.Tap("Scale: 0.8");
        Assert.Equal((false, true, 1), (GraphicsSettings.Vignette, GraphicsSettings.Bloom, GraphicsSettings.RenderScale));
        stage.Tap("Scale: 1.0");
        Assert.Equal(0.7f, GraphicsSettings.RenderScale);
    }

    [Fact]
    public void A_release_has_only_the_counter_and_that_when_the_settings_ask()
    {
        using var stage = Stage.NewGame();
        Assert.Null(Scenes.Find<PerformanceHUD>(evenInactive: true));
        var text = Scenes.Find<HudFpsCounter>()!.fpsText!;
        Assert.False(text.IsEnabled);

        Scenes.Find<SettingsPanelUI>()!.Open();
        Scenes.Find<SettingsPanelUI>()!.showFpsToggle.IsOn = true;
        stage.Press(Key.Escape);
        stage.Restart();
        stage.Run(1);
        text = Scenes.Find<HudFpsCounter>()!.fpsText!;
        Assert.Equal((true, "50", HudFpsCounter.ColorWarn), (text.IsEnabled, text.Text, text.Color));
    }
}
