using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>
/// The world's rankings, on which the player is <see cref="ServerLink.InstallationId"/>. A board whose name ends in "_weekly" is empty
/// again each Monday at 00:00 UTC.
/// </summary>
public static class Boards
{
    public static Task<Done> SetPlayerName(string name) => Answers.AskIfItFits(new SetPlayerName(name));

    /// <summary>The server keeps the player's best score, with the metadata that came with it.</summary>
    public static Task<Done> AddScore(string board, double score, string metadata = "") =>
        Answers.AskIfItFits(new AddScore(board, score, metadata));

    /// <summary>The best first; at most a hundred.</summary>
    public static Task<ScorePage> GetScores(string board, int limit, int offset = 0) =>
        ServerLink.Ask(new GetScores(board, Math.Max(0, offset), Math.Clamp(limit, 1, Limits.ScoresPerPage)));

    /// <summary>Fails while the player has no score there.</summary>
    public static Task<ScoreEntry> GetOwnScore(string board) => ServerLink.Ask(new GetOwnScore(board));
}
