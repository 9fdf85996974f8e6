using System.Globalization;
using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>One letter a day from one user to another: each needs that day's marker, which can be written only once.</summary>
internal static class MailRules
{
    public static Task<bool> MayWriteLetter(Change letter) => Task.FromResult(letter.Deletes ? letter.IsInOwnPlace : MaySend(letter));

    public static async Task<bool> MayMarkAsSent(Change marker) =>
        marker is { Creates: true, IsInOwnPlace: true, Path.Steps: [_, _, var recipient, var day] }
        && day == Today(marker.Update)
        && await marker.Update.Sql.ReadUser(recipient) is not null;

    /// <summary>Who writes, and from which flat, is not left to the letter.</summary>
    public static async Task AmendLetter(Change letter)
    {
        await letter.Sign("n");
        if (letter.After is JsonObject fields && fields.Remove("a") && await FlatRules.AddressOf(letter.Update) is { } address)
            fields["a"] = address;
    }

    private static bool MaySend(Change letter)
    {
        var (update, inbox) = (letter.Update, letter.Path.Parent);
        var marker = RecordPath.Of("mailSent", update.User, inbox.Key, Today(update));
        return letter.IsPushed
            && letter.NamesWriterIn("f")
            && update.ChangeOf(marker) is { Creates: true }
            && update.Changes.Count(change => change.Path.Parent == inbox) == 1;
    }

    private static string Today(Update update) => update.Now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
}
