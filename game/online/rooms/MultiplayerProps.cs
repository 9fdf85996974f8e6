namespace Quarnby;

/// <summary>
/// The keys of a player's properties: what changes rarely, and also reaches those who join later. Each player writes only
/// their own. A reader takes a missing key, or a value of another type, for "not set".
/// </summary>
public static class MultiplayerProps
{
    /// <summary>Text: the model that is being driven; empty on foot.</summary>
    public const string Vehicle = "veh";

    /// <summary>Int: its paint, also after getting out.</summary>
    public const string Paint = "vp";

    /// <summary>Text: the class.</summary>
    public const string Character = "ch";

    /// <summary>Text: the skin, or else the class.</summary>
    public const string Skin = "sk";

    /// <summary>Text: empty until a company is registered.</summary>
    public const string Company = "co";

    /// <summary>Int.</summary>
    public const string Level = "lv";

    /// <summary>Long: crude in the warehouse.</summary>
    public const string Barrels = "br";

    /// <summary>Long.</summary>
    public const string Money = "mo";

    /// <summary>Text: the user id in the chat. The server checks it.</summary>
    public const string ChatUid = "fu";

    /// <summary>Text: the id in the voice channel. The server checks it.</summary>
    public const string VoiceId = "vx";

    /// <summary>Five values: model, x, y, z and yaw of the car that was left. Absent while driving.</summary>
    public const string Parked = "pk";

    /// <summary>Int: crude in the last car.</summary>
    public const string Cargo = "cg";

    /// <summary>Ints: the packs of the last car, as pairs of type and count, by rising type.</summary>
    public const string CargoTypes = "ct";

    /// <summary>Text: breed, "|" and name; empty without a pet.</summary>
    public const string Pet = "pt";

    /// <summary>Text: the model of the last car's trailer; empty without one.</summary>
    public const string Trailer = "tl";

    /// <summary>Int: the actor with whom the player rides; else absent.</summary>
    public const string PassengerOf = "ps";

    /// <summary>Text: the party's id; else absent.</summary>
    public const string Party = "pa";

    /// <summary>Ints: which version of each feature the game speaks.</summary>
    public const string PartyProtocol = "pv",
        ApartmentProtocol = "ap",
        FistFightProtocol = "ff";

    /// <summary>Int: the rented room.</summary>
    public const string MotelRoom = "mr";

    public const string RouletteBets = "rb";

    /// <summary>True, or absent.</summary>
    public const string Vip = "vi";
}
