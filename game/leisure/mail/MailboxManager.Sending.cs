using Quarnby.Wire;

namespace Quarnby;

// One letter at a time. The save counts the day's letters; a marker on the server does so for every device.
public sealed partial class MailboxManager
{
    public enum SendResult
    {
        Sent = 0,
        Unavailable = 1,
        EmptyText = 2,
        SelfRecipient = 3,
        DailyLimit = 4,
        RecipientLimit = 5,
        InProgress = 6,
        Denied = 7,
        Failed = 8,
    }

    private sealed record Outgoing(string ToUid, string Marker, Letter Letter, Action<SendResult>? OnDone);

    private Outgoing? _sending;

    public bool IsSending => _sending is not null;
    public int RemainingToday => Math.Max(0, GameBalanceConfig.Instance.mailMaxPerDay - (TodaysCounters?.mailSentToday ?? 0));

    private static ApartmentSaveData? TodaysCounters => SaveSection is { } save && save.mailSentDateUtc == GameClock.TodayUtc ? save : null;

    /// <summary>True: it is on its way, and <paramref name="onDone"/> hears once how it ends. False: see <paramref name="error"/>.</summary>
    public bool TrySend(string? toUid, string? text, out SendResult error, Action<SendResult>? onDone = null)
    {
        var refusal = WhyNotSend(toUid, text);
        error = refusal ?? SendResult.Sent;
        if (refusal is not null)
            return false;
        var dayKey = GameClock.TodayUtc.Replace("-", "");
        var outgoing = _sending = new(toUid!, $"{SentNode}/{MyUid}/{toUid}/{dayKey}", Compose(text!), onDone);
        Run(GiveUpLater(outgoing));
        ReadSentMarker(outgoing);
        return true;
    }

    private SendResult? WhyNotSend(string? toUid, string? text) =>
        !IsAvailable ? SendResult.Unavailable
        : IsSending ? SendResult.InProgress
        : string.IsNullOrEmpty(toUid) || toUid == MyUid ? SendResult.SelfRecipient
        : !RecordKey.IsValid(toUid) ? SendResult.Failed
        : string.IsNullOrWhiteSpace(text) ? SendResult.EmptyText
        : TodaysCounters is not { } today ? null
        : IsReached(GameBalanceConfig.Instance.mailMaxPerDay, today.mailSentToday) ? SendResult.DailyLimit
        : IsReached(GameBalanceConfig.Instance.mailMaxPerRecipientPerDay, today.mailSentToToday.Count(toUid.Equals))
            ? SendResult.RecipientLimit
        : null;

    private static bool IsReached(int limit, int count) => limit > 0 && count >= limit;

    private Letter Compose(string text) =>
        new()
        {
            f = MyUid,
            n = ChatManager.ResolveNickname().Cut(MaxNameLength),
            a = ApartmentManager.Instance is { HasApartment: true } flat ? $"{flat.BuildingId}-{flat.Unit}".Cut(MaxAddressLength) : "",
            t = ChatProfanityFilter.Censor(text.Trim().Cut(MaxTextLength)),
            ts = GameClock.UtcNowUnix * 1000,
        };

    private IEnumerator<Wait> GiveUpLater(Outgoing outgoing)
    {
        yield return Wait.RealSeconds(ApartmentManager.RequestTimeoutSeconds);
        Finish(outgoing, SendResult.Failed);
    }

    // A marker that can't be read holds nothing up: the server refuses a second letter anyway.
    private void ReadSentMarker(Outgoing outgoing) =>
        Database
            .Read(outgoing.Marker)
            .Then(
                marker =>
                {
                    if (marker.Exists)
                        Finish(outgoing, SendResult.RecipientLimit);
                    else
                        WriteLetter(outgoing);
                },
                _ => WriteLetter(outgoing)
            );

    private void WriteLetter(Outgoing outgoing)
    {
        if (!IsCurrent(outgoing))
            return;
        Database
            .Update(($"{MailNode}/{outgoing.ToUid}/{Database.NewKey()}", outgoing.Letter.ToJson()), (outgoing.Marker, true))
            .Then(
                () => Delivered(outgoing),
                refusal =>
                {
                    var isDenied = refusal.Code == Refusal.Denied;
                    Log.Warning($"[Mailbox] Письмо не отправлено ({(isDenied ? "отказ правил" : "сеть")}): {refusal.Reason}");
                    Finish(outgoing, isDenied ? SendResult.Denied : SendResult.Failed);
                }
            );
    }

    /// <summary>It counts also when the answer comes after the wait was given up.</summary>
    private void Delivered(Outgoing outgoing)
    {
        if (IsDestroyed)
            return;
        RegisterSent(outgoing.ToUid);
        AnalyticsManager.Instance?.LogCustomEvent("mail_send", AnalyticsParam.Of("len", outgoing.Letter.t.Length));
        Finish(outgoing, SendResult.Sent);
    }

    private static void RegisterSent(string toUid)
    {
        if (SaveSection is not { } save)
            return;
        if (TodaysCounters is null)
            (save.mailSentDateUtc, save.mailSentToday, save.mailSentToToday) = (GameClock.TodayUtc, 0, []);
        save.mailSentToday++;
        save.mailSentToToday.Add(toUid);
        SaveManager.Instance?.QuickSave();
    }

    private bool IsCurrent(Outgoing outgoing) => !IsDestroyed && ReferenceEquals(outgoing, _sending);

    private void Finish(Outgoing outgoing, SendResult result)
    {
        if (!IsCurrent(outgoing))
            return;
        _sending = null;
        outgoing.OnDone.Raise(result);
    }
}
