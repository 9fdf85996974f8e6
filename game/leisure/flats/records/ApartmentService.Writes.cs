/*
 * Builds every change to the flat records as a list of paths and values, where null deletes what
 * lies at the path. The public methods pick the paths and check the arguments, the record helpers
 * shape the JSON, and RunUpdate sends the list and turns the outcome into a ResultCode. Entries
 * that must agree, such as a unit and its owner's index, go into the same list so that they change
 * together.
 */
using System.Text.Json.Nodes;
using Quarnby.Wire;
using Entry = (string Path, System.Text.Json.Nodes.JsonNode? Value);

namespace Quarnby;

// Each write is one update, of which the server takes all or nothing.
public static partial class ApartmentService
{
    /// <summary>
    /// The key under which a takeover puts the plan's token into the unit and code records, and
    /// which FinishTakeover removes again.
    /// </summary>
    private const string TransferProof = "tk";

    /// <summary>What an account takes over from the guest that it was, and what it gives up for that.</summary>
    public sealed class TakeoverPlan
    {
        public string bid = "";
        public int unit;
        public ApartmentUnitJson? unitData;
        public string token = "";
        public string code = "";
        public DoorCodeInfo codeInfo = DoorCodeInfo.None;
        /// <summary>
        /// If true, the account's index is pointed at this unit and its decor is replaced. If
        /// false, both stay untouched, though the unit and code records are still rewritten.
        /// </summary>
        public bool keep;
        public bool decorFound;
        public DecorInfo decor = DecorInfo.None;
        public int decorVersion;
        /// <summary>
        /// What the account gives up. With the defaults, "" and 0, IsUnit fails and no unit is
        /// freed.
        /// </summary>
        public string releaseBid = "";
        public int releaseUnit;
        public string releaseCode = "";
    }

    public static void Claim(string bid, int unit, ApartmentUnitJson snapshot, Action<ResultCode>? onDone = null)
    {
        // Changes the caller's object, even if the update is then not sent.
        snapshot.o = MyUid;
        Entry[] update = [(UnitPath(bid, unit), UnitRecord(snapshot)), (OwnIndexPath, IndexRecord(bid, unit))];
        RunUpdate(IsUnit(bid, unit), $"Claim({bid}/{unit})", update, onDone);
    }

    /// <summary>
    /// Rewrites the unit alone; unlike Claim it leaves the index as it was.
    /// </summary>
    public static void WriteSnapshot(string bid, int unit, ApartmentUnitJson snapshot, Action<ResultCode>? onDone = null)
    {
        snapshot.o = MyUid;
        RunUpdate(IsUnit(bid, unit), $"WriteSnapshot({bid}/{unit})", [(UnitPath(bid, unit), UnitRecord(snapshot))], onDone);
    }

    public static void WriteDoorCode(string code, string bid, int unit, int tierIndex, string? nick, Action<ResultCode>? onDone = null)
    {
        var record = CodeRecord(bid, unit, nick);
        record["t"] = tierIndex;
        RunUpdate(RecordKey.IsValid(code) && IsUnit(bid, unit), $"WriteDoorCode({HiddenCode})", [(CodePath(code), record)], onDone);
    }

    public static void WriteDecor(string? items, int decorVersion, int count, int comfort, Action<ResultCode>? onDone = null)
    {
        items ??= "";
        // A text of exactly MaxDecorLength still goes out. One character more is logged and
        // answered with Unavailable; the layout is not cut to fit.
        var fits = items.Length <= MaxDecorLength;
        if (!fits)
            Log.Warning($"[ApartmentService] WriteDecor: строка {items.Length} > {MaxDecorLength} — не публикуем");
        // The last 0 is only a filler for the time, since DecorRecord stamps the current one.
        var record = DecorRecord(new(items, FurnitureDecor.FormatVersion, decorVersion, count, comfort, 0));
        RunUpdate(fits, $"WriteDecor(n={count}, dv={decorVersion})", [(DecorPath(MyUid), record)], onDone);
    }

    public static void WriteTransferKey(string key, Action<ResultCode>? onDone = null)
    {
        var record = new JsonObject { ["k"] = key, ["ts"] = GameClock.UtcNowUnix };
        // The key is stored as a value and not used in a path, so it need only be non-empty.
        RunUpdate(key.Length > 0, "WriteTransferKey", [($"{TransferNode}/{MyUid}", record)], onDone);
    }

    /// <summary>
    /// Unit and index go in one update, so the index can't be left pointing at a freed unit. The
    /// index is that of the signed-in user, so the unit should be his: ApartmentResetRelease reads
    /// the owner before it calls this.
    /// </summary>
    public static void Release(string bid, int unit, Action<ResultCode>? onDone = null) =>
        RunUpdate(IsUnit(bid, unit), $"Release({bid}/{unit})", [(UnitPath(bid, unit), null), (OwnIndexPath, null)], onDone);

    /// <summary>Frees the unit and leaves every index as it is.</summary>
    public static void ReleaseAbandoned(string bid, int unit, Action<ResultCode>? onDone = null) =>
        RunUpdate(IsUnit(bid, unit), $"ReleaseAbandoned({bid}/{unit})", [(UnitPath(bid, unit), null)], onDone);

    /// <summary>
    /// Leaves the unit alone, which ApartmentResetRelease needs when the index points to a unit
    /// that is free or another's.
    /// </summary>
    public static void DeleteIndex(Action<ResultCode>? onDone = null) => RunUpdate(true, "DeleteIndex", [(OwnIndexPath, null)], onDone);

    public static void DeleteDecor(Action<ResultCode>? onDone = null) => RunUpdate(true, "DeleteDecor", [(DecorPath(MyUid), null)], onDone);

    public static void DeleteDoorCode(string code, Action<ResultCode>? onDone = null) =>
        RunUpdate(RecordKey.IsValid(code), $"DeleteDoorCode({HiddenCode})", [(CodePath(code), null)], onDone);

    public static void TakeOverApartment(TakeoverPlan plan, Action<ResultCode>? onDone = null)
    {
        // The main unit and token are required, while the codes and the unit to release may be
        // empty.
        var isWhole =
            plan is { unitData: not null, token.Length: > 0 }
            && IsUnit(plan.bid, plan.unit)
            && AreKeysOrEmpty(plan.code, plan.releaseBid, plan.releaseCode);
        // TakeoverEntries is an iterator, so its body runs only when the update is enumerated,
        // which RunUpdate reaches only with a whole plan. Turning it into a list here would read
        // unitData before the check has had its effect and fail on null.
        RunUpdate(isWhole, $"TakeOverApartment({plan.bid}/{plan.unit}, keep={plan.keep})", TakeoverEntries(plan), onDone);
    }

    public static void FinishTakeover(
        string bid,
        int unit,
        string code,
        bool releaseUnit,
        bool deleteCode,
        Action<ResultCode>? onDone = null
    )
    {
        // Either the whole record goes or just the proof within it. For building "b1" and unit 7,
        // true deletes buildings/b1/units/7 and false deletes buildings/b1/units/7/tk, which
        // leaves the flat with its owner.
        List<Entry> update = [(WholeOrProof(UnitPath(bid, unit), releaseUnit), null)];
        if (code.Length > 0)
            update.Add((WholeOrProof(CodePath(code), deleteCode), null));
        RunUpdate(IsUnit(bid, unit) && AreKeysOrEmpty(code), $"FinishTakeover({bid}/{unit}, release={releaseUnit})", update, onDone);

        static string WholeOrProof(string path, bool whole) => whole ? path : $"{path}/{TransferProof}";
    }

    private static IEnumerable<Entry> TakeoverEntries(TakeoverPlan plan)
    {
        var unit = UnitRecord(plan.unitData!);
        (unit["o"], unit[TransferProof]) = (MyUid, plan.token);
        // UnitRecord may have copied this key from the guest's data; removing it is harmless when
        // it is absent.
        unit.Remove("g");
        yield return (UnitPath(plan.bid, plan.unit), unit);
        if (plan.code.Length > 0)
            yield return (CodePath(plan.code), TakenOverCode(plan));
        if (plan.keep)
        {
            yield return (OwnIndexPath, IndexRecord(plan.bid, plan.unit));
            var hasLayout = plan is { decorFound: true, decor.items.Length: <= MaxDecorLength };
            // Without a layout, or with one that is too long, null deletes the account's former
            // decor, so that it doesn't turn up in the flat taken over. The version comes from the
            // plan, not from the layout that was read.
            yield return (DecorPath(MyUid), hasLayout ? DecorRecord(plan.decor with { decorVersion = plan.decorVersion }) : null);
        }
        if (IsUnit(plan.releaseBid, plan.releaseUnit))
            yield return (UnitPath(plan.releaseBid, plan.releaseUnit), null);
        // If both codes are the same, the record was written above, and deleting it here would put
        // one path into the update twice with opposite values.
        if (plan.releaseCode.Length > 0 && plan.releaseCode != plan.code)
            yield return (CodePath(plan.releaseCode), null);
    }

    private static JsonObject TakenOverCode(TakeoverPlan plan)
    {
        var info = plan.codeInfo;
        // Fields missing from the code that was read are filled from the plan: with
        // DoorCodeInfo.None, whose building is "" and unit 0, both come from plan.bid and
        // plan.unit.
        var record = CodeRecord(
            info.buildingId is { Length: > 0 } bid ? bid : plan.bid,
            info.unit > 0 ? info.unit : plan.unit,
            info.ownerNick
        );
        record[TransferProof] = plan.token;
        // ParseDoorCode gives -1 when the record had no tier; the key is then left out again, so
        // it still reads as -1.
        if (info.tierIndex >= 0)
            record["t"] = info.tierIndex;
        return record;
    }

    private static JsonObject UnitRecord(ApartmentUnitJson unit)
    {
        var record = new JsonObject
        {
            ["o"] = unit.o,
            ["n"] = unit.n,
            ["co"] = unit.co,
            ["lg"] = unit.lg,
            ["ts"] = unit.ts,
            ["seen"] = unit.seen,
        };
        // This key and the two below are written only when they carry something; a cf of 0, for
        // instance, leaves no key.
        if (unit.p == 1)
            record["p"] = 1;
        if (unit.cf > 0)
            record["cf"] = unit.cf;
        if (unit.g == 1)
            record["g"] = 1;
        return record;
    }

    private static JsonObject IndexRecord(string bid, int unit) => new() { ["b"] = bid, ["u"] = unit };

    private static JsonObject CodeRecord(string bid, int unit, string? nick) =>
        new()
        {
            ["o"] = MyUid,
            ["b"] = bid,
            ["u"] = unit,
            ["n"] = nick ?? "",
        };

    /// <summary>
    /// Raises the format version to at least 1, so 0 from DecorInfo.None becomes 1 and 3 stays 3.
    /// The time is that of writing; the layout's own ts is ignored.
    /// </summary>
    private static JsonObject DecorRecord(DecorInfo layout) =>
        new()
        {
            ["v"] = Math.Max(layout.formatVersion, 1),
            ["items"] = layout.items,
            ["dv"] = layout.decorVersion,
            ["n"] = layout.count,
            ["cf"] = layout.comfort,
            ["ts"] = GameClock.UtcNowUnix,
        };

    /// <summary>
    /// Empty means that there is nothing to touch and passes; any other key must be valid, as it
    /// becomes part of a path. Null is not allowed.
    /// </summary>
    private static bool AreKeysOrEmpty(params string[] keys) => keys.All(static key => key.Length == 0 || RecordKey.IsValid(key));

    /// <summary>
    /// The one place where writes are sent. The operation text serves only the log, so callers must
    /// keep door codes out of it.
    /// </summary>
    private static void RunUpdate(bool hasArguments, string operation, IEnumerable<Entry> update, Action<ResultCode>? onDone)
    {
        if (!IsAvailable || !hasArguments)
        {
            // Answers before the method returns and without a log entry, so a caller must be ready
            // for its callback to run at once.
            onDone?.Invoke(ResultCode.Unavailable);
            return;
        }
        Database
            .Update(update)
            .Then(
                () => onDone?.Invoke(ResultCode.Ok),
                refusal =>
                {
                    // Only a denial keeps its own code; every other refusal becomes Failed.
                    var code = refusal.Code == Refusal.Denied ? ResultCode.Denied : ResultCode.Failed;
                    Log.Warning($"[ApartmentService] {operation}: {code} ({refusal.Reason})");
                    onDone?.Invoke(code);
                }
            );
    }
}
