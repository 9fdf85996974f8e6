using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>
/// The records that all players of a server share; the server's <c>RuleTable</c> says which there are, and who may do what. A request
/// ends done, denied or failed, and is never repeated: wait for it with <see cref="Wait.For(Task)"/>, or go on in
/// <see cref="Answers.Then{T}"/>.
/// </summary>
public static class Database
{
    private static readonly JsonSerializerOptions Unescaped = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly SortedDictionary<int, DatabaseListener> Listeners = [];
    private static int s_lastListener;
    private static string s_lastKey = "";

    /// <summary>For a field: the server writes its own time there, in unix milliseconds.</summary>
    public static JsonNode ServerTime => Wire.ServerTime.Placeholder;

    /// <summary>A record, something inside one, or a list as an object of its children.</summary>
    public static Task<StoredValue> Read(string path) => Answers.Ask(new ReadValue(path), read => StoredValue.At(path, read.Json));

    /// <summary>Writes all of these whole records, or none. Null deletes.</summary>
    public static Task<Done> Update(params IEnumerable<(string Path, JsonNode? Value)> records) =>
        Answers.AskIfItFits(
            new UpdateRecords(records.ToDictionary(static record => record.Path, static record => record.Value?.ToJsonString(Unescaped)))
        );

    public static Task<Done> Set(string path, JsonNode? value) => Update((path, value));

    public static Task<Done> Delete(string path) => Set(path, null);

    /// <summary>A key for a new child, dated by the server's clock. It sorts after those that this game made just before.</summary>
    public static string NewKey()
    {
        var now = ServerLink.UnixMilliseconds;
        // The same millisecond, or the clock was set back a little by a pong.
        var followsClosely = PushKey.TimeOf(s_lastKey) - now is >= 0 and < 1000;
        return s_lastKey = followsClosely ? PushKey.After(s_lastKey) : PushKey.Make(now, SecureRandom.Bytes(PushKey.ChanceDigits));
    }

    /// <summary>Tells the value as soon as the player is signed in, and after each change, until the answer is disposed of.</summary>
    public static IDisposable Listen(string path, Action<StoredValue> changed, Action<Refusal>? refused = null) =>
        Begin(new ValueListener(++s_lastListener, path, changed, refused));

    /// <summary>
    /// Tells each of a list's last children once, the oldest first, then those that are added, and the keys of those that are deleted
    /// or no longer among the last.
    /// </summary>
    public static IDisposable ListenToLast(
        string path,
        int count,
        Action<StoredValue> added,
        Action<string>? removed = null,
        Action<Refusal>? refused = null
    ) => Begin(new ChildrenListener(++s_lastListener, path, Math.Max(1, count), added, removed, refused));

    /// <summary>The server knows no listener of an earlier link or an earlier user.</summary>
    internal static void RenewListeners()
    {
        foreach (var listener in Listeners.Values)
            listener.Announce();
    }

    internal static void End(DatabaseListener listener)
    {
        if (Listeners.Remove(listener.Id))
            ServerLink.Tell(new StopListening(listener.Id));
    }

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        Listeners.Clear();
        s_lastKey = "";
        ServerLink.On<ValueChanged>(static news => (Listeners.GetValueOrDefault(news.Listener) as ValueListener)?.Take(news));
        ServerLink.On<ChildrenChanged>(static news => (Listeners.GetValueOrDefault(news.Listener) as ChildrenListener)?.Take(news));
    }

    private static DatabaseListener Begin(DatabaseListener listener)
    {
        Listeners.Add(listener.Id, listener);
        if (Account.IsOnline)
            listener.Announce();
        return listener;
    }
}
