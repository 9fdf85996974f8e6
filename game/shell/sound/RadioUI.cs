namespace Quarnby;

/// <summary>The radio on the screen of whoever drives: what it plays, and its three buttons.</summary>
public sealed class RadioUI : Component
{
    public Node? radioRoot;
    public Label? trackNameText;
    public Button? toggleButton,
        nextButton,
        prevButton;
    public Sprite? iconOn,
        iconOff;
    public Image? toggleIconImage;

    private readonly Subscriptions _whileBound = new();
    private VehicleRadio? _currentRadio;

    protected override void Created()
    {
        // It may be shown before it is first active.
        radioRoot?.IsActive = _currentRadio is not null;
        LocalizedText.Attach(radioRoot?.FindDeep("txt")?.Get<Label>(), "hud_radio");
        Listen(toggleButton?.Clicked, Toggle);
        Listen(nextButton?.Clicked, Next);
        Listen(prevButton?.Clicked, Previous);
    }

    protected override void Destroyed() => _whileBound.LeaveAll();

    public void Show(VehicleRadio? radio)
    {
        if (VehicleRadio.Disabled || radio.Live is not { HasTracks: true } bound)
            return;
        _whileBound.LeaveAll();
        _currentRadio = bound;
        _whileBound.Listen(bound.OnTrackChanged, ShowTrack);
        _whileBound.Listen(bound.OnRadioToggled, ShowState);
        ShowTrack(bound.CurrentTrack);
        ShowState(bound.IsOn);
        radioRoot.Live?.IsActive = true;
    }

    public void Hide()
    {
        _whileBound.LeaveAll();
        _currentRadio = null;
        radioRoot.Live?.IsActive = false;
    }

    private void Toggle() => _currentRadio.Live?.Toggle();

    private void Next() => _currentRadio.Live?.NextTrack();

    private void Previous() => _currentRadio.Live?.PrevTrack();

    private void ShowTrack(RadioTrack track) => trackNameText.Live?.Text = track.displayName;

    private void ShowState(bool isOn)
    {
        if ((isOn ? iconOn : iconOff) is { } sprite)
            toggleIconImage.Live?.Sprite = sprite;
    }
}
