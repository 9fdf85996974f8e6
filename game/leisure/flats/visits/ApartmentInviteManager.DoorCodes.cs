/*
 * Lets the player into a flat by its door code. TryEnterByCode checks the text and reads the
 * code's record, TakeCodeRecord checks what came back, and BeginCodeJoin stores a CodeJoin and
 * switches rooms. The connector's signals then lead to FinishCodeJoin, as does Frame once the
 * deadline has passed. _codeJoin is set just while a join is under way, which also makes a second
 * request Busy.
 */
using Quarnby.Wire;

namespace Quarnby;

// By a door code the owner's room is joined first, for it exists only while somebody is at home; then the flat is loaded.
public sealed partial class ApartmentInviteManager
{
    private const float CodeJoinSeconds = 15;

    public enum CodeResult
    {
        Entered = 0,
        Offline = 1,
        InvalidFormat = 2,
        NotFound = 3,
        OwnCode = 4,
        OwnerAway = 5,
        Busy = 6,
        Failed = 7,
    }

    private sealed record CodeJoin(ApartmentService.DoorCodeInfo Target, double Until, Action<CodeResult>? OnDone);

    private CodeJoin? _codeJoin;

    public bool IsCodeJoinPending => _codeJoin is not null;

    private Subscriptions WhileJoining => field ??= NewSubscriptions();

    private CodeResult? WhyNoCodeEntry =>
        IsCodeJoinPending || FreeLoader is null ? CodeResult.Busy
        : !IsOnline || !ApartmentService.IsAvailable ? CodeResult.Offline
        : null;

    /// <param name="onDone">Called once, perhaps before this returns.</param>
    public void TryEnterByCode(string? code, Action<CodeResult>? onDone)
    {
        // Outer spaces and small letters are forgiven before the length and alphabet are tested,
        // so a malformed code costs no read of the server.
        code = (code ?? "").Trim().ToUpperInvariant();
        var isCode = code.Length == ApartmentManager.DoorCodeLength && code.All(ApartmentManager.DoorCodeAlphabet.Contains);
        if ((isCode ? WhyNoCodeEntry : CodeResult.InvalidFormat) is { } refusal)
            onDone?.Invoke(refusal);
        else
            ApartmentService.ReadDoorCode(code, (wasRead, exists, target) => TakeCodeRecord(wasRead, exists, target, onDone));
    }

    private void TakeCodeRecord(bool wasRead, bool exists, ApartmentService.DoorCodeInfo target, Action<CodeResult>? onDone)
    {
        if (IsDestroyed)
            return;
        // The player may have gone in somewhere while the record was being read.
        var refusal =
            !wasRead ? CodeResult.Failed
            : !exists || !RecordKey.IsValid(target.ownerUid) ? CodeResult.NotFound
            : target.ownerUid == ApartmentService.MyUid ? CodeResult.OwnCode
            : WhyNoCodeEntry;
        if (refusal is { } result)
            onDone?.Invoke(result);
        else
            BeginCodeJoin(target with { ownerNick = MultiplayerConnector.SanitizeNick(target.ownerNick) }, onDone);
    }

    private void BeginCodeJoin(ApartmentService.DoorCodeInfo target, Action<CodeResult>? onDone)
    {
        var connector = MultiplayerConnector.Instance!;
        // This must come before SetApartment, which changes the target that the snapshot holds.
        RememberWayBack();
        _codeJoin = new(target, Time.RealNow + CodeJoinSeconds, onDone);
        // Listening starts before SwitchRoom, so that no early answer is missed.
        WhileJoining.Listen(connector.OnRoomJoined, OnConnectorRoomJoined);
        WhileJoining.Listen(connector.OnRoomJoinFailed, OnConnectorRoomJoinFailed);
        PrivateRoomSession.SetApartment(target.ownerUid, target.ownerNick, strictJoin: true);
        connector.SwitchRoom();
    }

    private void OnConnectorRoomJoined()
    {
        // A join of some other room is ignored, and the wait goes on until its deadline.
        if (_codeJoin?.Target is not var (uid, nick, buildingId, unit, tierIndex) || !AlreadyTargeting(uid))
            return;
        // After a lost link he may be back before the owner, and waits for him inside.
        PrivateRoomSession.SetApartment(uid, nick);
        var hasEntered = ApartmentInteriorLoader.Instance?.EnterAsGuest(uid, buildingId, unit, tierIndex, nick, IsOwnerLegacyClient(uid));
        FinishCodeJoin(hasEntered is true ? CodeResult.Entered : CodeResult.Failed);
    }

    // The connector chooses its next room after this.
    private void OnConnectorRoomJoinFailed()
    {
        // The old target is put back without SwitchRoom, since the connector moves on by itself.
        // The snapshot is emptied so that the next RememberWayBack takes a new one.
        if (s_roomSnapshot is { } before)
            PrivateRoomSession.Restore(before);
        s_roomSnapshot = null;
        FinishCodeJoin(CodeResult.OwnerAway);
    }

    private void FinishCodeJoin(CodeResult result)
    {
        if (_codeJoin is not { } join)
            return;
        // Emptied before the callback runs, which may thus start another join, and so that a late
        // signal cannot end this one twice.
        _codeJoin = null;
        WhileJoining.LeaveAll();
        // After OwnerAway the way back is already restored; a Failed join may still point at the
        // owner's room and has to leave it.
        if (result == CodeResult.Failed && ApartmentInteriorLoader.Instance is not { IsInside: true })
            LeaveApartmentRoom(switchRoom: true);
        join.OnDone.Raise(result);
    }
}
