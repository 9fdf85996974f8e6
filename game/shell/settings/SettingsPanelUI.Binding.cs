namespace Quarnby;

// How a control is tied to a setting. Buttons get their click from the canvas; switches need it from here.
public sealed partial class SettingsPanelUI
{
    public Color qualitySelectedColor = Color.Hex("#23395B");
    public Color qualityNormalColor = Color.Hex("#E9DFC6");
    public Color qualitySelectedTextColor = Color.White;
    public Color qualityNormalTextColor = Color.Hex("#33302A");

    /// <summary>Each shows one setting as it stands, and changes none.</summary>
    private readonly List<Action> _fill = [];

    private void Fill() => _fill.ForEach(static show => show());

    private void Bind(Slider slider, Label text, (float Min, float Max) range, Func<int, string> words, Func<float> get, Action<int> set)
    {
        (slider.Max, slider.Min, slider.IsWhole) = (range.Max, range.Min, true);
        _fill.Add(() =>
        {
            slider.SetSilently(get());
            text.Text = words(Maths.Round(slider.Value));
        });
        Listen(
            slider.ValueChanged,
            value =>
            {
                text.Text = words(Maths.Round(value));
                set(Maths.Round(value));
            }
        );
    }

    /// <summary>For a setting of which 1 is shown as 100%.</summary>
    private void BindShare(
        Slider slider,
        Label text,
        (float Min, float Max) range,
        Func<float> get,
        Action<float> set,
        Action? apply = null
    ) =>
        Bind(
            slider,
            text,
            (Maths.Round(range.Min * 100), Maths.Round(range.Max * 100)),
            Percents.Of,
            () => get() * 100,
            percent =>
            {
                set(percent / 100f);
                apply?.Invoke();
            }
        );

    private void Bind(Switch toggle, Func<bool> get, Action<bool> set, Action? apply = null)
    {
        _fill.Add(() => toggle.SetSilently(get()));
        Listen(
            toggle.ValueChanged,
            isOn =>
            {
                set(isOn);
                apply?.Invoke();
                Fill();
                UISoundManager.PlayClick();
            }
        );
    }

    private void BindChoice(Button button, Func<bool> isChosen, Action choose)
    {
        var label = button.Node.GetInChildren<Label>(evenInactive: true)!;
        _fill.Add(() =>
            (button.BaseColor, label.Color) = isChosen()
                ? (qualitySelectedColor, qualitySelectedTextColor)
                : (qualityNormalColor, qualityNormalTextColor)
        );
        Listen(
            button.Clicked,
            () =>
            {
                choose();
                Fill();
            }
        );
    }
}
