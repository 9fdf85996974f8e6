using Microsoft.Data.Sqlite;

namespace Quarnby.Server;

/// <summary>One file and one connection, on which callers take turns: SQLite's own waiting for its lock is a hundred times slower.</summary>
internal sealed class SqliteStorage : Storage
{
    private readonly SemaphoreSlim _turn = new(1);
    private readonly SqliteConnection _connection;

    public SqliteStorage(string file)
    {
        // A pool would keep the file open after the end.
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ConnectionString);
        _connection.Open();
        using var setUp = new SqliteCommand(
            $"pragma journal_mode = wal; begin immediate; {Schema(sortedText: "text")} commit;",
            _connection
        );
        setUp.ExecuteNonQuery();
    }

    public override async Task<T> Run<T>(Func<Sql, Task<T>> work)
    {
        using var turn = await _turn.Enter();
        return await work(new(_connection));
    }

    public override async Task<T> Transact<T>(Func<Sql, Task<T>> work)
    {
        using var turn = await _turn.Enter();
        using var transaction = _connection.BeginTransaction();
        var result = await work(new(_connection, transaction));
        transaction.Commit();
        return result;
    }

    public override async ValueTask DisposeAsync()
    {
        using var turn = await _turn.Enter();
        _connection.Dispose();
    }
}
