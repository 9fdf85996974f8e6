using static Quarnby.Server.Shape;

namespace Quarnby.Server;

/// <summary>The records that players write, field by field.</summary>
internal static class Shapes
{
    private static readonly Shape Key = Text(RecordKey.MaxLength);
    private static readonly Shape Name = Text(40);
    private static readonly Shape Message = Text(200, shortest: 1);
    private static readonly Shape TransferKey = Text(64, shortest: 64);
    private static readonly Shape Fact = Text(256);

    public static readonly Shape ChatLine = Fields(
        new()
        {
            ["u"] = Key, // the author
            ["n"] = Name,
            ["t"] = Message,
            ["ts"] = Long,
            ["v"] = Flag, // shows the VIP mark
            ["rk"] = Key.Optional, // the line that this one answers: its key, author, name and beginning
            ["ru"] = Key.Optional,
            ["rn"] = Name.Optional,
            ["rt"] = Text(60).Optional,
        }
    );

    public static readonly Shape Complaint = Fields(
        new()
        {
            ["src"] = Text(16).Optional, // "mail" when it is not about the chat
            ["by"] = Key,
            ["u"] = Key, // what is complained of: its author, name, text and key
            ["n"] = Name,
            ["t"] = Text(200),
            ["key"] = Key,
            ["at"] = Long,
        }
    );

    public static readonly Shape BugReport = Fields(
        new()
        {
            ["v"] = Integer,
            ["uid"] = Key,
            ["nick"] = Fact,
            ["tg"] = Text(64), // how to reach the writer
            ["cat"] = Between(0, 4),
            ["text"] = Text(1000, shortest: 5),
            ["day"] = Integer,
            ["lvl"] = Integer,
            ["money"] = Long,
            ["scene"] = Fact,
            ["pos"] = Fact,
            ["slot"] = Fact,
            ["fps"] = Between(0, 999),
            ["build"] = Fact,
            ["sv"] = Integer, // the version of the save
            ["lang"] = Fact,
            ["dev"] = Fact,
            ["os"] = Fact,
            ["mem"] = Integer,
            ["hasShot"] = Shape.Boolean,
            ["log"] = Text(12_000),
            ["ts"] = Now,
        }
    );

    public static readonly Shape Screenshot = Text(250_000, shortest: 1);

    public static readonly Shape Unit = Fields(
        new()
        {
            ["o"] = Key, // the owner, with name, company and logo
            ["n"] = Name,
            ["co"] = Name,
            ["lg"] = Integer,
            ["ts"] = Long, // owned since
            ["seen"] = Long,
            ["p"] = Flag, // bought in the store
            ["g"] = Flag, // the owner is a guest
            ["cf"] = Integer.Optional, // comfort
            ["tk"] = TransferKey.Optional,
        }
    );

    public static readonly Shape UnitIndex = Fields(new() { ["b"] = Key, ["u"] = Integer });

    public static readonly Shape DoorCode = Fields(
        new()
        {
            ["o"] = Key, // the owner and his name
            ["n"] = Name,
            ["b"] = Key, // building, unit and tier
            ["u"] = Integer,
            ["t"] = Integer.Optional,
            ["tk"] = TransferKey.Optional,
        }
    );

    public static readonly Shape Furniture = Fields(
        new()
        {
            ["v"] = Integer, // the format
            ["items"] = Text(4096),
            ["dv"] = Integer, // rises with each change
            ["n"] = Integer, // the number of items and their comfort
            ["cf"] = Integer,
            ["ts"] = Long,
        }
    );

    public static readonly Shape Transfer = Fields(new() { ["k"] = TransferKey, ["ts"] = Long });

    public static readonly Shape Letter = Fields(
        new()
        {
            ["f"] = Key, // the sender, with name and address
            ["n"] = Name,
            ["a"] = Text(16).Optional,
            ["t"] = Message,
            ["ts"] = Long,
        }
    );

    public static readonly Shape Settlement = Fields(new() { ["by"] = Key, ["word"] = Text(2000) });
    public static readonly Shape Save = Text(Limits.SaveLength, shortest: 1);
    public static readonly Shape PlayLock = Fields(new() { ["ts"] = Now });
}
