using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;

namespace Quarnby.Server;

/// <summary>
/// Looks after the SQLite file while a server runs on it: backs it up after the start and then hourly, and whenever players are quiet,
/// brings what is new from the journal into the file, so that a copy of that is whole.
/// </summary>
internal sealed class SqliteUpkeep(SqliteStorage storage, SqliteBackups backups, ServerClock clock, ILogger<SqliteUpkeep> log)
    : BackgroundService
{
    private static readonly TimeSpan Period = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan BackupPeriod = TimeSpan.FromHours(1);

    private readonly SemaphoreSlim _turn = new(1);
    private DateTime? _backedUpAt;
    private string? _lastState,
        _stateInFile,
        _stateInBackup;

    /// <summary>One look at what is due, as happens by itself every few seconds.</summary>
    public async Task Tend(CancellationToken stop)
    {
        using var turn = await _turn.Enter();
        try
        {
            var state = await storage.ReadState();
            var isQuiet = state == _lastState;
            _lastState = state;
            if (isQuiet && state != _stateInFile)
            {
                await storage.EmptyJournal();
                _stateInFile = state;
            }
            if (state != _stateInBackup && IsBackupDue)
            {
                _backedUpAt = clock.UtcNow;
                backups.Make(stop);
                _stateInBackup = state;
            }
        }
        catch (SqliteException failure) when (SqliteStorage.IsDamage(failure))
        {
            log.LogError(
                "The records are damaged. Start the server again, and it goes on with the last sound copy. {Failure}",
                failure.Message
            );
        }
        catch (Exception failure) when (!stop.IsCancellationRequested)
        {
            log.LogWarning("The records can't be backed up: {Failure}", failure.Message);
        }
        catch (SqliteException)
        {
            // The server ends, and has broken the backup off.
        }
    }

    /// <summary>The clock may have been set back.</summary>
    private bool IsBackupDue => _backedUpAt is not { } last || (clock.UtcNow - last).Duration() >= BackupPeriod;

    protected override async Task ExecuteAsync(CancellationToken stopping)
    {
        using var timer = new PeriodicTimer(Period);
        while (await timer.WaitForNextTickAsync(stopping))
            await Tend(stopping);
    }
}
