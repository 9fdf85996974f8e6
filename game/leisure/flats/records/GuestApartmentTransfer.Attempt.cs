/*
 * Moves a guest's flat to the account through a chain of server calls, each begun in the answer to
 * the one before. The reads fill the fields, from which Keep, ReleasesOwn and GuestCode are worked
 * out; TakeOver then writes the flat over, FinishUp clears what is not kept, and Complete drops
 * the stored job. Answers pass through GoesOn, which stops a try that is outdated or has failed;
 * the job then stays stored for a later try. The order matters, for ReleasesOwn is right only once
 * the account's index and unit have been read.
 */
using static Quarnby.ApartmentService;

namespace Quarnby;

public static partial class GuestApartmentTransfer
{
    /// <summary>The steps of one try, in their order. All is read anew, for an earlier try may have got half of the way.</summary>
    private sealed class Attempt(Record record, string uid, int gen)
    {
        private ApartmentUnitJson? _guestUnit;
        private string _indexBid = "";
        private int _indexUnit;
        private bool _ownOtherOwned;
        private bool _codeOurs;
        private DoorCodeInfo _codeInfo = DoorCodeInfo.None;
        private bool _accountCodeMine;

        private bool LocalWins => record.decision == DecisionLocal;
        private bool IndexIsGuestUnit => _indexUnit == record.unit && _indexBid == record.bid;

        /// <summary>Of two flats, the one stays whose progress does.</summary>
        private bool Keep => LocalWins || !_ownOtherOwned;
        /// <summary>
        /// If the account holds unit 7 and the guest unit 3, the guest's progress winning gives up
        /// 7. If the account's wins, Keep is false instead and FinishUp asks for 3 to be released.
        /// </summary>
        private bool ReleasesOwn => LocalWins && _ownOtherOwned;
        private string GuestCode => _codeOurs ? record.doorCode : "";

        public void ReadGuestUnit() =>
            ReadUnit(
                record.bid,
                record.unit,
                (ok, found) =>
                {
                    if (!GoesOn(ok))
                        return;
                    _guestUnit = found;
                    // The owner may already be the account, when an earlier try got past the
                    // takeover. With a stranger or nobody there, nothing can be moved and the job
                    // is dropped.
                    if (IsOurs(found?.o))
                        ReadAccountIndex();
                    else
                        Complete();
                }
            );

        private void ReadAccountIndex() =>
            ReadIndex(
                (ok, bid, unit) =>
                {
                    if (!GoesOn(ok))
                        return;
                    (_indexBid, _indexUnit) = (bid, unit);
                    // An index that names the guest's own unit is no second flat, so
                    // _ownOtherOwned stays false.
                    if (unit > 0 && bid.Length > 0 && !IndexIsGuestUnit)
                        ReadAccountUnit();
                    else
                        ReadGuestCode();
                }
            );

        private void ReadAccountUnit() =>
            ReadUnit(
                _indexBid,
                _indexUnit,
                (ok, found) =>
                {
                    _ownOtherOwned = found?.o == uid;
                    if (GoesOn(ok))
                        ReadGuestCode();
                }
            );

        private void ReadGuestCode() =>
            ReadCode(
                record.doorCode,
                info =>
                {
                    (_codeInfo, _codeOurs) = (info, IsOurs(info.ownerUid));
                    ReadAccountCode();
                }
            );

        /// <summary>
        /// An empty code skips the read. That happens when no flat of the account's is released,
        /// and when both flats share one code, which must not be listed for release while the
        /// guest's flat keeps it.
        /// </summary>
        private void ReadAccountCode() =>
            ReadCode(
                ReleasesOwn && record.accountDoorCode != record.doorCode ? record.accountDoorCode : "",
                info =>
                {
                    _accountCodeMine = info.ownerUid == uid;
                    // _guestUnit is not null here, since IsOurs let no null owner through.
                    if (_guestUnit!.o == uid)
                        FinishUp();
                    else
                        ReadDecor(record.fromUid, TakeOver);
                }
            );

        private void TakeOver(bool wasRead, bool decorFound, DecorInfo decor)
        {
            if (!GoesOn(wasRead))
                return;
            // When the account's progress wins, the decor version goes above both: 4 in the
            // account's save and 7 with the guest's decor give 8. When the guest's wins, his own
            // number stays.
            var plan = new TakeoverPlan
            {
                bid = record.bid,
                unit = record.unit,
                unitData = _guestUnit,
                token = record.token,
                code = GuestCode,
                codeInfo = _codeInfo,
                keep = Keep,
                decorFound = decorFound,
                decor = decor,
                decorVersion = LocalWins ? decor.decorVersion : Math.Max(record.accountDecorVersion, decor.decorVersion) + 1,
                releaseBid = ReleasesOwn ? _indexBid : "",
                releaseUnit = ReleasesOwn ? _indexUnit : 0,
                releaseCode = _accountCodeMine ? record.accountDoorCode : "",
            };
            TakeOverApartment(plan, TakenOver);
        }

        private void TakenOver(ResultCode code)
        {
            // Any code but Ok and Denied fails the try and keeps the job, while Denied ends it
            // below.
            if (!GoesOn(IsFinal(code)))
                return;
            if (code == ResultCode.Ok)
            {
                FinishUp();
                return;
            }
            Log.Error(
                "[GuestApartmentTransfer] Захват квартиры гостя отклонён правилами — "
                    + "обновите сервер с правилами для apartmentTransfer и tk. Перенос пропущен."
            );
            Complete();
        }

        private void FinishUp() =>
            FinishTakeover(
                record.bid,
                record.unit,
                GuestCode,
                releaseUnit: !Keep,
                deleteCode: !LocalWins,
                code =>
                {
                    if (GoesOn(IsFinal(code)))
                        Complete();
                }
            );

        private static void Complete()
        {
            // The job goes first, so that callbacks run by Finish find HasRecord false.
            Clear();
            s_attempt.Finish(true);
        }

        private void ReadCode(string code, Action<DoorCodeInfo> then)
        {
            if (code.Length == 0)
            {
                then(DoorCodeInfo.None);
                return;
            }
            ReadDoorCode(
                code,
                (ok, exists, info) =>
                {
                    if (GoesOn(ok))
                        then(exists ? info : DoorCodeInfo.None);
                }
            );
        }

        private static bool IsFinal(ResultCode code) => code is ResultCode.Ok or ResultCode.Denied;

        private bool IsOurs(string? owner) => owner == record.fromUid || owner == uid;

        private bool GoesOn(bool ok) => s_attempt.GoesOn(gen, ok);
    }
}
