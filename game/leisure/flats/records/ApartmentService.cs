using System.Globalization;
using System.Text.Json;
using Quarnby.Wire;

namespace Quarnby;

/// <summary>
/// The one way to the server's records of flats. It keeps nothing and repeats nothing; a call that can't be made is answered before
/// it returns.
/// </summary>
public static partial class ApartmentService
{
    public const string BuildingsNode = "buildings";
    public const string IndexNode = "apartmentIndex";
    public const string CodesNode = "apartmentCodes";
    public const string DecorNode = "apartmentDecor";
    public const string TransferNode = "apartmentTransfer";

    /// <summary>After so long without a visit, anybody may free a guest's unit.</summary>
    public const int AbandonedGuestDays = 30;

    private const int MaxDecorLength = FurnitureDecor.MaxItemsStringLength;

    // A code opens a door, and logs travel with bug reports.
    private const string HiddenCode = "*****";

    public enum ResultCode
    {
        Ok = 0,
        Denied = 1,

        /// <summary>It may have been written all the same.</summary>
        Failed = 2,

        /// <summary>Nothing was sent.</summary>
        Unavailable = 3,
    }

    public readonly record struct DoorCodeInfo(string ownerUid, string ownerNick, string buildingId, int unit, int tierIndex)
    {
        public static DoorCodeInfo None => new("", "", "", 0, 0);
    }

    public readonly record struct DecorInfo(string items, int formatVersion, int decorVersion, int count, int comfort, long ts)
    {
        public static DecorInfo None => new("", 0, 0, 0, 0, 0);
    }

    public static bool IsCompiledIn => true;
    public static string MyUid => CloudAuthManager.Instance?.CloudUserId ?? "";
    public static bool IsAvailable => CloudAuthManager.Instance is { IsSignedIn: true };
    public static bool CanPurchase => CloudAuthManager.Instance is { IsSignedIn: true, AllowCloudSaves: true };

    private static string OwnIndexPath => $"{IndexNode}/{MyUid}";

    /// <param name="into">Entry i is unit i + 1. A failure leaves it as it was.</param>
    public static void ReadUnits(string bid, ApartmentUnitInfo[] into, Action<bool> onDone) =>
        Read(
            RecordKey.IsValid(bid),
            $"ReadUnits({bid})",
            $"{BuildingsNode}/{bid}/units",
            units =>
            {
                if (units is not null)
                    Fill(into, units);
                onDone(units is not null);
            }
        );

    /// <param name="onDone">Whether it was read; the record, or null for a free unit.</param>
    public static void ReadUnit(string bid, int unit, Action<bool, ApartmentUnitJson?> onDone) =>
        Read(
            IsUnit(bid, unit),
            $"ReadUnit({bid}/{unit})",
            UnitPath(bid, unit),
            record => onDone(record is not null, record is null ? null : ParseUnit(record))
        );

    /// <param name="onDone">Whether it was read; the player's building and unit, or "" and 0.</param>
    public static void ReadIndex(Action<bool, string, int> onDone) =>
        Read(true, "ReadIndex", OwnIndexPath, index => onDone(index is not null, TextOf(index?["b"]), (int)NumberOf(index?["u"])));

    /// <param name="onDone">Whether it was read; whether there is such a code; where it leads.</param>
    public static void ReadDoorCode(string code, Action<bool, bool, DoorCodeInfo> onDone) =>
        Read(
            RecordKey.IsValid(code),
            $"ReadDoorCode({HiddenCode})",
            CodePath(code),
            record =>
            {
                var info = record is { Exists: true } ? ParseDoorCode(record) : DoorCodeInfo.None;
                onDone(record is not null, info is { ownerUid.Length: > 0, unit: > 0 }, info);
            }
        );

    /// <param name="onDone">Whether it was read; whether he has published a layout; the layout.</param>
    public static void ReadDecor(string ownerUid, Action<bool, bool, DecorInfo> onDone) =>
        Read(
            RecordKey.IsValid(ownerUid),
            "ReadDecor",
            DecorPath(ownerUid),
            record =>
                onDone(record is not null, record is { Exists: true }, record is { Exists: true } ? ParseDecor(record) : DecorInfo.None)
        );

    /// <param name="onDone">Gets null when it couldn't be read.</param>
    private static void Read(bool hasArguments, string operation, string path, Action<StoredValue?> onDone)
    {
        if (!IsAvailable || !hasArguments)
        {
            onDone(null);
            return;
        }
        Database
            .Read(path)
            .Then(
                onDone,
                refusal =>
                {
                    Log.Warning($"[ApartmentService] {operation} не удалось: {refusal.Reason}");
                    onDone(null);
                }
            );
    }

    private static void Fill(ApartmentUnitInfo[] into, StoredValue units)
    {
        foreach (var entry in into)
            entry.Clear();
        foreach (var record in units.Children)
            if (int.TryParse(record.Key, CultureInfo.InvariantCulture, out var unit) && unit > 0 && unit <= into.Length)
                into[unit - 1].Apply(ParseUnit(record));
    }

    private static ApartmentUnitJson? ParseUnit(StoredValue record)
    {
        try
        {
            return RecordJson.Read<ApartmentUnitJson>(record.Json);
        }
        catch (JsonException failure)
        {
            Log.Warning($"[ApartmentService] Битый снимок квартиры {record.Key}: {failure.Message}");
            return null;
        }
    }

    private static DoorCodeInfo ParseDoorCode(StoredValue record) =>
        new(
            ownerUid: TextOf(record["o"]),
            ownerNick: TextOf(record["n"]),
            buildingId: TextOf(record["b"]),
            unit: (int)NumberOf(record["u"]),
            tierIndex: record["t"].Exists ? (int)NumberOf(record["t"]) : -1
        );

    private static DecorInfo ParseDecor(StoredValue record)
    {
        var items = TextOf(record["items"]);
        return new(
            items: items.Length > MaxDecorLength ? items[..MaxDecorLength] : items,
            formatVersion: (int)NumberOf(record["v"]),
            decorVersion: (int)NumberOf(record["dv"]),
            count: (int)NumberOf(record["n"]),
            comfort: (int)NumberOf(record["cf"]),
            ts: NumberOf(record["ts"])
        );
    }

    private static string TextOf(StoredValue? field) => field?.Value as string ?? "";

    private static long NumberOf(StoredValue? field) =>
        field?.Value switch
        {
            long whole => whole,
            double number => (long)number,
            string text when long.TryParse(text, CultureInfo.InvariantCulture, out var parsed) => parsed,
            _ => 0,
        };

    private static bool IsUnit(string bid, int unit) => unit > 0 && RecordKey.IsValid(bid);

    private static string UnitPath(string bid, int unit) => $"{BuildingsNode}/{bid}/units/{unit}";

    private static string CodePath(string code) => $"{CodesNode}/{code}";

    private static string DecorPath(string uid) => $"{DecorNode}/{uid}";
}
