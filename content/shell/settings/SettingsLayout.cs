/*
 * Builds the settings window and fills the fields of the SettingsPanelUI that belongs to it.
 * InWorld and InMenu both go through Panel, and a flag decides what is offered only in a running
 * world and what only in the menu. Panel makes the component first, because the methods for the
 * pages write their controls into its fields while they lay out the rows. Then it joins tabs,
 * pages and side buttons into one body and puts the window around that.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The window of the settings: tabs at the left, and for each a page of rows.</summary>
internal static partial class SettingsLayout
{
    /// <summary>
    /// Gap also enters the width of a choice button, so three choices still fit their row when it
    /// changes.
    /// </summary>
    private const float TabWidth = 300,
        Gap = 8;

    [JoinsGame]
    public static void AddApplier(Scene scene) => scene.Add("GameSettings").Add<GameSettingsApplier>();

    /// <summary>
    /// The panel is looked up when the function runs, not when the entry is made, so the strip does
    /// not depend on a panel being there first. Without one, nothing happens.
    /// </summary>
    [JoinsStrip(StripPlace.Settings)]
    public static StripEntry InStrip() => new("settings", "settings_title", static () => SettingsPanelUI.Instance?.Open());

    /// <summary>
    /// In a world the window offers the way to the menu, the driving options and the free camera,
    /// but only a note in place of the choice of server.
    /// </summary>
    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle InWorld() => Panel(isInWorld: true).Node.Rect;

    /// <summary>For the menu's canvas. It brings the player's quality and frame rate into that scene, too.</summary>
    public static SettingsPanelUI InMenu() => Panel(isInWorld: false).With(static (Fps _) => { });

    private static SettingsPanelUI Panel(bool isInWorld)
    {
        // This must come before the sections, whose methods write into the component.
        var ui = new Node("SettingsPanel").Add<SettingsPanelUI>();
        ui.qualitySelectedColor = Theme.Accent;
        ui.qualityNormalColor = Theme.Neutral;
        ui.qualityNormalTextColor = Theme.Text2;
        (string Icon, string Key, Column Page)[] sections =
        [
            ("sound", "settings_section_sound", Sound(ui)),
            ("display", "settings_section_graphics", Graphics(ui)),
            ("games", "settings_section_controls", Controls(ui, isInWorld)),
            ("globe", "settings_section_general", General(ui, isInWorld)),
        ];
        // Pages and tabs are both drawn from the one array of sections, so a tab and its page have
        // the same index. A new section needs only a new entry there.
        Column[] pages = [.. sections.Select(static s => s.Page.Named("Section_" + s.Key))];
        ui.sections = Tabs(Column(Gap, [.. sections.Select(static s => Tab(s.Icon, s.Key).Width(TabWidth))]), pages);
        ui.resetButton = SideButton("settings_reset", "undo").Named("Reset");
        ui.exitToMenuButton = SideButton("settings_exit_to_menu", "exit")
            .Named("ExitToMenu")
            .Holding(PadCap(Key.GamepadSelect).At(Anchor.TopRight, -6, -10));
        // In the menu the button is switched off, not left out, so its field is set in both cases.
        ui.exitToMenuButton.Node.IsActive = isInWorld;
        ui.languagePanel = LanguageLayout.Panel();
        // The space between takes up the height that is left and pushes the two buttons to the
        // bottom.
        var side = Column(Gap, ui.sections, Space(), ui.resetButton, ui.exitToMenuButton).Width(TabWidth);
        // Of one height, also behind a page of few rows.
        var page = Column(0, pages).Padded(16).On(Theme.Card, Theme.Corners.Card).Grow();
        // ExpandsHeight stretches both parts to the height of the row. Of the width of 1632, the
        // padding leaves 1584, the side and the gap leave 1260, and the page's own padding leaves
        // a row 1228 at most.
        var body = Row(24, side, page).Padded(24).But(static row => row.ExpandsHeight = true);
        // General has set serverPanel by now, but only for the menu. In a world it is null here,
        // and Holding takes null among its parts.
        ui.Around(Window("settings", "settings_title", body, width: 1632, height: 888)).Holding(ui.languagePanel, ui.serverPanel);
        return ui;
    }

    private static Button SideButton(string key, string icon) =>
        Pressable(
            Row(12, Icon(icon, 32), Words(key, 22, weight: FontWeight.SemiBold).Grow()).Padded(new(16, 0)).Height(72),
            ButtonStyle.Neutral
        );

    /// <summary>
    /// Each out argument writes a control straight into its field of the panel, so a row that is
    /// taken away leaves its fields unset. Only the steps are chosen here: 5 unless stated, 25 for
    /// the draw distance and 1 for the traffic. No slider gets its range here.
    /// </summary>
    private static Column Graphics(SettingsPanelUI ui) =>
        Column(
            Gap,
            Line(
                "star",
                "settings_quality",
                Choices(
                    Choice("settings_quality_low", out ui.qualityLowButton),
                    Choice("settings_quality_medium", out ui.qualityMediumButton),
                    Choice("settings_quality_high", out ui.qualityHighButton)
                )
            ),
            SliderLine("grid", "settings_resolution", out ui.resolutionSlider, out ui.resolutionValueText),
            SliderLine("eye", "settings_draw_distance", out ui.drawDistanceSlider, out ui.drawDistanceValueText, step: 25),
            SwitchLine("sun", "settings_shadows", out ui.shadowsToggle),
            SwitchLine("speed", "settings_fps60", out ui.fps60Toggle),
            SwitchLine("refresh", "settings_vertical_sync", out ui.verticalSyncToggle),
            SwitchLine("full_screen", "settings_full_screen", out ui.fullScreenToggle),
            SliderLine("car", "settings_traffic", out ui.trafficSlider, out ui.trafficValueText, step: 1),
            SwitchLine("chart", "settings_show_fps", out ui.showFpsToggle)
        );

    private static Column Controls(SettingsPanelUI ui, bool isInWorld)
    {
        var steerings = Choices(
            Choice("drive_touch_arrows", out ui.steerArrowsButton),
            Choice("drive_touch_tilt", out ui.steerTiltButton),
            Choice("drive_touch_wheel", out ui.steerWheelButton)
        );
        // This row and the next are held in variables because the panel also needs their nodes:
        // with the root it can reach the whole row, words and icon included, and not just the
        // control.
        var steering = Line("hand", "drive_touch", steerings);
        var tilt = SliderLine("phone", "settings_tilt", out ui.tiltSensitivitySlider, out ui.tiltSensitivityValueText);
        (ui.steeringRowRoot, ui.tiltSensitivityRowRoot) = (steering.Node, tilt.Node);
        // In the menu the last part is null and adds no row. In a world the driving options are
        // searched for at the click, and if there are none, the settings just close.
        return Column(
            Gap,
            SliderLine("walk", "settings_look", out ui.lookSlider, out ui.lookValueText),
            SliderLine("camera_switch", "settings_orbit", out ui.orbitSlider, out ui.orbitValueText),
            SliderLine("video", "settings_follow", out ui.followSlider, out ui.followValueText),
            steering,
            tilt,
            isInWorld ? WayOut(ui, "wheel", "settings_driving", static () => Scenes.Find<DrivingOptions>()?.Open()) : null
        );
    }

    private static Column Sound(SettingsPanelUI ui)
    {
        // Voice and microphone are made ahead of the column for the same reason as the steering
        // rows: their nodes go into the panel's root fields.
        var voice = SwitchLine("talk", "settings_voice", out ui.voiceToggle);
        var microphone = SliderLine("microphone", "settings_voice_mic", out ui.voiceMicSlider, out ui.voiceMicValueText);
        (ui.voiceRowRoot, ui.voiceMicRowRoot) = (voice.Node, microphone.Node);
        return Column(
            Gap,
            SliderLine("sound", "settings_master", out ui.masterSlider, out ui.masterValueText),
            SliderLine("truck", "settings_vehicles", out ui.vehiclesSlider, out ui.vehiclesValueText),
            SliderLine("rig", "settings_world", out ui.worldSlider, out ui.worldValueText),
            SliderLine("bell", "settings_ui", out ui.uiSlider, out ui.uiValueText),
            SwitchLine("music", "settings_music", out ui.musicToggle),
            SliderLine("music", "settings_music_volume", out ui.musicSlider, out ui.musicValueText),
            SwitchLine("radio", "settings_radio", out ui.radioToggle),
            voice,
            microphone
        );
    }

    private static Column General(SettingsPanelUI ui, bool isInWorld)
    {
        // The dot has to exist before the button that holds it.
        ui.cloudStatusDot = AttentionDot();
        ui.cloudButton = WideButton("settings_open").Named("CloudSave").Holding(ui.cloudStatusDot);
        ui.deleteSaveButton = WideButton("settings_delete", ButtonStyle.Danger).Named("DeleteSave");
        // The row starts hidden. Its node goes into cloudRowRoot, so that the panel can show it.
        var cloud = Line("save", "settings_cloud", ui.cloudButton).Hidden();
        var delete = Line("delete", "settings_delete_progress", ui.deleteSaveButton);
        (ui.cloudRowRoot, ui.deleteSaveRowRoot) = (cloud.Node, delete.Node);
        return Column(
            Gap,
            Line("globe", "settings_language", Languages(ui)),
            SwitchLine("bell", "settings_reminders", out ui.remindersToggle, Words("settings_reminders_note", 16, Theme.Text2)),
            isInWorld ? WayOut(ui, "camera", "settings_free_camera", NextSpring_CameraMove.TakeOff) : null,
            Server(ui, isInWorld),
            cloud,
            delete
        );
    }

    /// <summary>
    /// In a world this method leaves serverPanel, serverLabel and serverButton unset, so code that
    /// uses them has to allow for null there. The status under the title is shown in both cases.
    /// </summary>
    private static Row Server(SettingsPanelUI ui, bool isInWorld)
    {
        Component right = Words("server_in_menu_only", 20, Theme.Text2);
        if (!isInWorld)
        {
            ui.serverPanel = ServerLayout.Choice();
            ui.serverLabel = Text("", 22, weight: FontWeight.SemiBold).But(static label => label.GroupsDigits = false);
            // One button serves as both the panel's field and the control of the row.
            right = ui.serverButton = Button(ButtonStyle.Neutral, ControlHeight, ui.serverLabel).Named("Server").Width(ControlWidth);
        }
        return ListRow("server", Column(0, Words("server_title", 22), ServerLayout.Status(16, Theme.Text2)), right);
    }

    /// <summary>
    /// The arrows keep their own width and the button between them grows, so the three together
    /// fill the common width of a control.
    /// </summary>
    private static Row Languages(SettingsPanelUI ui)
    {
        ui.prevLanguageButton = IconButton("left").Named("PreviousLanguage");
        ui.nextLanguageButton = IconButton("right").Named("NextLanguage");
        (ui.languageFlag, ui.languageLabel) = (LanguageLayout.Flag(24), Text("", 22, weight: FontWeight.SemiBold));
        // Flag and label are fields of the panel and must be set before this line, which puts them
        // into the button.
        ui.languageListButton = Button(ButtonStyle.Neutral, ControlHeight, ui.languageFlag, ui.languageLabel).Named("LanguageList");
        return Row(Gap, ui.prevLanguageButton, ui.languageListButton.Grow(), ui.nextLanguageButton).Width(ControlWidth);
    }
}
