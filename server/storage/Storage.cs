namespace Quarnby.Server;

/// <summary>Where all lies that outlives the server: one SQLite file, or a PostgreSQL that several servers share.</summary>
internal abstract class Storage : IAsyncDisposable
{
    private const string FileName = "records.sqlite";

    public static Storage Open(ServerOptions options) =>
        options.Postgres is { } settings ? new PostgresStorage(settings) : new SqliteStorage(FileIn(options));

    /// <summary>For a server, which also looks after an SQLite file.</summary>
    internal static void AddTo(IServiceCollection services, ServerOptions options)
    {
        if (options.Postgres is not null)
        {
            services.AddSingleton(_ => Open(options));
            return;
        }
        services.AddSingleton(all => new SqliteBackups(FileIn(options), all.GetRequiredService<ILogger<SqliteBackups>>()));
        services.AddSingleton(all =>
        {
            all.GetRequiredService<SqliteBackups>().Mend();
            return new SqliteStorage(FileIn(options));
        });
        services.AddSingleton<Storage>(static all => all.GetRequiredService<SqliteStorage>());
        services.AddSingleton<SqliteUpkeep>().AddHostedService(static all => all.GetRequiredService<SqliteUpkeep>());
    }

    private static string FileIn(ServerOptions options) => Path.Combine(options.DataFolder, FileName);

    /// <summary>Runs statements that need not stand or fall together.</summary>
    public abstract Task<T> Run<T>(Func<Sql, Task<T>> work);

    /// <summary>
    /// Runs the work as if nothing else ran meanwhile, and keeps all of it or, when it throws, none. It may be run several times, so it
    /// must change nothing but the database.
    /// </summary>
    public abstract Task<T> Transact<T>(Func<Sql, Task<T>> work);

    public abstract ValueTask DisposeAsync();

    /// <param name="sortedText">The type of a text that sorts by its bytes.</param>
    protected static string Schema(string sortedText) =>
        $"""
            create table if not exists records (
                parent {sortedText} not null,
                key {sortedText} not null,
                json text not null,
                primary key (parent, key));

            create table if not exists users (
                id text primary key,
                name text,
                folded_name text unique,
                password_hash text);

            create table if not exists installations (
                id text primary key,
                user_id text references users,
                player_name text not null default '',
                device_text text not null default '');

            create table if not exists names (
                folded text primary key,
                user_id text not null references users,
                seen bigint not null);
            create index if not exists names_by_user on names (user_id);

            create table if not exists scores (
                board text not null,
                period bigint not null,
                player {sortedText} not null,
                score double precision not null,
                at bigint not null,
                meta text not null,
                primary key (board, period, player));
            create index if not exists scores_by_rank on scores (board, period, score desc, at, player);

            -- A new server has chat and bug reports switched on.
            insert into records (parent, key, json)
            select parent, 'enabled', 'true' from (select 'chat/config' as parent union select 'bugreport/config') as switches
            where not exists (select 1 from records);
            """;
}
