namespace Quarnby;

/// <summary>Chooses between drive, neutral, reverse and park.</summary>
[Unplaced("The driving screen has no lever for drive, neutral, reverse and park.")]
public sealed class Veltra_UI_DashboardSlider : Veltra_UIComponent
{
    public Slider? slider;

    private int _shownValue;

    protected override void Created()
    {
        slider ??= Get<Slider>();
        _shownValue = Maths.Round(slider?.Value ?? 0);
    }

    protected override void Frame()
    {
        if (slider.Live is not { } chosen || Maths.Round(chosen.Value) is var value && value == _shownValue)
            return;
        _shownValue = value;
        if (Enum.IsDefined((SemiAutomaticDNRPGear)value))
            Veltra_InputManager.Instance.AutomaticGear((SemiAutomaticDNRPGear)value);
    }
}
