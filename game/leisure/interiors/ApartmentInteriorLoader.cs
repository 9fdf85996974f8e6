/*
 * Decides whether the player may enter a flat, a motel room or the casino, and starts the passage
 * if he may. The CanEnter methods return a reason or null, and the Enter methods show that reason
 * or pack the details into a Visit and hand it to Begin. IsBusy and the three sessions together
 * keep a second entry from starting. The loader also listens for changes of the player's flat, to
 * lead him out of a home that is no longer his.
 */
namespace Quarnby;

/// <summary>
/// The one door into every interior: a flat, a motel room, the casino. Each is a scene of its own that is loaded beside the
/// world, which goes on meanwhile. This file decides who may enter; an entry answers true when it has begun.
/// </summary>
public sealed partial class ApartmentInteriorLoader : Manager<ApartmentInteriorLoader>
{
    public const string LegacyInteriorScene = "Apaertment_1";
    public const string PlayerCameraName = "PlayerFollowCamera";

    public string fallbackInteriorScene = LegacyInteriorScene;
    public float fadeSeconds = 0.35f;
    public float loadTimeoutSeconds = 25;
    public bool overrideDayNight = true;

    /// <summary>
    /// The last missing scene that was logged. SceneOfTier is asked again by each check, and would
    /// otherwise repeat the same warning.
    /// </summary>
    private string _warnedMissingScene = "";

    public enum InteriorKind
    {
        Apartment = 0,
        Motel = 1,
        Casino = 2,
    }

    /// <summary>
    /// All that a passage needs to know about one entry, fixed before it begins, so that later
    /// changes in the managers do not alter a passage under way.
    /// </summary>
    private readonly record struct Visit(
        InteriorKind kind,
        ApartmentSession.Role role,
        string ownerUid,
        string buildingId,
        string sceneName
    )
    {
        public int unit { get; init; }
        /// <summary>
        /// Stays -1 for motel rooms and the casino, which have no tier.
        /// </summary>
        public int tierIndex { get; init; } = -1;
        public string nick { get; init; } = "";

        /// <summary>Where the player comes out again; none is where he stood.</summary>
        public Node? wayOut { get; init; }
    }

    /// <summary>Both are raised when the picture is back.</summary>
    public Signal OnEntered { get; } = new();

    public Signal OnExited { get; } = new();

    public bool IsInside => ApartmentSession.IsInside || MotelSession.IsInside || CasinoSession.IsInside;

    /// <summary>On the way in or out.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>Of the interior that was entered last.</summary>
    public InteriorKind CurrentKind { get; private set; }
    public string FallbackInteriorScene => fallbackInteriorScene;

    private string? WhyOccupied => IsBusy || IsInside ? Loc.GetOr("apt_enter_busy", "Вы уже внутри") : null;
    /// <summary>
    /// A passenger counts as well as a driver, so neither can enter from a car.
    /// </summary>
    private static bool IsDriving => CarEnterExit.CurrentDrivenCar is not null || PassengerRideController.IsRiding;

    protected override void Started() => Listen(ApartmentManager.Instance?.OnApartmentChanged, FlatChanged);

    protected override void Destroyed()
    {
        ApartmentInviteManager.LeaveApartmentRoom(switchRoom: false);
        ClearSessions();
        // The HUD mode is static and outlives this object, so what it hid has to be given back
        // here. No routine is started: the player is not moved and nothing fades.
        ApartmentHudMode.Apply(false);
    }

    /// <summary>
    /// The reason is null exactly when the answer is true. Having no flat is named before being
    /// busy, and being busy before the car or a missing scene.
    /// </summary>
    public bool CanEnterHome(out string? reason)
    {
        reason = ApartmentManager.Instance is { HasApartment: true } flats
            ? WhyOccupied ?? WhyNotIntoFlat(SceneOfTier(flats.TierIndex))
            : Loc.GetOr("apt_enter_no_apartment", "У вас нет квартиры");
        return reason is null;
    }

    public bool EnterHome()
    {
        if (!CanEnterHome(out var reason))
            return Refuse(reason);
        var flats = ApartmentManager.Instance!;
        return EnterFlat(
            new(
                InteriorKind.Apartment,
                ApartmentSession.Role.Owner,
                ApartmentService.MyUid,
                flats.BuildingId,
                SceneOfTier(flats.TierIndex)!
            )
            {
                unit = flats.Unit,
                tierIndex = flats.TierIndex,
                nick = ChatManager.ResolveNickname(),
            }
        );
    }

    public bool EnterAsGuest(string ownerUid, string buildingId, int unit, int tierIndex, string? ownerNick, bool ownerLegacyLayout)
    {
        if (IsBusy || IsInside)
            return false;
        // The house knows the tier of a flat better than whoever invites.
        if (ApartmentManager.Instance?.Building is { } house && house.buildingId == buildingId && unit >= 1 && unit <= house.TotalUnits)
            tierIndex = house.TierIndexOf(unit);
        var scene = ownerLegacyLayout ? Loadable(LegacyInteriorScene) ?? Loadable(fallbackInteriorScene) : SceneOfTier(tierIndex);
        if (WhyNotIntoFlat(scene) is { } reason)
            return Refuse(reason);
        return EnterFlat(
            new(InteriorKind.Apartment, ApartmentSession.Role.Guest, ownerUid, buildingId, scene!)
            {
                unit = unit,
                tierIndex = tierIndex,
                nick = ownerNick ?? "",
            }
        );
    }

    public bool CanEnterMotel(MotelZone? zone, int room, out string? reason)
    {
        reason =
            zone.Live is not { } motel ? NoMotelRoomText
            : MotelManager.Instance is not { IsBooked: true } booking || booking.Room != room ? NotBookedText
            : WhyOccupied is { } occupied ? occupied
            : IsDriving ? Loc.GetOr("motel_enter_on_foot", "В номер — пешком. Выйдите из машины")
            : Loadable(motel.InteriorScene) is null ? NoMotelRoomText
            : null;
        return reason is null;
    }

    public bool EnterMotel(MotelZone? zone, int room)
    {
        if (!CanEnterMotel(zone, room, out var reason))
            return Refuse(reason);
        return Enter(
            new(InteriorKind.Motel, ApartmentSession.Role.Owner, ApartmentService.MyUid, zone!.MotelId, zone.InteriorScene)
            {
                unit = room,
                nick = ChatManager.ResolveNickname(),
                wayOut = zone.ExitPointFor(room),
            }
        );
    }

    public bool CanEnterCasino(CasinoZone? zone, out string? reason)
    {
        reason =
            WhyOccupied is { } occupied ? occupied
            : IsDriving ? Loc.GetOr("casino_enter_on_foot", "В казино — пешком. Выйдите из машины")
            : Loadable(zone.Live?.InteriorScene) is null ? Loc.GetOr("casino_enter_no_scene", "Казино пока закрыто")
            : null;
        return reason is null;
    }

    public bool EnterCasino(CasinoZone? zone)
    {
        if (!CanEnterCasino(zone, out var reason))
            return Refuse(reason);
        return Enter(
            new(InteriorKind.Casino, ApartmentSession.Role.Guest, "", zone!.CasinoId, zone.InteriorScene)
            {
                nick = ChatManager.ResolveNickname(),
                wayOut = zone.ExitSpawn,
            }
        );
    }

    public bool Exit() => IsInside && !IsBusy && Begin(ExitRoutine());

    /// <summary>True, with a word to the player, indoors: what lay there would stay behind when the floor goes.</summary>
    public static bool RefusesPuttingDown()
    {
        if (Instance is not { IsInside: true })
            return false;
        Tell(Loc.GetOr("interior_no_drop", "В помещении ничего нельзя оставить"));
        return true;
    }

    internal static string NoMotelRoomText => Loc.GetOr("motel_enter_no_scene", "Комната пока закрыта");
    internal static string NotBookedText => Loc.GetOr("motel_enter_not_booked", "Сначала снимите комнату на ресепшн");

    private static string? WhyNotIntoFlat(string? scene) =>
        IsDriving ? Loc.GetOr("apt_enter_on_foot", "В квартиру — пешком. Выйдите из машины")
        : scene is null ? Loc.GetOr("apt_enter_no_scene", "Сюда пока нельзя войти")
        : null;

    private void FlatChanged() => Run(LeaveFormerHome());

    /// <summary>The phone sells a flat from inside it too: its furniture is in the storage then, and its bed somebody else's.</summary>
    private IEnumerator<Wait> LeaveFormerHome()
    {
        yield return Wait.Until(() => !IsBusy && SleepManager.Instance is not { IsSleeping: true });
        if (ApartmentSession.IsOwner && ApartmentManager.Instance?.Unit != ApartmentSession.Unit)
            Exit();
    }

    private bool EnterFlat(Visit visit)
    {
        ApartmentSession.OwnerNick = visit.nick;
        return Enter(visit with { wayOut = ApartmentBuildingZone.FindByBuildingId(visit.buildingId)?.ExitSpawn });
    }

    private bool Enter(Visit visit) => Begin(EnterRoutine(visit));

    private string? SceneOfTier(int index)
    {
        if (ApartmentManager.Instance?.Building?.tiers.ElementAtOrDefault(index) is not { interiorScene.Length: > 0 } tier)
            return Loadable(fallbackInteriorScene);
        if (Scenes.Exists(tier.interiorScene))
            return tier.interiorScene;
        if (_warnedMissingScene != tier.interiorScene)
            Log.Warning(
                $"[ApartmentInterior] Сцены тира «{tier.tierId}» «{tier.interiorScene}» нет в Build Settings — грузим фолбэк «{fallbackInteriorScene}». Нужен InteriorScene с этим именем."
            );
        _warnedMissingScene = tier.interiorScene;
        return Loadable(fallbackInteriorScene);
    }

    private static string? Loadable(string? scene) => !string.IsNullOrEmpty(scene) && Scenes.Exists(scene) ? scene : null;

    private static bool Refuse(string? reason)
    {
        Tell(reason);
        return false;
    }

    private static void Tell(string? text) => HudHintToastUI.Instance?.Show(text);

    /// <summary>Several come with the door: each waits its turn.</summary>
    private static void Announce(string? text) => HudHintToastUI.Instance?.ShowNext(text);
}
