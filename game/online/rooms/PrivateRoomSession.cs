/*
 * Keeps a single target room in static state and builds the names of such rooms. StartHosting,
 * JoinAsGuest, the Set methods and Restore all go through Aim, which replaces the former target as
 * a whole, so two targets never mix. Clear drops the target, which leaves Active false and so
 * means the public world. Nothing here connects or leaves: the methods only change what the
 * connector will read.
 */
namespace Quarnby;

/// <summary>
/// The room that the player should be in, when it isn't the public world. It outlives scenes, and takes effect when the
/// connector next chooses a room: see <see cref="MultiplayerConnector.SwitchRoom"/>.
/// </summary>
public static class PrivateRoomSession
{
    public enum Mode
    {
        None = 0,
        Host = 1,
        Guest = 2,

        /// <summary>Also a motel room.</summary>
        Apartment = 3,
        Casino = 4,
    }

    /// <summary>
    /// Carries no casino hall and no strict flag, since Restore brings back only Host and Guest,
    /// which need neither.
    /// </summary>
    public readonly record struct Snapshot(Mode mode, string? roomName, string? hostNick);

    /// <summary>Without the letters and digits that look alike.</summary>
    public const string Alphabet = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
    /// <summary>
    /// Five draws from the 31 characters of the alphabet allow 28,629,151 different names.
    /// </summary>
    public const int SuffixLength = 5;
    public const string RoomPrefix = "FR-";
    public const string LobbyName = "friends";
    public const string ApartmentLobbyName = "apartments";
    public const string ApartmentRoomPrefix = "APT-";
    public const string MotelRoomPrefix = "MTL-";
    public const string CasinoLobbyName = "casino";
    public const string CasinoRoomPrefix = "CAS-";
    public const int CasinoMaxShards = 40;

    /// <summary>The one property of a friends room that its lobby lists: whose room it is.</summary>
    public const string PropHostNick = "hn";

    private const string DefaultCasinoId = "c1";

    public static Mode CurrentMode { get; private set; }
    public static string? RoomName { get; private set; }
    public static string? HostNick { get; private set; }
    /// <summary>
    /// Aim leaves the id and the shard alone, so after a move from a casino to another target they
    /// still hold the old hall. Check IsCasino before relying on them.
    /// </summary>
    public static string? CasinoId { get; private set; }
    public static int CasinoShard { get; private set; }

    /// <summary>Entry by door code: only while the owner is at home.</summary>
    public static bool ApartmentStrictJoin { get; private set; }

    /// <summary>Made by this host, and not entered yet.</summary>
    public static bool IsRoomNew { get; private set; }

    /// <summary>
    /// A mode without a room name counts as no target, and the properties below build on that.
    /// </summary>
    public static bool Active => CurrentMode != Mode.None && !string.IsNullOrEmpty(RoomName);
    public static bool IsApartment => Active && CurrentMode == Mode.Apartment;
    /// <summary>
    /// Motel rooms share the Apartment mode, so only the prefix of the name tells them apart. The
    /// name can't be null here, because Active has already ruled that out.
    /// </summary>
    public static bool IsMotel => IsApartment && RoomName!.StartsWith(MotelRoomPrefix, StringComparison.Ordinal);
    public static bool IsCasino => Active && CurrentMode == Mode.Casino;

    [AtStart(StartStage.Earliest)]
    public static void ResetStatics()
    {
        (CurrentMode, RoomName, HostNick) = (Mode.None, null, null);
        (CasinoId, CasinoShard, ApartmentStrictJoin) = (null, 0, false);
        IsRoomNew = false;
    }

    public static void NoteEntered() => IsRoomNew = false;

    public static string ApartmentRoomFor(string ownerUid) => ApartmentRoomPrefix + ownerUid;

    public static string MotelRoomFor(string uid) => MotelRoomPrefix + uid;

    /// <summary>Draws a new name each time.</summary>
    public static void StartHosting(string? hostNick)
    {
        var suffix = new char[SuffixLength];
        for (var i = 0; i < suffix.Length; i++)
            suffix[i] = Alphabet[Chance.Range(0, Alphabet.Length)];
        // Aim resets IsRoomNew, so the flag has to be set after this call.
        Aim(Mode.Host, RoomPrefix + new string(suffix), hostNick);
        IsRoomNew = true;
        Log.Info($"[PrivateRoom] Хост: создаём комнату {RoomName}");
    }

    /// <summary>
    /// False for an empty name, and the target then stays what it was.
    /// </summary>
    public static bool JoinAsGuest(string? roomName, string? hostNick)
    {
        if (string.IsNullOrEmpty(roomName))
            return false;
        Aim(Mode.Guest, roomName, hostNick);
        Log.Info($"[PrivateRoom] Гость: цель — комната {RoomName} ({HostNick})");
        return true;
    }

    /// <summary>
    /// An empty uid leaves the target unchanged without telling the caller. With strictJoin left
    /// out, a strict entry asked for earlier is dropped too.
    /// </summary>
    public static void SetApartment(string? ownerUid, string? ownerNick, bool strictJoin = false)
    {
        if (string.IsNullOrEmpty(ownerUid))
            return;
        Aim(Mode.Apartment, ApartmentRoomFor(ownerUid), ownerNick, strictJoin);
        Log.Info($"[PrivateRoom] Квартира: цель — комната {RoomName}{(strictJoin ? " (строго, по коду)" : "")}");
    }

    public static void SetMotel(string? uid, string? nick)
    {
        if (string.IsNullOrEmpty(uid))
            return;
        Aim(Mode.Apartment, MotelRoomFor(uid), nick);
        Log.Info($"[PrivateRoom] Мотель: цель — комната {RoomName}");
    }

    /// <summary>
    /// Bad input is mended, not refused: an empty id with shard 0 aims at "CAS-c1-1", and shard 99
    /// becomes 40.
    /// </summary>
    public static void SetCasino(string? casinoId, int shard)
    {
        CasinoId = string.IsNullOrEmpty(casinoId) ? DefaultCasinoId : casinoId;
        CasinoShard = Math.Clamp(shard, 1, CasinoMaxShards);
        Aim(Mode.Casino, $"{CasinoRoomPrefix}{CasinoId}-{CasinoShard}", null);
        Log.Info($"[PrivateRoom] Казино: цель — зал {RoomName}");
    }

    /// <summary>Moves on to the next hall, if there is one.</summary>
    public static bool NextCasinoShard()
    {
        // In hall 40, or outside a casino, the target stays as it is and the caller learns that
        // there is nowhere further to go.
        if (!IsCasino || CasinoShard >= CasinoMaxShards)
            return false;
        SetCasino(CasinoId, CasinoShard + 1);
        return true;
    }

    public static Snapshot Capture() => new(CurrentMode, RoomName, HostNick);

    /// <summary>Only a friends room comes back; after anything else it is the public world.</summary>
    public static void Restore(Snapshot snapshot)
    {
        // A snapshot taken in the public world, an apartment or a casino ends here, as does one
        // without a room name; each clears the current target.
        if (snapshot.mode is not (Mode.Host or Mode.Guest) || string.IsNullOrEmpty(snapshot.roomName))
        {
            Clear();
            return;
        }
        // Going through Aim leaves IsRoomNew false, so a host who comes back isn't taken for one
        // who has just made the room.
        Aim(snapshot.mode, snapshot.roomName, snapshot.hostNick);
        Log.Info($"[PrivateRoom] Режим друзей восстановлен: {CurrentMode}, {RoomName}");
    }

    public static void Clear()
    {
        // Logged before the reset, because the message depends on the mode that is about to be
        // lost. Without a target there is no message, but the reset still runs.
        if (Active)
            Log.Info(
                CurrentMode switch
                {
                    Mode.Apartment => "[PrivateRoom] Комната квартиры сброшена — общий мир.",
                    Mode.Casino => "[PrivateRoom] Зал казино сброшен — общий мир.",
                    _ => "[PrivateRoom] Режим друзей сброшен — общий мир.",
                }
            );
        ResetStatics();
    }

    /// <summary>
    /// The one place that sets a target. A null nick becomes empty text here, whereas after
    /// ResetStatics the nick is null, so readers must expect both.
    /// </summary>
    private static void Aim(Mode mode, string roomName, string? hostNick, bool strictJoin = false)
    {
        (CurrentMode, RoomName, HostNick) = (mode, roomName, hostNick ?? "");
        ApartmentStrictJoin = strictJoin;
        IsRoomNew = false;
    }
}
