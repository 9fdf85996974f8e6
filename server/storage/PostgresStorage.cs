using System.Data;
using System.Data.Common;
using System.Diagnostics;
using Npgsql;

namespace Quarnby.Server;

/// <summary>Transactions run side by side. Of two that could not have run in turn, PostgreSQL ends one, which is then run again.</summary>
internal sealed class PostgresStorage : Storage
{
    // The usual hundred are all that a PostgreSQL has for every server together.
    private const string Defaults = "Maximum Pool Size=20";
    private const int LongestPauseMilliseconds = 50;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(4);

    private readonly NpgsqlDataSource _source;

    public PostgresStorage(string connectionString)
    {
        _source = NpgsqlDataSource.Create($"{Defaults};{connectionString}");
        // "If not exists" is not enough when two servers start at the same moment.
        using var setUp = _source.CreateCommand($"select pg_advisory_xact_lock(1); {Schema(sortedText: "text collate \"C\"")}");
        setUp.ExecuteNonQuery();
    }

    public override async Task<T> Run<T>(Func<Sql, Task<T>> work)
    {
        await using var connection = await _source.OpenConnectionAsync();
        return await work(new(connection));
    }

    public override async Task<T> Transact<T>(Func<Sql, Task<T>> work)
    {
        var began = Stopwatch.GetTimestamp();
        for (var attempt = 1; ; attempt++)
            try
            {
                return await TransactOnce(work);
            }
            catch (DbException failure) when (failure.IsTransient && Stopwatch.GetElapsedTime(began) < Patience)
            {
                // By chance, or the same rivals would meet again.
                await Task.Delay(Random.Shared.Next(Math.Min(attempt * attempt, LongestPauseMilliseconds)));
            }
    }

    public override ValueTask DisposeAsync() => _source.DisposeAsync();

    private async Task<T> TransactOnce<T>(Func<Sql, Task<T>> work)
    {
        await using var connection = await _source.OpenConnectionAsync();
        await using var transaction = await connection.BeginTransactionAsync(IsolationLevel.Serializable);
        var result = await work(new(connection, transaction));
        await transaction.CommitAsync();
        return result;
    }
}
