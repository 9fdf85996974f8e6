using Npgsql;
using Quarnby.Staging;
using StackExchange.Redis;

namespace Quarnby.Tests;

/// <summary>Servers on the Redis and the PostgreSQL of <c>.ci/with-databases</c>. Without those, the test is skipped.</summary>
internal static class SharedDatabases
{
    // Not the first: other tests use that one at the same time, in other processes.
    private const int RedisDatabase = 1;

    public static readonly string? Redis = Environment.GetEnvironmentVariable("QUARNBY_TEST_REDIS");
    public static readonly string? Postgres = Environment.GetEnvironmentVariable("QUARNBY_TEST_POSTGRES");

    public static void SkipWithoutThem() =>
        Assert.SkipWhen(Redis is null || Postgres is null, "It needs a Redis and a PostgreSQL: run it with .ci/with-databases.");

    public static StageServer OneServer()
    {
        var postgres = NewSchema();
        return new(options => options with { Postgres = postgres });
    }

    public static StageServer[] TwoSilos()
    {
        var (postgres, redis) = (NewSchema(), $"{Redis},defaultDatabase={RedisDatabase}");
        using (var admin = ConnectionMultiplexer.Connect($"{redis},allowAdmin=true"))
            admin.GetDatabase().Execute("FLUSHDB");
        return [Silo(), Silo()];

        StageServer Silo() => new(options => options with { Postgres = postgres, Redis = redis });
    }

    private static string NewSchema()
    {
        SkipWithoutThem();
        var schema = $"test_{Guid.NewGuid():N}";
        using var source = NpgsqlDataSource.Create(Postgres!);
        using var create = source.CreateCommand($"create schema {schema}");
        create.ExecuteNonQuery();
        return $"{Postgres};Search Path={schema}";
    }
}
