using System.Data.Common;
using System.Globalization;

namespace Quarnby.Server;

/// <summary>
/// Runs statements on one connection. They are interpolated strings, and each value in them travels as a parameter, never as text:
/// <c>sql.Execute($"delete from users where id = {id}")</c>.
/// </summary>
internal sealed class Sql(DbConnection connection, DbTransaction? transaction = null)
{
    /// <summary>Gives the number of rows that were changed.</summary>
    public async Task<int> Execute(FormattableString statement)
    {
        await using var command = Command(statement);
        return await command.ExecuteNonQueryAsync();
    }

    public async Task<List<T>> Rows<T>(FormattableString query, Func<DbDataReader, T> read)
    {
        await using var command = Command(query);
        await using var reader = await command.ExecuteReaderAsync();
        List<T> rows = [];
        while (await reader.ReadAsync())
            rows.Add(read(reader));
        return rows;
    }

    public async Task<T?> Row<T>(FormattableString query, Func<DbDataReader, T> read)
        where T : class => (await Rows(query, read)).SingleOrDefault();

    /// <summary>The one text that the query finds, or null.</summary>
    public Task<string?> Text(FormattableString query) => Row(query, static row => row.GetString(0));

    public async Task<int> Count(FormattableString query) => (await Rows(query, static row => (int)row.GetInt64(0))).Single();

    private DbCommand Command(FormattableString statement)
    {
        var command = connection.CreateCommand();
        var names = new object[statement.ArgumentCount];
        for (var i = 0; i < names.Length; i++)
        {
            var parameter = command.CreateParameter();
            names[i] = parameter.ParameterName = $"@p{i}";
            parameter.Value = statement.GetArgument(i) ?? DBNull.Value;
            command.Parameters.Add(parameter);
        }
        command.CommandText = string.Format(CultureInfo.InvariantCulture, statement.Format, names);
        command.Transaction = transaction;
        return command;
    }
}
