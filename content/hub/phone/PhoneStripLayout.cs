/*
 * Gathers the strip entries that GameParts knows, sorts them by place and then by text key, and
 * turns each into a button in a grid of eight columns. PhoneStripUI gets each button together with
 * its entry, so it can act on what the entry says.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The phone's strip, with the buttons that the folders bring by <see cref="JoinsStripAttribute"/>.</summary>
internal static class PhoneStripLayout
{
    private const int Columns = 8;
    private const float Gap = 8,
        ButtonHeight = 58;

    public static PhoneStripUI Strip(float width)
    {
        // Eight cells and seven gaps fill the width exactly: for 1680, (1680 + 8) / 8 - 8 = 203,
        // and 8 × 203 + 7 × 8 = 1680.
        var strip = Grid(Columns, ((width + Gap) / Columns) - Gap, ButtonHeight, Gap).Named("PhoneStrip").Add<PhoneStripUI>();
        // Ordinal comparison of the keys, not of the translated words, keeps the buttons in the
        // same order in every language.
        var entries = GameParts
            .Strip.Select(static part => (part.Place, Entry: part.Make()))
            .OrderBy(static part => part.Place)
            .ThenBy(static part => part.Entry.TextKey, StringComparer.Ordinal);
        foreach (var (place, entry) in entries)
        {
            // Entries in the Answer place get the accent style, and the strip is told of it too.
            var isAnswer = place == StripPlace.Answer;
            strip.Holding(ButtonFor(entry, isAnswer ? ButtonStyle.Accent : ButtonStyle.Neutral).Out(out var button));
            if (entry.Video is { } point)
                VideoMark.AddTo(button, point);
            strip.Add(button, entry, isAnswer);
        }
        return strip;
    }

    /// <summary>What N does, for a gamepad.</summary>
    [JoinsStrip(StripPlace.Situation)]
    public static StripEntry DismissInStrip() =>
        new("cross", "phone_dismiss_card", static () => CardKeys.Newest?.no.Click(), static () => CardKeys.Newest is not null);

    private static Button ButtonFor(StripEntry entry, ButtonStyle style)
    {
        var name = Words(entry.TextKey, 18, weight: FontWeight.SemiBold).Wrapping(2).But(static label => label.LineHeight = 1.05f);
        return Pressable(Row(10, Icon(entry.Icon, 26), name.Grow()).Padded(new(12, 0, 6, 0)), style).Named("Strip " + entry.TextKey);
    }
}
