/*
 * Shows a number in a label and lets it run to a new value. SetValue either shows the value at
 * once or has Animate call Show with values in between; DisplayValue follows each step,
 * TargetValue holds the end.
 */
using System.Globalization;

namespace Quarnby;

/// <summary>Counts a number up or down to its new value.</summary>
public sealed class UICounterTick : MotionEffect
{
    public Label targetText = null!;
    public float duration = 0.6f;
    public bool useEaseOut = true;
    public int decimalPlaces;
    public bool useThousandsSeparator = true;
    public string prefix = "",
        suffix = "";

    /// <summary>A smaller change isn't counted.</summary>
    public float snapThreshold = 0.5f;

    private Shown<string> _lastApplied;

    public double DisplayValue { get; private set; }
    public double TargetValue { get; private set; }

    public void SetValue(double value, bool animate)
    {
        TargetValue = value;
        // Ends the old run first, or its next step would overwrite a value shown at once.
        Stop();
        if (!animate || !Node.IsActiveInTree || Math.Abs(value - DisplayValue) < snapThreshold)
        {
            Show(value);
            return;
        }
        // Starts from what is on display, so a change in the middle of a run goes on without a
        // jump.
        var (from, total) = (DisplayValue, Math.Max(duration, ShortestDuration));
        Animate(total, elapsed => Show(double.Lerp(from, value, Eased(elapsed / total))));
    }

    public void SnapTo(double value) => SetValue(value, animate: false);

    /// <summary>
    /// Fast at first, then slower: halfway through the time, 1 - 0.5³ = 0.875 of the way is done.
    /// </summary>
    private double Eased(float t) => useEaseOut ? 1 - Math.Pow(1 - t, 3) : t;

    private void Show(double value)
    {
        DisplayValue = value;
        // Whole numbers round halves to even, so 2.5 shows as 2. The separator applies only to
        // them, not to numbers with decimals.
        var number =
            decimalPlaces > 0
                ? value.ToString($"F{decimalPlaces}")
                : ((long)Math.Round(value, MidpointRounding.ToEven)).ToString(useThousandsSeparator ? "N0" : "D");
        var text = prefix + number + suffix;
        if (_lastApplied.Changes(text))
            targetText.Text = text;
    }
}
