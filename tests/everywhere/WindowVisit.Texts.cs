using System.Text.RegularExpressions;

namespace Quarnby.Tests;

// What the player reads.
internal sealed partial class WindowVisit
{
    /// <summary>Pixels by which a label may reach over an edge.</summary>
    private const float Leeway = 2;

    [GeneratedRegex(@"\p{IsCyrillic}{3}")]
    private static partial Regex Russian();

    /// <summary>A line that runs from the right keeps its numbers turned round, and so with the sign behind them.</summary>
    [GeneratedRegex(@"[$+−×]\d")]
    private static partial Regex UnturnedNumber();

    private void ReadTexts()
    {
        var language = LocalizationManager.Instance!.CurrentLanguage;
        foreach (var label in All<Label>().Where(static l => l.Text.Length > 0 && l.Node.GetInParents<TextInput>() is null))
            if (FaultOf(label, language) is { } fault)
                Faults.Add($"in {language}, \"{label.Text.ReplaceLineEndings(" ")}\" ({PathOf(label)}) {fault}");
    }

    private static string? FaultOf(Label label, string language)
    {
        // In a line that runs from the right, Latin words are kept turned round.
        if (TextsEverywhereTests.Key().IsMatch(label.IsRightToLeft ? string.Concat(label.Text.Reverse()) : label.Text))
            return "shows a key: add its text, or look it up with Loc";
        if (TextsEverywhereTests.Placeholder().IsMatch(label.Text))
            return "has a place that nobody filled";
        if (
            language != "ru"
            && Russian().IsMatch(label.Text)
            && !LocalizationManager.SupportedLanguages.Any(l => label.Text.Contains(l.NativeName))
        )
            return "is still Russian: add its text, or set it anew when the window opens";
        if (label.IsRightToLeft && UnturnedNumber().IsMatch(label.Text))
            return "has a number that reads backward: join it to the words with Loc.Line or Loc.Join";
        if (label.IsCut)
            return "is cut off: give it room, let it wrap or shrink, or shorten the text";
        return IsClipped(label) ? "reaches over the edge of its window or list" : null;
    }

    /// <summary>Along a list, what is out of sight can be scrolled to.</summary>
    private static bool IsClipped(Label label)
    {
        var area = label.Rect.ScreenArea;
        var (mindsWidth, mindsHeight) = (true, true);
        for (var node = label.Node; node.Parent is { } parent; node = parent)
        {
            if (parent.GetInParents<ScrollView>() is { } list && list.Content?.Node == node)
                (mindsWidth, mindsHeight) = (mindsWidth && !list.IsHorizontal, mindsHeight && !list.IsVertical);
            if (parent.Get<Mask>() is { IsEnabled: true } && Leaves(parent.Rect.ScreenArea))
                return true;
        }
        return Leaves(new(0, 0, Screen.Width, Screen.Height));

        bool Leaves(Area room)
        {
            var over = Vector2.Max(room.Min - area.Min, area.Max - room.Max);
            return (mindsWidth && over.X > Leeway) || (mindsHeight && over.Y > Leeway);
        }
    }
}
