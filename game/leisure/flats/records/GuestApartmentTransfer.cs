using System.Text.Json;
using static Quarnby.ApartmentService;

namespace Quarnby;

/// <summary>
/// Takes a guest's flat along when he signs in to an account that was there before. The guest leaves a key on the server, which the
/// account then shows; the job lies in the preferences, for that server, until it is done.
/// </summary>
public static partial class GuestApartmentTransfer
{
    public const string RecordKey = "guest_apt_transfer";
    public const int DecisionNone = 0;
    public const int DecisionLocal = 1;
    public const int DecisionAccount = 2;

    private const int TokenBytes = 32;

    public sealed class Record
    {
        public string fromUid = "";
        public string token = "";
        public string bid = "";
        public int unit;
        public string doorCode = "";
        public int decision; // whose progress is kept
        public string accountDoorCode = "";
        public int accountDecorVersion;

        public bool IsValid => fromUid.Length > 0 && token.Length > 0 && bid.Length > 0 && unit > 0;
    }

    private static readonly ServerPreference Job = new(RecordKey);
    private static SharedAttempt s_attempt = new(nameof(GuestApartmentTransfer));

    public static bool HasRecord => Load() is not null;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => s_attempt = new(nameof(GuestApartmentTransfer));

    public static bool IsPendingFor(string uid) => uid.Length > 0 && Load() is { } record && record.fromUid != uid;

    /// <summary>While he is still the guest. False: he must stay it for now, or the flat would be left behind.</summary>
    public static void Prepare(string? guestDoorCode, Action<bool> onDone) =>
        ReadIndex(
            (ok, bid, unit) =>
            {
                if (ok && unit > 0 && bid.Length > 0)
                {
                    LeaveKey(bid, unit, guestDoorCode ?? "", onDone);
                    return;
                }
                if (ok)
                    Clear();
                onDone(ok);
            }
        );

    public static void Cancel(string reason)
    {
        if (Load()?.fromUid == MyUid)
            Clear();
    }

    public static void SetDecision(bool localWins, SaveData? accountSave)
    {
        if (Load() is not { } record)
            return;
        record.decision = localWins ? DecisionLocal : DecisionAccount;
        var home = accountSave?.apartment.HomeHere(MyUid);
        record.accountDoorCode = home?.doorCode ?? "";
        record.accountDecorVersion = home?.decorVersion ?? 0;
        Store(record);
    }

    /// <param name="onDone">Gets true when nothing is left to do for the user who is signed in.</param>
    public static void TryProcess(Action<bool>? onDone = null)
    {
        if (Load() is not { } record)
            onDone?.Invoke(true);
        else if (!CanPurchase || record.fromUid == MyUid)
            onDone?.Invoke(CanPurchase);
        else if (record.decision == DecisionNone)
            AwaitDecision(onDone);
        else if (s_attempt.Join(onDone) is { } generation)
            new Attempt(record, MyUid, generation).ReadGuestUnit();
    }

    // The linker asks again at every start. A job that it has forgotten would lock the house for good.
    private static void AwaitDecision(Action<bool>? onDone)
    {
        if (!GuestAccountLinker.IsResolvePending)
            Clear();
        onDone?.Invoke(!HasRecord);
    }

    private static void LeaveKey(string bid, int unit, string doorCode, Action<bool> onDone)
    {
        var record = new Record
        {
            fromUid = MyUid,
            token = NewToken(),
            bid = bid,
            unit = unit,
            doorCode = doorCode,
        };
        Store(record);
        WriteTransferKey(
            record.token,
            code =>
            {
                if (code == ResultCode.Denied)
                    Log.Error(
                        "[GuestApartmentTransfer] Правила apartmentTransfer не опубликованы — квартира гостя НЕ перенесётся на аккаунт."
                            + " Обновите сервер с правилами базы."
                    );
                if (code != ResultCode.Ok)
                    Clear();
                onDone(code is ResultCode.Ok or ResultCode.Denied);
            }
        );
    }

    private static string NewToken() => Convert.ToHexStringLower(SecureRandom.Bytes(TokenBytes));

    private static Record? Load()
    {
        if (Job.Text is not { Length: > 0 } json)
            return null;
        try
        {
            if (RecordJson.Read<Record>(json) is { IsValid: true } record)
                return record;
        }
        catch (JsonException failure)
        {
            Log.Warning($"[GuestApartmentTransfer] Запись переноса не читается: {failure.Message}");
        }
        Clear();
        return null;
    }

    private static void Store(Record record) => Job.Keep(RecordJson.Write(record));

    private static void Clear() => Job.Clear();
}
