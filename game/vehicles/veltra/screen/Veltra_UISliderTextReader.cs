using System.Globalization;

namespace Quarnby;

/// <summary>Writes the value of a slider beside it.</summary>
[Unplaced("The driving options have no slider.")]
public sealed class Veltra_UISliderTextReader : Veltra_UIComponent
{
    public Slider? slider;
    public Label? text;

    private float? _shown;

    protected override void Created()
    {
        slider ??= Node.GetInParents<Slider>();
        text ??= Node.GetInChildren<Label>(evenInactive: true);
    }

    protected override void Frame()
    {
        if (slider.Live is not { } known || text.Live is not { } label || known.Value == _shown)
            return;
        _shown = known.Value;
        label.Text = known.Value.ToString("F1", CultureInfo.CurrentCulture);
    }
}
