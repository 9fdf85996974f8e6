namespace Quarnby.Engine;

public static class TextCuts
{
    /// <summary>At most so long, and never half of a character that takes two places: that is no text that can be sent.</summary>
    public static string Cut(this string text, int length) =>
        text.Length <= length ? text
        : length > 0 && char.IsHighSurrogate(text[length - 1]) ? text[..(length - 1)]
        : text[..length];
}
