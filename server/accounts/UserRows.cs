using System.Data.Common;
using System.Globalization;
using System.Security.Cryptography;

namespace Quarnby.Server;

/// <summary>The table of users, and which of them each installation is.</summary>
internal static class UserRows
{
    private const int IdLength = 32;

    extension(Sql sql)
    {
        public Task<User?> ReadUser(string id) => sql.Row($"select id, name, password_hash from users where id = {id}", ToUser);

        public Task<User?> ReadUserNamed(string name) =>
            sql.Row($"select id, name, password_hash from users where folded_name = {Fold(name)}", ToUser);

        public Task<User?> ReadUserOf(string installation) =>
            sql.Row(
                $"select users.id, name, password_hash from installations join users on users.id = user_id where installations.id = {installation}",
                ToUser
            );

        /// <summary>When the user first came, in Unix seconds; null when that was before it was noted.</summary>
        public async Task<long?> ReadArrival(string id) =>
            await sql.ReadRecord(ArrivalOf(id)) is { } arrival ? long.Parse(arrival, CultureInfo.InvariantCulture) : null;

        public async Task<User> AddGuest(string installation, DateTimeOffset now)
        {
            var guest = new User(RandomNumberGenerator.GetHexString(IdLength, lowercase: true), name: null, passwordHash: null);
            await sql.Execute($"insert into users (id) values ({guest.Id})");
            await sql.SetUserOf(installation, guest.Id);
            await sql.WriteRecord(ArrivalOf(guest.Id), now.ToUnixTimeSeconds());
            return guest;
        }

        public Task<int> SetUserOf(string installation, string user) =>
            sql.Execute($"update installations set user_id = {user} where id = {installation}");

        /// <summary>False when he is no guest any more, or the name is no longer free.</summary>
        public async Task<bool> TryNameGuest(string id, string name, string passwordHash) =>
            await sql.Execute(
                $"""
                update users set name = {name}, folded_name = {Fold(name)}, password_hash = {passwordHash}
                where id = {id} and name is null and not exists (select 1 from users where folded_name = {Fold(name)})
                """
            ) == 1;
    }

    private static RecordPath ArrivalOf(string id) => RecordPath.Of("arrivals", id);

    private static string Fold(string name) => name.ToUpperInvariant();

    private static User ToUser(DbDataReader row) => new(row.GetString(0), row[1] as string, row[2] as string);
}
