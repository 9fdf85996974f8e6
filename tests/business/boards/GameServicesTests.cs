/*
 * Checks how a player's name is cleaned for the boards, and that a name chosen while the server
 * was away still reaches them.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GameServicesTests
{
    /// <summary>
    /// Spaces and tabs become underscores and other signs go, so " &amp; " leaves two underscores.
    /// A name with nothing left becomes "Quarnby". The cut to 40 characters comes after the
    /// cleaning: the leading "!" doesn't count.
    /// </summary>
    [Theory]
    [InlineData("Нефть & Газ", "Нефть__Газ")]
    [InlineData("!!!", "Quarnby")]
    [InlineData("a-b\tc", "a_bc")]
    [InlineData("!12345678901234567890123456789012345678901", "1234567890123456789012345678901234567890")]
    public void A_name_is_cleaned_for_the_boards(string name, string expected) =>
        Assert.Equal(expected, GameServicesManager.SanitizePlayerName(name));

    [Fact]
    public void The_company_that_was_founded_while_the_server_was_away_names_the_player_later()
    {
        using var stage = Stage.NewGame(online: true);
        // Stopped before the restart, so that the game comes up without a player id and the
        // company is founded in that state.
        stage.Meeting.Server.Stop();
        stage.Restart();
        Assert.Null(GameServicesManager.Instance!.PlayerId);
        CompanyManager.Instance!.RegisterCompanyPaid("Ada Oil", 0);

        stage.Meeting.Server.Start();
        stage.RunUntil(static () => GameServicesManager.Instance.IsReady);
        Boards.AddScore("networth", 5);
        var own = Boards.GetOwnScore("networth");
        stage.RunUntil(() => own.IsCompleted);

        Assert.Equal((GameServicesManager.Instance.PlayerId, "Ada_Oil"), (Entry().PlayerId, Entry().PlayerName));

        Wire.ScoreEntry Entry() => own.Result;
    }
}
