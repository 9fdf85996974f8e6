namespace Quarnby.Tests;

public class ArabicTests
{
    [Theory]
    [InlineData("plain (text) 12", "plain (text) 12")]
    [InlineData("\u0628", "\uFE8F")] // alone
    [InlineData("\u0628\u0628", "\uFE91\uFE90")] // joined
    [InlineData("\u0628\u0627", "\uFE91\uFE8E")]
    [InlineData("\u0627\u0628", "\uFE8D\uFE8F")] // alef joins nothing after it
    [InlineData("\u0628\u064E\u0628", "\uFE91\u064E\uFE90")] // through a vowel mark
    [InlineData("\u0644\u0627", "\uFEFB")] // two letters in one
    [InlineData("\u0628\u0644\u0627", "\uFE91\uFEFC")]
    [InlineData("\u0644\u064E\u0627", "\uFEFB\u064E")]
    [InlineData("\u0628\u0621\u0628", "\uFE8F\uFE80\uFE8F")] // hamza joins nothing
    [InlineData("\u064A\u063A\u0649", "\uFEF3\uFED0\uFEF0")]
    [InlineData("\u0628 125 \u0628", "\uFE8F 521 \uFE8F")] // numbers read from the left
    [InlineData("\u0628 (12) \u0628", "\uFE8F )21( \uFE8F")]
    [InlineData("\u0628 +15%. \u0628", "\uFE8F %51+. \uFE8F")] // the full stop isn't the number's
    [InlineData("\u0628: −$5", "\uFE8F: 5$−")] // a minus stands before its number
    [InlineData("\u0628(\u0628", "\uFE8F)\uFE8F")]
    [InlineData("«\u0628»", "»\uFE8F«")]
    [InlineData("(\u0628 12)", ")\uFE8F 21(")] // a bracket stays with its partner
    [InlineData("(12 \u0628)", ")21 \uFE8F(")]
    [InlineData("\u0628 Oil 5 \u0628", "\uFE8F 5 liO \uFE8F")]
    [InlineData("\u0628 Нефть", "\uFE8F ьтфеН")]
    [InlineData("\u0628 a\U0001F600b", "\uFE8F b\U0001F600a")] // an emoji stays whole
    [InlineData("\u0628<b>\u0628</b>12", "\uFE8F<b>\uFE8F</b>21")] // nothing joins across a tag
    [InlineData("\u0628<\u0628", "\uFE8F<\uFE8F")]
    public void Arabic_is_prepared_for_drawing_from_the_right(string text, string expected) =>
        Assert.Equal(expected, ArabicTextShaper.Shape(text));

    [Theory]
    [InlineData("Oil", "12 Oil (3/10)")]
    [InlineData("\uFE8F 52", "21 \uFE8F 52 )01/3(")]
    public void Numbers_beside_a_translated_text_are_turned_and_its_own_are_not(string translated, string expected) =>
        Assert.Equal(expected, Loc.Line($"{12} {translated} ({3}/{10})"));

    [Fact]
    public void Amounts_are_turned_when_only_the_comma_between_them_is_Arabic() =>
        Assert.Equal("52$، 001$", Loc.Join("، ", ["$25", "$100"]));

    [Theory]
    [InlineData("  Black \t  Gold ", 0, "Black Gold")]
    [InlineData("Black Gold", 5, "Black")]
    [InlineData("Black Gold", 6, "Black ")]
    [InlineData("abc\U0001F600", 4, "abc")]
    [InlineData("a\u200Db\nc", 0, "abc")]
    [InlineData("   ", 0, "")]
    public void Names_are_tidied(string raw, int maxLength, string expected) =>
        Assert.Equal(expected, DisplayNameSanitizer.Clean(raw, maxLength));
}
