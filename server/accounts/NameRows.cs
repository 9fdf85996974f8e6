using System.Globalization;
using System.Text;

namespace Quarnby.Server;

/// <summary>
/// The table of names that players go by. A name belongs to who bore it first, however it is spelled; whoever else wants it gets a
/// number behind it. A guest's is free again when he hasn't used it for a month.
/// </summary>
internal static class NameRows
{
    private const int Longest = 40;
    private const int MostOfOneUser = 8;
    private const int LastNumber = 99;
    private static readonly TimeSpan GuestsKeep = TimeSpan.FromDays(30);

    // Letters of other alphabets, and digits, that look like a Latin capital.
    private const string Alike = "АВЕКМНОРСТУХІЈЅΑΒΕΖΗΙΚΜΝΟΡΤΥΧ01L";
    private const string Latin = "ABEKMHOPCTYXIJSABEZHIKMNOPTYXOII";

    extension(Sql sql)
    {
        /// <summary>The name that the user bears from now on, as near as can be to the one he wants.</summary>
        /// <param name="user">Null for who has not signed in, and so can't keep a name.</param>
        public async Task<string> NameFor(string? user, string wanted, DateTimeOffset now)
        {
            if (string.IsNullOrWhiteSpace(wanted))
                return wanted;
            var name = wanted;
            for (var number = 2; number <= LastNumber && !await sql.TryBear(user, name, now); number++)
                name = $"{Begin(wanted)} {number}";
            return name;
        }

        /// <summary>A guest who becomes another user takes his names along.</summary>
        public Task<int> HandOnNames(string guest, string user) =>
            sql.Execute(
                $"update names set user_id = {user} where user_id = {guest} and exists (select 1 from users where id = {guest} and name is null)"
            );

        private async Task<bool> TryBear(string? user, string name, DateTimeOffset now)
        {
            var folded = Fold(name);
            var bearer = await sql.Text(
                $"""
                select user_id from names join users on id = user_id
                where folded = {folded} and (seen > {(now - GuestsKeep).ToUnixTimeSeconds()} or name is not null)
                """
            );
            if (user is null || (bearer is not null && bearer != user))
                return bearer is null;
            await sql.Execute(
                $"""
                insert into names (folded, user_id, seen) values ({folded}, {user}, {now.ToUnixTimeSeconds()})
                on conflict (folded) do update set user_id = excluded.user_id, seen = excluded.seen
                """
            );
            await sql.Execute(
                $"""
                delete from names where user_id = {user} and folded <> {folded} and folded not in
                (select folded from names where user_id = {user} and folded <> {folded} order by seen desc, folded limit {MostOfOneUser
                    - 1})
                """
            );
            return true;
        }
    }

    /// <summary>The same for all names that a reader would take for each other.</summary>
    private static string Fold(string name)
    {
        var folded = new StringBuilder();
        foreach (var rune in name.Normalize(NormalizationForm.FormKD).EnumerateRunes().Where(IsRead))
        {
            var capital = Rune.ToUpperInvariant(rune);
            var latin = capital.IsBmp ? Alike.IndexOf((char)capital.Value) : -1;
            folded.Append(latin < 0 ? capital.ToString() : Latin[latin]);
        }
        return folded.Length > 0 ? folded.ToString() : Convert.ToHexString(Encoding.UTF8.GetBytes(name));
    }

    /// <summary>Letters and digits; of their marks not the accents, but the vowels that some scripts write so.</summary>
    private static bool IsRead(Rune rune) =>
        Rune.IsLetterOrDigit(rune)
        || (Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark && rune.Value > 0x36F);

    /// <summary>So much that a number has room behind it, and no half of a character.</summary>
    private static string Begin(string name)
    {
        var length = Math.Min(name.Length, Longest - 3);
        return name[..(char.IsHighSurrogate(name[length - 1]) ? length - 1 : length)].Trim();
    }
}
