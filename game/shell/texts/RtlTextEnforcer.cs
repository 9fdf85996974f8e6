namespace Quarnby;

/// <summary>Lets every label that shows Arabic run from the right, and turns it back when it shows something else.</summary>
public static class RtlTextEnforcer
{
    [AtStart(StartStage.BeforeFirstScene)]
    private static void Init() => Label.TextChanged.Join(OnTextChanged);

    private static void OnTextChanged(Label label)
    {
        var isRightToLeft = ReadsFromRight(label.Text);
        if (ArabicTextShaper.HasArabicLetters(label.Text))
            label.Preprocessor ??= ArabicPreprocessor.Instance;
        if (isRightToLeft == label.IsRightToLeft)
            return;
        label.IsRightToLeft = isRightToLeft;
        label.Align = label.Align switch
        {
            TextAlign.Left => TextAlign.Right,
            TextAlign.Right => TextAlign.Left,
            var other => other,
        };
        label.Rebuild();
    }

    /// <summary>In other languages only what begins in Arabic does: one Arabic name must not turn a whole Russian line round.</summary>
    internal static bool ReadsFromRight(string text)
    {
        if (!ArabicTextShaper.HasAnyArabic(text))
            return false;
        if (LocalizationManager.Instance?.CurrentIsRtl ?? false)
            return true;
        return ArabicTextShaper.IsAnyArabicChar(text.FirstOrDefault(char.IsLetter));
    }
}
