using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class SettingsTests
{
    private const Key Graphics = Key.Digit1,
        Controls = Key.Digit2,
        Sound = Key.Digit3,
        General = Key.Digit4;

    private static SettingsPanelUI Panel => SettingsPanelUI.Instance!;
    private static Veltra_Camera DrivingCamera => Scenes.Find<Veltra_Camera>(evenInactive: true)!;

    /// <summary>Each control, and what a click on its middle makes of the thing that is seen or heard.</summary>
    private static readonly (Key Tab, string Control, Func<object> Effect, object Expected)[] Rows =
    [
        (
            Graphics,
            "Choice_settings_quality_low",
            () => (GraphicsSettings.Bloom, GraphicsSettings.DetailBias, GraphicsSettings.ShadowSize),
            (false, 0.5f, 1024)
        ),
        (Graphics, "Switch_settings_shadows", () => GraphicsSettings.ShadowDistance, 115f),
        (Graphics, "Slider_settings_draw_distance", () => GraphicsSettings.DrawDistance, 275f),
        (Graphics, "Switch_settings_fps60", () => GraphicsSettings.TargetRate, 30),
        (Graphics, "Switch_settings_vertical_sync", () => GraphicsSettings.VerticalSync, false),
        (Graphics, "Switch_settings_full_screen", () => Screen.IsFull, true),
        (Graphics, "Slider_settings_traffic", () => CityTraffic.Instance!.Density is 1 or 2, true),
        (Controls, "Slider_settings_look", () => CameraPrefs.LookSensitivity, 1.15f),
        (Controls, "Slider_settings_orbit", () => MathF.Round(DrivingCamera.orbitXSpeed), 115f),
        (Controls, "Slider_settings_follow", () => DrivingCamera.TPSRotationDamping, 0.55f),
        (Sound, "Slider_settings_master", () => SoundListener.Volume, 0.5f),
        (Sound, "Slider_settings_vehicles", () => MathF.Round(SoundBus.Vehicles.Level), -11f),
        (Sound, "Slider_settings_world", () => GameSfx.SfxVolume, 0.5f),
        (Sound, "Slider_settings_ui", () => GameSfx.UiVolume, 0.5f),
        (Sound, "Slider_settings_music_volume", () => SoundSettings.MusicVolume, 0.5f),
        (Sound, "Switch_settings_music", () => SoundSettings.EffectiveMusicVolume, 0f),
        (Sound, "Switch_settings_radio", () => VehicleRadio.Disabled, false),
        (General, "Switch_settings_reminders", () => NotificationManager.RemindersEnabled, false),
    ];

    [Fact]
    public void Every_setting_takes_effect_at_once_and_outlives_a_power_failure()
    {
        using var stage = Stage.NewGame();
        Open(stage);
        foreach (var (tab, control, effect, expected) in Rows)
        {
            Assert.NotEqual((control, expected), (control, effect()));
            stage.Press(tab);
            stage.Tap(control);
            Assert.Equal((control, expected), (control, effect()));
        }
        Assert.False(Panel.musicSlider.IsUsable);
        stage.Press(Graphics);
        Interface.Selected = Panel.resolutionSlider;
        stage.Press(Key.GamepadRight);
        Assert.Equal("55%", Panel.resolutionValueText.Text);
        stage.Press(Key.Escape);

        stage.Kill();
        stage.Run(0.5);
        Assert.All(Rows, static row => Assert.Equal((row.Control, row.Expected), (row.Control, row.Effect())));
        Assert.Equal(0.685f, GraphicsSettings.RenderScale, 0.001f);

        Open(stage);
        stage.Tap("Reset");
        Assert.Equal((GraphicsQuality.Medium, 60, true), (GameSettings.Quality, GraphicsSettings.TargetRate, GameSettings.IsQualityManual));
        Assert.Equal((1f, 3, "250 m"), (SoundListener.Volume, CityTraffic.Instance!.Density, Panel.drawDistanceValueText.Text));
        Assert.True(VehicleRadio.Disabled);
    }

    [Fact]
    public void Reset_gives_every_row_its_first_value_but_for_language_and_full_screen()
    {
        using var stage = Stage.NewGame(traffic: true);
        GameSettings.ChoosePreset(GraphicsQuality.Medium);
        Open(stage);
        var first = Values();
        LocalizationManager.Instance!.SetLanguage("de");
        foreach (var choice in Choices())
            choice.Click();
        foreach (var slider in All<Slider>())
            slider.Value = slider.Value == slider.Max ? slider.Min : slider.Max;
        foreach (var toggle in All<Switch>())
            toggle.IsOn = !toggle.IsOn;

        stage.Tap("Reset");
        Assert.Equal(["Switch_settings_full_screen: True"], Values().Except(first));
        Assert.Equal("de", LocalizationManager.Instance.CurrentLanguage);

        static IEnumerable<T> All<T>()
            where T : Component => Panel.Node.GetAllInChildren<T>(evenInactive: true);

        static IEnumerable<Button> Choices() =>
            All<Button>().Where(static button => button.Node.Name.StartsWith("Choice_", StringComparison.Ordinal));

        static string[] Values() =>
            [
                .. Choices().Select(static choice => $"{choice.Node.Name}: {choice.BaseColor == Panel.qualitySelectedColor}"),
                .. All<Slider>().Select(static slider => $"{slider.Node.Name}: {slider.Value}"),
                .. All<Switch>().Select(static toggle => $"{toggle.Node.Name}: {toggle.IsOn}"),
            ];
    }

    /// <summary>A game without a window passes for one on a graphics card.</summary>
    [Fact]
    public void A_card_keeps_its_own_number_of_points_beside_what_the_player_chose()
    {
        using var stage = Stage.NewGame();
        Open(stage);
        stage.Tap("Choice_settings_quality_medium");
        Panel.resolutionSlider.Value = 70;
        Assert.Equal(1, GraphicsSettings.RenderScale);
        stage.Press(Key.Escape);
        stage.Run(8, frame: 0.05);

        stage.Restart();
        Assert.Equal(0.79f, GraphicsSettings.RenderScale, 0.001f);
        Open(stage);
        Assert.Equal((Panel.qualitySelectedColor, "70%"), (Panel.qualityMediumButton.BaseColor, Panel.resolutionValueText.Text));
        Panel.resolutionSlider.Value = 60;
        Assert.Equal(0.72f, GraphicsSettings.RenderScale, 0.001f);
    }

    [Fact]
    public void Looking_at_the_settings_changes_none()
    {
        using var stage = Stage.NewGame();
        Prefs.Delete("settings.qualityManual");
        GameSettings.Load();
        SoundSettings.MasterVolume = 0.125f;
        Open(stage);
        Assert.Equal("12%", Panel.masterValueText.Text);
        Panel.sections.tabs[2].Click();
        stage.Press(Key.GamepadEast);
        Assert.False(Panel.IsOpen);
        Panel.Open();
        stage.Run(0.3);
        stage.Press(Key.GamepadSouth);
        Assert.Equal(2, Panel.sections.Selected);
        Panel.Close();
        Assert.Equal((0.125f, false), (Prefs.GetFloat("audio_master_volume"), GameSettings.IsQualityManual));
    }

    [Fact]
    public void Escape_closes_what_is_open_first_and_the_way_to_the_menu_saves_and_ends_the_night()
    {
        using var stage = Stage.NewGame();
        stage.Press(Key.Tab);
        stage.Run(0.3);
        stage.Press(Key.Escape);
        stage.Run(0.5);
        Assert.False(Panel.IsOpen);

        stage.Press(Key.GamepadStart);
        stage.Run(0.3);
        stage.Tap(Loc.Get("settings_title"));
        stage.Run(0.5);
        PlayerWallet.Instance!.AddMoney(7);
        var money = PlayerWallet.Instance.Money;
        Assert.NotEqual(12.75f, Daylight.Hour);
        Panel.exitToMenuButton.Click();
        stage.RunFrames(1);
        Assert.Equal(("Loading", 12.75f, float.PositiveInfinity), (Scenes.Active.Name, Daylight.Hour, GraphicsSettings.DrawDistance));
        stage.RunUntil(static () => Scenes.Active.Name == "Menu");
        stage.Kill();
        Assert.Equal(money, PlayerWallet.Instance!.Money);
    }

    [Fact]
    public void Arrows_list_and_dropdown_agree_on_the_language()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("en");
        var dropdown = Content.Elements.Dropdown().With(static (LanguageDropdownUI _) => { });
        Open(stage);
        dropdown.At(Anchor.TopLeft).Node.SetParent(Panel.panelRoot, keepPlace: false);
        stage.Press(General);
        stage.Tap("PreviousLanguage");
        Assert.Equal(("ar", 13), (LocalizationManager.Instance.CurrentLanguage, dropdown.Value));

        stage.Tap("LanguageList");
        stage.Run(0.3);
        stage.Tap("Deutsch");
        Assert.Equal([5], Panel.languagePanel.buttons.Index().Where(static b => !b.Item.button.IsUsable).Select(static b => b.Index));
        stage.Press(Key.Escape);
        Assert.True(stage.Sees("Einstellungen"));

        stage.Tap("Dropdown");
        stage.Tap("Polski");
        Assert.Equal(("Polski", "flag_pl"), (Panel.languageLabel.Text, dropdown.CaptionPicture!.Sprite!.Name));
        Assert.Distinct(dropdown.Options.Select(static option => option.Picture!));
    }

    [Fact]
    public void Touch_steering_is_one_choice_in_both_windows_and_tilts_only_with_a_sensor()
    {
        using var stage = Stage.NewGame();
        Open(stage);
        stage.Press(Controls);
        Assert.False(stage.Sees("Choice_drive_touch_wheel"));
        stage.Touch("Slider_settings_look");
        Assert.Equal((true, false), (stage.Sees("Choice_drive_touch_wheel"), stage.Sees("Choice_drive_touch_tilt")));
        stage.Touch("Choice_drive_touch_wheel");
        stage.Touch("Open_settings_driving");
        var list = Scenes.Find<Veltra_UI_SetMobileController>()!.dropdown!;
        Assert.Equal((3, Loc.Get("drive_touch_wheel")), (list.Options.Count, list.Caption!.Text));
        list.Value = 2;
        Scenes.Find<Veltra_UI_SetQuality>()!.dropdown!.Value = 1;

        stage.Kill();
        Assert.Equal(MobileController.Joystick, Veltra_RuntimeSettings.VeltraSettingsInstance!.mobileController);
        Assert.Equal(250, GraphicsSettings.DrawDistance);
        Input.FeedAcceleration(-Vector3.UnitY);
        Open(stage);
        stage.Press(Controls);
        stage.Touch("Slider_settings_look");
        Assert.False(stage.Sees("Slider_settings_tilt"));
        stage.Touch("Choice_drive_touch_tilt");
        Assert.True(stage.Sees("Slider_settings_tilt"));
        Assert.Equal(MobileController.Gyro, Veltra_RuntimeSettings.VeltraSettingsInstance!.mobileController);
    }

    [Fact]
    public void Only_the_menu_offers_to_delete_the_progress_and_it_asks_first()
    {
        using var stage = Stage.NewGame();
        Open(stage);
        stage.Press(General);
        Assert.False(stage.Sees("DeleteSave"));
        stage.Tap("ExitToMenu");
        stage.RunUntil(static () => Scenes.Find<CharacterSelectBootstrap>() is { SlotsReady: true });
        stage.Run(1);
        Assert.True(Scenes.Find<ChangelogBannerUI>()!.IsOpen);
        stage.Press(Key.Escape);
        stage.Run(0.5);
        Open(stage);
        stage.Press(General);
        Assert.False(stage.Sees("ExitToMenu"));
        stage.Tap("DeleteSave");
        stage.Run(0.3);
        Assert.False(Panel.IsOpen);
        Assert.True(Scenes.Find<ConfirmDeleteDialogUI>(evenInactive: true)!.IsOpen);
    }

    private static void Open(Stage stage)
    {
        stage.Press(Key.Escape);
        stage.Run(0.3);
        Assert.True(Panel.IsOpen);
    }
}
