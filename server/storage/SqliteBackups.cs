using System.Globalization;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Quarnby.Server;

/// <summary>The copies of the database, in a folder beside it: one is made whole before it counts, and stands in for a damaged file.</summary>
internal sealed class SqliteBackups(string file, ILogger<SqliteBackups> log)
{
    private const int MostCopies = 5;
    private const string Ending = ".sqlite";

    private readonly string _folder = Path.Combine(Path.GetDirectoryName(file)!, "backups");

    private enum Health
    {
        Sound,
        Damaged,

        /// <summary>As after a power failure, or copied without its journal: SQLite would take it for a new one.</summary>
        Empty,
    }

    /// <summary>The newest first. They go by number, for the clock may have been wrong.</summary>
    private string[] Copies =>
        Directory.Exists(_folder)
            ? [.. Directory.GetFiles(_folder, $"*{Ending}").Where(static copy => NumberOf(copy) > 0).OrderByDescending(NumberOf)]
            : [];

    /// <summary>Before anybody opens the file: sets a damaged one aside and takes the last sound copy in its place.</summary>
    public void Mend()
    {
        var health = HealthOf(file);
        if (health == Health.Sound)
            return;
        var copy = Array.Find(Copies, static copy => HealthOf(copy) == Health.Sound);
        if (health == Health.Empty && copy is null)
            return;
        SetAside();
        if (copy is null)
        {
            log.LogWarning("{File} is damaged and has no sound copy: the server begins anew. The damaged one stays beside it.", file);
            return;
        }
        PutInPlace(copy);
        log.LogWarning(
            "{File} was damaged or missing: the server goes on with its copy of {Time}. A damaged one stays beside it.",
            file,
            File.GetLastWriteTime(copy).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture)
        );
    }

    /// <summary>Players go on writing meanwhile. A kill leaves half a copy, which no one takes for a whole one.</summary>
    public void Make(CancellationToken stop)
    {
        Directory.CreateDirectory(_folder);
        var fresh = Path.Combine(_folder, "unfinished");
        PrivateFile.Create(fresh).Dispose();
        using (var source = SqliteStorage.Connect(file))
        using (stop.Register(() => raw.sqlite3_interrupt(source.Handle)))
        using (var copy = new SqliteCommand("vacuum into @fresh", source))
        {
            copy.Parameters.AddWithValue("@fresh", fresh);
            copy.ExecuteNonQuery();
        }
        using (var written = File.OpenWrite(fresh))
            written.Flush(flushToDisk: true);
        var copies = Copies;
        var last = copies is [var newest, ..] ? NumberOf(newest) : 0;
        File.Move(fresh, Path.Combine(_folder, $"{last + 1:D6}{Ending}"));
        foreach (var old in copies.Skip(MostCopies - 1))
            File.Delete(old);
    }

    /// <summary>0 for what somebody else has put there.</summary>
    private static int NumberOf(string copy) =>
        int.TryParse(Path.GetFileNameWithoutExtension(copy), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    private static Health HealthOf(string path)
    {
        if (!File.Exists(path))
            return Health.Empty;
        try
        {
            using var connection = SqliteStorage.Connect(path);
            using var check = new SqliteCommand("pragma quick_check(1)", connection);
            using var tables = new SqliteCommand("select count(*) from sqlite_schema", connection);
            return check.ExecuteScalar() is not "ok" ? Health.Damaged
                : tables.ExecuteScalar() is 0L ? Health.Empty
                : Health.Sound;
        }
        catch (SqliteException failure) when (SqliteStorage.IsDamage(failure))
        {
            return Health.Damaged;
        }
    }

    /// <summary>The journal goes with its file: a copy in its place would be spoilt by it.</summary>
    private void SetAside()
    {
        var aside = $"{file}.damaged-{DateTime.UtcNow.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}";
        foreach (var part in SqliteStorage.Parts)
            if (File.Exists(file + part))
                File.Move(file + part, aside + part, overwrite: true);
    }

    private void PutInPlace(string copy)
    {
        var fresh = file + ".new";
        using (var from = File.OpenRead(copy))
        using (var to = PrivateFile.Create(fresh))
        {
            from.CopyTo(to);
            to.Flush(flushToDisk: true);
        }
        File.Move(fresh, file);
    }
}
