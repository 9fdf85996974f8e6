/*
 * Keeps two things on the server in step with the save: the flat's door code, and a snapshot with
 * the owner's name, company and comfort. Each has its own InFlight, so one request of a kind runs
 * at a time, and MayPublish is asked before either is sent. Answers come later, so the callbacks
 * check that the same flat is still held before they change the save. BuildSnapshot also makes the
 * record that a purchase is claimed with.
 */
using System.Security.Cryptography;
using ResultCode = Quarnby.ApartmentService.ResultCode;

namespace Quarnby;

// What others see of the flat: its door code and its owner's record.
public sealed partial class ApartmentManager
{
    /// <summary>
    /// I, L, O, 0 and 1 are missing, as they are easily mistaken for one another. The 31 characters
    /// left give 31^5 = 28,629,151 codes of five.
    /// </summary>
    public const string DoorCodeAlphabet = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    public const int DoorCodeLength = 5;
    public const int MaxNickLength = 40;
    public const int MaxCompanyLength = 40;

    /// <summary>
    /// Counts the first attempt too, so a code that is refused as taken is followed by three others
    /// at most.
    /// </summary>
    private const int DoorCodeAttempts = 4;

    private readonly InFlight _doorCodeInFlight = new();
    private readonly InFlight _snapshotInFlight = new();

    public string DoorCode => _save.doorCode;

    // What is written during a sale would arrive after it, and stay.
    private bool MayPublish => LivesHere && CanPurchase && !IsSaleBegun;

    public static string GenerateDoorCode() => RandomNumberGenerator.GetString(DoorCodeAlphabet, DoorCodeLength);

    /// <summary>
    /// No registered company is told by an empty name together with logo index -1.
    /// </summary>
    public static void ResolveIdentity(out string nick, out string company, out int logoIndex)
    {
        var given = ChatManager.ResolveNickname();
        nick = DisplayNameSanitizer.Clean(given, MaxNickLength) is { Length: > 0 } clean ? clean : given;
        (company, logoIndex) = CompanyManager.Instance is { IsRegistered: true, Data: var data }
            ? (DisplayNameSanitizer.Clean(data.companyName, MaxCompanyLength), data.logoIndex)
            : ("", -1);
    }

    public void EnsureDoorCode()
    {
        if (DoorCode.Length == 0)
            RegenerateDoorCode();
    }

    /// <summary>False when it can't begin. The old code opens the door until the new one is stored.</summary>
    public bool RegenerateDoorCode()
    {
        if (!MayPublish || _doorCodeInFlight.IsOn)
            return false;
        WriteNewDoorCode(attempt: 1);
        return true;
    }

    public ApartmentUnitJson BuildSnapshot(long sinceUnix, bool paidWithIap)
    {
        ResolveIdentity(out var nick, out var company, out var logoIndex);
        return new()
        {
            o = ApartmentService.MyUid,
            n = nick,
            co = company,
            lg = logoIndex,
            ts = SinceOrNow(sinceUnix),
            seen = GameClock.UtcNowUnix,
            p = paidWithIap ? 1 : 0,
            cf = Comfort,
            g = IsGuestOwner ? 1 : 0,
        };
    }

    /// <summary>Changes with whatever the neighbours are shown.</summary>
    public string SnapshotHash()
    {
        ResolveIdentity(out var nick, out var company, out var logoIndex);
        // The text itself is compared, for example "Ann|Shop|3|120|g" for a guest. The time of the
        // snapshot is left out, since it differs at each call and would make every check publish.
        return FormattableString.Invariant($"{nick}|{company}|{logoIndex}|{Comfort}{(IsGuestOwner ? "|g" : "")}");
    }

    /// <summary>When it has changed, and once a day to show that the owner is still there.</summary>
    public void PublishSnapshotIfNeeded(bool force)
    {
        if (!MayPublish || _snapshotInFlight.IsOn || IsPurchasePending)
            return;
        // Taken together with the record, before it is sent. If the name changes while the answer
        // is awaited, the hash stored is that of the old name, and the next check publishes again.
        var (hash, today) = (SnapshotHash(), GameClock.TodayUtc);
        if (!force && hash == _save.lastSnapshotHash && today == _save.lastSeenDateUtc)
            return;
        var (bid, unit, record) = (BuildingId, Unit, BuildSnapshot(SinceUnix, PaidWithIap));
        _snapshotInFlight.Begin();
        ApartmentService.WriteSnapshot(
            bid,
            unit,
            record,
            code =>
            {
                _snapshotInFlight.End();
                // After a failure the stored hash and day stay as they were, so the next unforced
                // call still sees something to publish.
                if (IsDestroyed || code != ResultCode.Ok || !Holds(bid, unit))
                    return;
                (_save.lastSnapshotHash, _save.lastSeenDateUtc) = (hash, today);
                Remember(bid, unit, record);
            }
        );
    }

    private void WriteNewDoorCode(int attempt)
    {
        var (code, bid, unit) = (GenerateDoorCode(), BuildingId, Unit);
        ResolveIdentity(out var nick, out _, out _);
        _doorCodeInFlight.Begin();
        ApartmentService.WriteDoorCode(code, bid, unit, TierIndex, nick, Written);

        // A code that was stored for a flat no longer held is deleted again, so that it doesn't go
        // on leading there. After a failure other than Denied nothing is retried here; if the flat
        // has no code at all, KeepUp asks for one through EnsureDoorCode.
        void Written(ResultCode result)
        {
            _doorCodeInFlight.End();
            var isWanted = !IsDestroyed && MayPublish && Holds(bid, unit);
            if (result == ResultCode.Ok && isWanted)
                ReplaceDoorCode(code);
            else if (result == ResultCode.Ok)
                ApartmentService.DeleteDoorCode(code);
            else if (result == ResultCode.Denied && isWanted && attempt < DoorCodeAttempts)
                WriteNewDoorCode(attempt + 1); // it is somebody else's
        }
    }

    /// <summary>
    /// Called with "" it only withdraws the old code, and EnsureDoorCode then sees that a new one
    /// is needed.
    /// </summary>
    private void ReplaceDoorCode(string code)
    {
        var old = DoorCode;
        // Going on with an equal code would delete the one just stored.
        if (old == code)
            return;
        // The new code is in the save before the old one is deleted, so the save doesn't name a
        // code that was already given up.
        _save.doorCode = code;
        QuickSave();
        if (old.Length > 0)
            ApartmentService.DeleteDoorCode(old);
        OnDoorCodeChanged.Raise();
    }
}
