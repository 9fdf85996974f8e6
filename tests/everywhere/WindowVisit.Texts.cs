using System.Text.RegularExpressions;

namespace Quarnby.Tests;

// What the player reads.
internal sealed partial class WindowVisit
{
    /// <summary>Pixels by which a label may reach over an edge.</summary>
    private const float Leeway = 2;

    [GeneratedRegex(@"\p{IsCyrillic}{3}")]
    private static partial Regex Russian();

    /// <summary>
    /// A line that runs from the right keeps its numbers turned round. These aren't: their sign stands before them, they end in a
    /// nought, or the thousands stand before the comma.
    /// </summary>
    [GeneratedRegex(@"[$+−×]\d|(?<![\d.,:])\d\d+0(?![\d.,:])|(?<!\d)\d{1,2},\d{3}(?!\d)")]
    private static partial Regex UnturnedNumber();

    /// <summary>As only a player writes one.</summary>
    [GeneratedRegex(@"\w{40}")]
    private static partial Regex EndlessWord();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tag();

    [GeneratedRegex(@"^[A-Z[\]\\]( |$)")]
    private static partial Regex AmericanCap();

    [GeneratedRegex("W ?A ?S ?D")]
    private static partial Regex AmericanKeys();

    private void ReadTexts()
    {
        var language = LocalizationManager.Instance!.CurrentLanguage;
        var labels = All<Label>().FindAll(static l => l.Text.Length > 0 && l.Node.GetInParents<TextInput>() is null);
        foreach (var label in labels)
            if ((FaultOf(label, language) ?? CoveringOf(label, labels)) is { } fault)
                Faults.Add($"in {language}, \"{label.Text.ReplaceLineEndings(" ")}\" ({PathOf(label)}) {fault}");
    }

    private static string? CoveringOf(Label label, List<Label> all)
    {
        var ink = InkOf(label);
        var other = all.Find(other => string.CompareOrdinal(other.Text, label.Text) < 0 && Meet(other));
        return other is null ? null : $"lies upon \"{other.Text.ReplaceLineEndings(" ")}\" ({PathOf(other)})";

        bool Meet(Label other)
        {
            var (otherInk, shared) = (InkOf(other), ink.Within(InkOf(other)).Size);
            return shared.X > 2 * Leeway && shared.Y > 3 * Leeway && !Hides(label, other, otherInk) && !Hides(other, label, ink);
        }
    }

    /// <summary>
    /// A plate that covers all of the other text takes its place, unless it only names a key. What stands in a text's own margin covers
    /// nothing.
    /// </summary>
    private static bool Hides(Label label, Label other, Area otherInk)
    {
        for (var node = label.Node; node is not null && !other.Node.IsBelow(node); node = node.Parent)
            if (
                node.Parent == other.Node
                || (node.Name != "KeyCap" && node.Get<Image>() is not null && node.Rect.ScreenArea.Within(otherInk) == otherInk)
            )
                return true;
        return false;
    }

    /// <summary>What is written, without the empty room of its label.</summary>
    private static Area InkOf(Label label)
    {
        var (room, shown) = (label.Rect.Size, label.Rect.ScreenArea);
        if (label.Color.A < 0.1f || room.X <= 0 || room.Y <= 0 || label.Node.GetInParents<AlphaGroup>() is { Alpha: < 0.1f })
            return default;
        var text = Vector2.Min(label.MeasureText(room.X) * (label.ShownFontSize / label.FontSize), room);
        var spare = (shown.Max - shown.Min) * (Vector2.One - (text / room));
        var x = label.Align switch
        {
            TextAlign.Left => 0,
            TextAlign.Right => 1,
            TextAlign.Centre or TextAlign.Geometry => 0.5f,
            _ => label.IsRightToLeft ? 1 : 0,
        };
        var y = label.HeightAlign switch
        {
            TextHeightAlign.Top => 1,
            TextHeightAlign.Bottom => 0,
            _ => 0.5f,
        };
        var min = shown.Min + (spare * new Vector2(x, y));
        var max = min + ((shown.Max - shown.Min) * (text / room));
        for (var node = label.Node; node is not null; node = node.Parent)
            if (node.Get<Mask>() is { IsEnabled: true })
                (min, max) = (Vector2.Max(min, node.Rect.ScreenArea.Min), Vector2.Min(max, node.Rect.ScreenArea.Max));
        return min.X < max.X && min.Y < max.Y ? Area.Between(min, max) : default;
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
        if (label.IsRightToLeft && UnturnedNumber().IsMatch(Tag().Replace(label.Text, "")))
            return "has a number that reads backward: join it to the words with Loc.Line or Loc.Join";
        if (label.IsCut)
            return "is cut off: give it room, let it wrap or shrink, or shorten the text";
        if (label.SplitsWord && !EndlessWord().IsMatch(label.Text))
            return "breaks in the middle of a word: give it room, or shorten the word";
        if (NamesAmericanKey(label))
            return "names a key that other keyboards have elsewhere: ask KeyNames for it";
        return IsClipped(label) ? "reaches over the edge of its window or list" : null;
    }

    /// <summary>Always false while <see cref="Keyboard.Strange"/> isn't in use.</summary>
    public static bool NamesAmericanKey(Label label) =>
        Input.Device == InputDevice.KeyboardAndMouse
        && KeyNames.Of(Key.A) != "A"
        && (label.Node.Parent?.Name == "KeyCap" ? AmericanCap() : AmericanKeys()).IsMatch(label.Text);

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
