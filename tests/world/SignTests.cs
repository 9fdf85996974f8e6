using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public class SignTests
{
    [Fact]
    public void Every_sign_has_words_that_fit_in_every_language()
    {
        using var stage = Stage.NewGame();
        var signs = Signwriter.All.Where(static s => !s.IsLiteral).DistinctBy(static s => (s.Key, s.Width, s.Height));
        var written = signs.Select(static sign => (sign.Key, Label: sign.Write(Scenes.Active.Add("Board")))).ToArray();
        foreach (var (language, _) in LocalizationManager.SupportedLanguages)
        {
            LocalizationManager.Instance!.SetLanguage(language);
            stage.RunFrames(2);
            Assert.All(written, sign => Assert.False(sign.Label.Text == sign.Key || sign.Label.IsCut, $"{sign.Key} in {language}"));
        }
    }

    [Theory]
    [InlineData("sign_to_town", "↑")]
    [InlineData("sign_to_port", "→")]
    public void Where_the_Oil_Road_meets_the_coast_road_the_arrows_point_the_way(string goal, string arrow)
    {
        var board = Signwriter.All.Where(static s => Vector3.Distance(s.At, Land.On(936, 406)) < 12).ToArray();
        var line = board.Single(s => s.Key == goal);
        Assert.Equal(arrow, board.Single(s => s.IsLiteral && s.At.Y == line.At.Y).Key);
    }
}
