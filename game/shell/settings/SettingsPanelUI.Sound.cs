namespace Quarnby;

public sealed partial class SettingsPanelUI
{
    private const int DefaultMicVolume = 50;

    public Slider masterSlider = null!;
    public Label masterValueText = null!;
    public Slider vehiclesSlider = null!;
    public Label vehiclesValueText = null!;
    public Switch musicToggle = null!;
    public Slider musicSlider = null!;
    public Label musicValueText = null!;
    public Switch radioToggle = null!;
    public Slider uiSlider = null!;
    public Label uiValueText = null!;
    public Slider worldSlider = null!;
    public Label worldValueText = null!;
    public Node voiceRowRoot = null!;
    public Switch voiceToggle = null!;
    public Node voiceMicRowRoot = null!;
    public Slider voiceMicSlider = null!;
    public Label voiceMicValueText = null!;

    private void BindSound()
    {
        BindVolume(masterSlider, masterValueText, static () => SoundSettings.MasterVolume, static v => SoundSettings.MasterVolume = v);
        BindVolume(
            vehiclesSlider,
            vehiclesValueText,
            static () => SoundSettings.VehiclesVolume,
            static v => SoundSettings.VehiclesVolume = v
        );
        BindVolume(musicSlider, musicValueText, static () => SoundSettings.MusicVolume, static v => SoundSettings.MusicVolume = v);
        BindVolume(uiSlider, uiValueText, static () => SoundSettings.UiVolume, static v => SoundSettings.UiVolume = v);
        BindVolume(worldSlider, worldValueText, static () => SoundSettings.WorldVolume, static v => SoundSettings.WorldVolume = v);
        Bind(musicToggle, static () => SoundSettings.MusicEnabled, static on => SoundSettings.MusicEnabled = on, SoundSettings.Apply);
        Bind(radioToggle, static () => VehicleRadio.EnabledSetting, static on => VehicleRadio.EnabledSetting = on);
        Bind(voiceToggle, static () => VoiceChatManager.VoiceEnabledSetting, static on => VoiceChatManager.VoiceEnabledSetting = on);
        Bind(
            voiceMicSlider,
            voiceMicValueText,
            (0, 100),
            Percents.Of,
            static () => VoiceChatManager.MicVolumePercent,
            static percent => VoiceChatManager.MicVolumePercent = percent
        );
        _fill.Add(ShowSoundRows);
    }

    private void BindVolume(Slider slider, Label text, Func<float> get, Action<float> set) =>
        BindShare(slider, text, (0, 1), get, set, SoundSettings.Apply);

    private void ShowSoundRows()
    {
        voiceRowRoot.IsActive = voiceMicRowRoot.IsActive = VoiceChatManager.Instance is not null;
        SetUsable(musicSlider, musicToggle.IsOn);
        SetUsable(voiceMicSlider, voiceToggle.IsOn);
    }

    private static void SetUsable(Slider slider, bool isUsable)
    {
        slider.IsInteractable = isUsable;
        slider.Node.GetOrAdd<AlphaGroup>().Alpha = isUsable ? 1 : Theme.TextOff.A;
    }
}
