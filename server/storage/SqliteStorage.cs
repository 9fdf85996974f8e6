using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quarnby.Server;

/// <summary>One file and one connection, on which callers take turns: SQLite's own waiting for its lock is a hundred times slower.</summary>
internal sealed class SqliteStorage : Storage
{
    /// <summary>What SQLite adds to the file's name for that which belongs to it.</summary>
    internal static readonly string[] Parts = ["", "-wal", "-shm"];

    private readonly SemaphoreSlim _turn = new(1);
    private readonly SqliteConnection _connection;

    public SqliteStorage(string file)
    {
        if (!File.Exists(file))
            PrivateFile.Create(file).Dispose();
        foreach (var part in Parts)
            PrivateFile.Close(file + part);
        _connection = Connect(file);
        using var setUp = new SqliteCommand(
            $"pragma journal_mode = wal; begin immediate; {Schema(sortedText: "text")} commit;",
            _connection
        );
        try
        {
            setUp.ExecuteNonQuery();
        }
        catch (SqliteException failure) when (IsDamage(failure))
        {
            throw new IOException($"{file} is damaged. A server that starts on it goes on with its last sound copy.", failure);
        }
    }

    internal static SqliteConnection Connect(string file)
    {
        // A pool would keep the file open after the end.
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ConnectionString);
        connection.Open();
        return connection;
    }

    internal static bool IsDamage(SqliteException failure) => failure.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB;

    /// <summary>Another text whenever something was written, also by the operator.</summary>
    internal Task<string?> ReadState() =>
        Run(static sql => sql.Text($"select total_changes() || '/' || data_version from pragma_data_version"));

    /// <summary>Until then, a copy of the file alone lacks what is new.</summary>
    internal Task EmptyJournal() => Run(static sql => sql.Execute($"pragma wal_checkpoint(truncate)"));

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
