using Quarnby.Wire;

namespace Quarnby;

/// <summary>Short letters between the residents of the house. It listens to the player's inbox in every scene, while he is signed in.</summary>
public sealed partial class MailboxManager : Manager<MailboxManager>, ISparedByHardReset
{
    public const int MaxTextLength = 200,
        MaxNameLength = 40,
        MaxAddressLength = 16,
        HistoryLimit = 50;
    public const string MailNode = "mail",
        SentNode = "mailSent";

    private const float PollIntervalSeconds = 1;

    /// <summary>The sender makes the key. One from the future would become the read mark, and no later letter would be unread.</summary>
    private const long MostMillisecondsAhead = 5 * 60 * 1000;

    /// <summary>Also for those that lay in the inbox at the sign-in.</summary>
    public Signal<Letter> OnLetterAdded { get; } = new();
    public Signal<string> OnLetterRemoved { get; } = new();
    public Signal OnHistoryCleared { get; } = new();
    public Signal<int> OnUnreadChanged { get; } = new();
    public Signal<bool> OnAvailabilityChanged { get; } = new();
    public Signal OnFilterChanged { get; } = new();

    private readonly List<Letter> _letters = [];
    private IDisposable? _inbox;
    private string _subscribedUid = "";
    private RefreshTimer _poll;
    private int _reportedUnread = -1;
    private bool _reportedAvailable;

    /// <summary>Oldest first, with those of blocked senders.</summary>
    public IReadOnlyList<Letter> Letters => _letters;
    public bool IsCompiledIn => true;
    public bool IsAvailable => ApartmentService.IsAvailable;
    public string MyUid => ApartmentService.MyUid;

    public int UnreadCount
    {
        get
        {
            var count = 0;
            foreach (var letter in _letters)
                if (IsUnread(letter) && !IsBlocked(letter.f))
                    count++;
            return count;
        }
    }

    private static ApartmentSaveData? SaveSection => SaveManager.Instance?.CurrentData?.apartment;

    [AtStart(StartStage.AfterFirstScene)]
    public static void Ensure()
    {
        if (Instance is null)
            new Node(nameof(MailboxManager), Scenes.Active).Add<MailboxManager>();
    }

    protected override void Created() => Node.KeepAcrossScenes();

    protected override void Frame()
    {
        if (_poll.IsDue(PollIntervalSeconds))
            Poll();
    }

    protected override void Destroyed() => Unsubscribe();

    public bool IsBlocked(string? uid) => ChatManager.Instance?.IsBlocked(uid) ?? false;

    public bool IsUnread(Letter? letter) => letter is not null && string.CompareOrdinal(letter.key, SaveSection?.lastReadMailKey ?? "") > 0;

    /// <summary>The mark goes to the disk with the next save.</summary>
    public void MarkAllRead()
    {
        if (SaveSection is not { } save || _letters is not [.., var newest] || !IsUnread(newest))
            return;
        save.lastReadMailKey = newest.key;
        CheckUnread();
    }

    public void Delete(Letter? letter)
    {
        if (letter is not { key.Length: > 0 })
            return;
        if (IsAvailable)
            Database
                .Delete($"{MailNode}/{MyUid}/{letter.key}")
                .IfRefused(static refusal => Log.Warning($"[Mailbox] Удаление кинуло исключение: {refusal.Reason}"));
        RemoveLocal(letter.key);
    }

    /// <summary>True when it is on its way.</summary>
    /// <param name="lost">Called later if the server did not take it.</param>
    public bool Report(Letter? letter, Action? lost = null)
    {
        if (letter is null || !IsAvailable || ChatManager.Instance is not { } chat)
            return false;
        var report = new ChatManager.ReportData
        {
            src = "mail",
            u = letter.f,
            n = letter.n,
            t = letter.t,
            key = letter.key,
        };
        chat.FileReport(report, lost);
        return true;
    }

    /// <summary>The list is the chat's. His letters stay where they are, and are no longer shown or counted.</summary>
    public void Block(string? uid)
    {
        if (string.IsNullOrEmpty(uid) || uid == MyUid)
            return;
        if (ChatManager.Instance is { } chat)
            chat.BlockUser(uid);
        else
            Log.Warning("[Mailbox] ChatManager нет — блок-лист недоступен.");
        OnFilterChanged.Raise();
        CheckUnread();
    }

    private static bool IsFromTheFuture(string key) => PushKey.TimeOf(key) > ServerLink.UnixMilliseconds + MostMillisecondsAhead;

    private static void RepairMarks()
    {
        if (!ServerLink.IsUp || SaveSection is not { } save)
            return;
        if (IsFromTheFuture(save.lastReadMailKey))
            save.lastReadMailKey = "";
        if (IsFromTheFuture(save.mailNewsWatermark))
            save.mailNewsWatermark = "";
    }

    private void Poll()
    {
        var isAvailable = IsAvailable;
        if (isAvailable && MyUid != _subscribedUid)
            Resubscribe(MyUid);
        else if (!isAvailable && _inbox is not null)
        {
            Unsubscribe();
            ClearCache();
        }
        if (isAvailable != _reportedAvailable)
            OnAvailabilityChanged.Raise(_reportedAvailable = isAvailable);
        CheckUnread();
    }

    private void Resubscribe(string uid)
    {
        Unsubscribe();
        ClearCache();
        _subscribedUid = uid;
        _inbox = Database.ListenToLast(
            $"{MailNode}/{uid}",
            HistoryLimit,
            OnChildAdded,
            RemoveLocal,
            static refusal => Log.Warning($"[Mailbox] Ошибка чтения ящика: {refusal.Reason}")
        );
    }

    private void Unsubscribe()
    {
        _inbox?.Dispose();
        (_inbox, _subscribedUid) = (null, "");
    }

    private void ClearCache()
    {
        if (_letters.Count == 0)
            return;
        _letters.Clear();
        OnHistoryCleared.Raise();
        CheckUnread();
    }

    private void CheckUnread()
    {
        if (UnreadCount is var count && count != _reportedUnread)
            OnUnreadChanged.Raise(_reportedUnread = count);
    }

    private void OnChildAdded(StoredValue stored)
    {
        if (PushKey.TimeOf(stored.Key) is null || IsFromTheFuture(stored.Key) || _letters.Exists(known => known.key == stored.Key))
            return;
        var letter = Letter.From(stored);
        if (!RecordKey.IsValid(letter.f))
            return;
        RepairMarks();
        _letters.Insert(_letters.FindLastIndex(known => string.CompareOrdinal(known.key, letter.key) < 0) + 1, letter);
        _letters.RemoveRange(0, Math.Max(0, _letters.Count - HistoryLimit));
        OnLetterAdded.Raise(letter);
        CheckUnread();
    }

    private void RemoveLocal(string key)
    {
        if (_letters.RemoveAll(letter => letter.key == key) == 0)
            return;
        OnLetterRemoved.Raise(key);
        CheckUnread();
    }
}
