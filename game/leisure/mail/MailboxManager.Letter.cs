using System.Globalization;
using System.Text.Json.Nodes;

namespace Quarnby;

public sealed partial class MailboxManager
{
    /// <summary>The fields have the names that they have in the database. Of them the server checks only <see cref="f"/>.</summary>
    public sealed class Letter
    {
        /// <summary>The sender's user id, his nickname, his address ("b1-37", empty without a flat), and the text.</summary>
        public string f = "",
            n = "",
            a = "",
            t = "";

        /// <summary>Unix milliseconds, by the sender's clock.</summary>
        public long ts;

        /// <summary>Where it lies in the inbox; set on receipt.</summary>
        public string key = "";

        /// <summary>The flat that the sender says he lives in; 0 for none.</summary>
        public int SenderUnit => int.TryParse(a.AsSpan(a.LastIndexOf('-') + 1), CultureInfo.InvariantCulture, out var unit) ? unit : 0;

        /// <summary>The flat that the house's list gives for him, once that is loaded: nobody signs as another neighbour.</summary>
        public int ShownUnit =>
            ApartmentManager.Instance is { UnitsLoaded: true } house
                ? house.Units.FirstOrDefault(entry => entry.IsOwnedBy(f))?.unit ?? 0
                : SenderUnit;

        internal static Letter From(StoredValue stored)
        {
            return new()
            {
                f = stored[nameof(f)].Value as string ?? "",
                n = Text(nameof(n), MaxNameLength),
                a = Text(nameof(a), MaxAddressLength),
                t = ChatProfanityFilter.Censor(Text(nameof(t), MaxTextLength)),
                ts = stored[nameof(ts)].Value as long? ?? 0,
                key = stored.Key,
            };

            string Text(string field, int length) => (stored[field].Value as string ?? "").Cut(length);
        }

        internal JsonObject ToJson()
        {
            var json = new JsonObject
            {
                [nameof(f)] = f,
                [nameof(n)] = n,
                [nameof(t)] = t,
                [nameof(ts)] = ts,
            };
            if (a.Length > 0)
                json[nameof(a)] = a;
            return json;
        }
    }
}
