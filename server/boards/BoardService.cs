using System.Data.Common;

namespace Quarnby.Server;

/// <summary>Each installation's best score on each board. The scores are the games' word.</summary>
internal sealed class BoardService(Storage storage, Installations installations, ServerClock clock) : IService
{
    public void AddRoutes(Routes routes)
    {
        routes.Do<SetPlayerName>(SetName);
        routes.Do<AddScore>(Add);
        routes.Answer<GetScores, ScorePage>(GetPage);
        routes.Answer<GetOwnScore, ScoreEntry>(GetOwn);
    }

    private async Task SetName(Connection from, SetPlayerName request)
    {
        await installations.Enrol(from);
        await storage.Run(sql => sql.Execute($"update installations set player_name = {request.Name} where id = {from.InstallationId}"));
    }

    private async Task Add(Connection from, AddScore request)
    {
        var (board, period) = Board.Of(request.Board, clock.UtcNow);
        await installations.Enrol(from);
        await storage.Run(sql =>
            sql.Execute(
                $"""
                insert into scores (board, period, player, score, at, meta)
                values ({board}, {period}, {from.InstallationId}, {request.Score}, {clock.UnixMilliseconds}, {request.Metadata})
                on conflict (board, period, player) do update set score = excluded.score, at = excluded.at, meta = excluded.meta
                where excluded.score > scores.score
                """
            )
        );
    }

    private Task<ScorePage> GetPage(Connection from, GetScores request)
    {
        var (board, period) = Board.Of(request.Board, clock.UtcNow);
        return storage.Run(async sql =>
        {
            var rank = request.Offset;
            var entries = await sql.Rows(
                $"""
                select player, player_name, score, meta from scores join installations on id = player
                where board = {board} and period = {period}
                order by score desc, at, player
                limit {request.Limit} offset {request.Offset}
                """,
                row => ToEntry(row, rank++)
            );
            return new ScorePage(await sql.Count($"select count(*) from scores where board = {board} and period = {period}"), [.. entries]);
        });
    }

    private async Task<ScoreEntry> GetOwn(Connection from, GetOwnScore request)
    {
        var (board, period) = Board.Of(request.Board, clock.UtcNow);
        var own = await storage.Run(sql =>
            sql.Row(
                $"""
                select player, player_name, score, meta, (
                    select count(*) from scores as other
                    where other.board = own.board and other.period = own.period and other.score >= own.score
                    and (other.score > own.score or (other.at, other.player) < (own.at, own.player)))
                from scores as own join installations on id = player
                where board = {board} and period = {period} and player = {from.InstallationId}
                """,
                static row => ToEntry(row, (int)row.GetInt64(4))
            )
        );
        return own ?? throw RefusedException.Failed("The player has no score on this board.");
    }

    private static ScoreEntry ToEntry(DbDataReader row, int rank) =>
        new(row.GetString(0), row.GetString(1), rank, row.GetDouble(2), row.GetString(3));
}
