using System.Text.Json.Nodes;
using Quarnby.Wire;

namespace Quarnby;

// What the chat keeps in the database. The fields have the names that they have there.
public sealed partial class ChatManager
{
    public sealed class ChatMessage
    {
        /// <summary>The author's user id, his nickname, and the text. Show <see cref="ShownName"/> and <see cref="ShownText"/>.</summary>
        public string u = "",
            n = "",
            t = "";

        /// <summary>Unix milliseconds, by the server's clock.</summary>
        public long ts;

        /// <summary>Of the message that this one answers: its key, its author's id and nickname, and how it begins.</summary>
        public string rk = "",
            ru = "",
            rn = "",
            rt = "";

        /// <summary>1 when the author shows the VIP mark.</summary>
        public int v;

        /// <summary>Where it lies in the database; set on receipt.</summary>
        public string key = "";

        public bool IsReply => rk.Length > 0 || rt.Length > 0;
        public bool IsVip => v > 0;
        public string ShownName => ShowName(n);
        public string ShownText => ChatProfanityFilter.Censor(DisplayNameSanitizer.Clean(t, LongestShownText));

        public bool IsReplyTo(string? uid) => IsReply && !string.IsNullOrEmpty(uid) && ru == uid;

        internal static ChatMessage From(StoredValue stored)
        {
            return new()
            {
                u = Text(nameof(u)),
                n = Text(nameof(n)),
                t = Text(nameof(t)),
                // Older games write what their device's clock says.
                ts = PushKey.TimeOf(stored.Key) ?? Number(nameof(ts)),
                rk = Text(nameof(rk)),
                ru = Text(nameof(ru)),
                rn = Text(nameof(rn)),
                rt = Text(nameof(rt)),
                v = Number(nameof(v)) > 0 ? 1 : 0,
                key = stored.Key,
            };

            string Text(string field) => stored[field].Value as string ?? "";
            long Number(string field) => stored[field].Value as long? ?? 0;
        }

        internal JsonObject ToJson()
        {
            var json = new JsonObject
            {
                [nameof(u)] = u,
                [nameof(n)] = n,
                [nameof(t)] = t,
                [nameof(ts)] = ts,
            };
            if (IsReply)
            {
                json[nameof(rk)] = rk;
                json[nameof(ru)] = ru;
                json[nameof(rn)] = rn;
                json[nameof(rt)] = rt;
            }
            if (IsVip)
                json[nameof(v)] = 1;
            return json;
        }
    }

    /// <summary>A complaint by one player about what another has written, for the server's operator.</summary>
    public sealed class ReportData
    {
        /// <summary>Where it was written, unless in the chat: "mail".</summary>
        public string? src;
        public string by = "",
            u = "",
            n = "",
            t = "",
            key = "";
        public long at;

        internal JsonObject ToJson()
        {
            var json = new JsonObject
            {
                [nameof(by)] = by,
                [nameof(u)] = u,
                [nameof(n)] = n,
                [nameof(t)] = t,
                [nameof(key)] = key,
                [nameof(at)] = at,
            };
            if (src is not null)
                json.Insert(0, nameof(src), src);
            return json;
        }
    }
}
