namespace Quarnby;

public sealed partial class SettingsPanelUI
{
    public Button qualityLowButton = null!;
    public Button qualityMediumButton = null!;
    public Button qualityHighButton = null!;
    public Slider resolutionSlider = null!;
    public Label resolutionValueText = null!;
    public Slider drawDistanceSlider = null!;
    public Label drawDistanceValueText = null!;
    public Switch shadowsToggle = null!;
    public Switch fps60Toggle = null!;
    public Switch verticalSyncToggle = null!;
    public Switch fullScreenToggle = null!;
    public Switch showFpsToggle = null!;
    public Slider trafficSlider = null!;
    public Label trafficValueText = null!;

    private void BindGraphics()
    {
        BindQuality(qualityLowButton, GraphicsQuality.Low);
        BindQuality(qualityMediumButton, GraphicsQuality.Medium);
        BindQuality(qualityHighButton, GraphicsQuality.High);
        Bind(
            resolutionSlider,
            resolutionValueText,
            (GameSettings.MinResolutionPercent, GameSettings.MaxResolutionPercent),
            Percents.Of,
            static () => GameSettings.ResolutionPercent,
            Manually<int>(static percent => GameSettings.ResolutionPercent = percent)
        );
        Bind(
            drawDistanceSlider,
            drawDistanceValueText,
            (GameSettings.MinDrawDistance, GameSettings.MaxDrawDistance),
            static metres => $"{metres} m",
            static () => GameSettings.DrawDistance,
            Manually<int>(static metres => GameSettings.DrawDistance = metres)
        );
        Bind(shadowsToggle, static () => GameSettings.ShadowsEnabled, Manually<bool>(static on => GameSettings.ShadowsEnabled = on));
        Bind(fps60Toggle, static () => GameSettings.TargetFps > 44, Manually<bool>(static on => GameSettings.TargetFps = on ? 60 : 30));
        Bind(
            verticalSyncToggle,
            static () => GameSettings.VerticalSync,
            static on => GameSettings.VerticalSync = on,
            GameSettings.ApplyFrameRate
        );
        Bind(fullScreenToggle, static () => Screen.IsFull, static on => Screen.IsFull = on);
        Bind(showFpsToggle, static () => GameSettings.ShowsFps, static on => GameSettings.ShowsFps = on);
        Bind(
            trafficSlider,
            trafficValueText,
            (TrafficPrefs.MinDensity, TrafficPrefs.MaxDensity),
            static density => $"{density}",
            static () => TrafficPrefs.Density,
            SetTraffic
        );
    }

    private void BindQuality(Button button, GraphicsQuality quality) =>
        BindChoice(button, () => GameSettings.Quality == quality, () => GameSettings.ChoosePreset(quality));

    private static Action<T> Manually<T>(Action<T> set) =>
        value =>
        {
            GameSettings.MarkQualityManual();
            set(value);
            GameSettings.Apply();
        };

    private static void SetTraffic(int density)
    {
        TrafficPrefs.Density = density;
        TrafficPrefs.Apply();
    }
}
