/*
 * Runs the passages between world and interior as routines behind a black picture. Begin marks the
 * loader busy and holds input back, EnterRoutine or ExitRoutine does the work, and End releases
 * both. On the way in, the scene is loaded first, then the session starts, the player is moved and
 * the decor laid. The way out moves the player before the scene is unloaded. The two share _scene,
 * the interior now loaded, and _returnPoint, the place outside.
 */
namespace Quarnby;

// The way in and out, behind a black screen.
public sealed partial class ApartmentInteriorLoader
{
    public const string DoorSound = "door";

    private readonly InteriorFade _fade = new();
    private SoundSource? _door;
    private Scene? _scene;
    /// <summary>
    /// Set on the way in, once the picture is black. It keeps its value after the exit, which is
    /// why ReturnPoint asks IsInside first.
    /// </summary>
    private (Vector3 Position, float Heading)? _returnPoint;

    /// <summary>While inside: the place before the door, where a game that is saved now goes on.</summary>
    public (Vector3 Position, float Heading)? ReturnPoint => IsInside ? _returnPoint : null;

    public void TeleportPlayer(Vector3 position, Quaternion rotation)
    {
        if (LocalPlayerRig.PlayerTransform is not { } player)
        {
            Log.Warning("[ApartmentInterior] Игрок (тег Player) не найден — телепорт пропущен");
            return;
        }
        player.SetPlace(position, rotation);
        if (player.Get<ThirdPersonController>() is { } walking)
        {
            // Stops the walk and turns the camera to the new heading, which is read back after the
            // player has been placed. The old motion would otherwise carry on at the new spot.
            walking.HardStop();
            walking.ResetCameraYaw(player.Angles.Y);
        }
        Scenes.Find<VirtualCamera>(evenInactive: true, static camera => camera.Node.Name == PlayerCameraName)?.IsPreviousStateValid = false;
    }

    /// <summary>
    /// Busy is set before the routine runs, so a second entry in the same frame is refused. Every
    /// path through a passage has to reach End, or the player stays locked out of input. It answers
    /// true so that entries can return it directly.
    /// </summary>
    private bool Begin(IEnumerator<Wait> passage)
    {
        IsBusy = true;
        // The black screen stops only pointers: a key could still put the player into a car before he is moved.
        Input.HoldBack(this);
        SoundDoor();
        Run(passage);
        return true;
    }

    /// <summary>It has no place, for it falls shut when the player is elsewhere.</summary>
    private void SoundDoor()
    {
        // The source is added on first use and kept; the volume is read again each time, so a
        // changed setting counts.
        _door ??= Add<SoundSource>(static door => door.Clip = GameSfx.GetClip(DoorSound));
        _door.Volume = GameSfx.SfxVolume;
        _door.Play();
    }

    private void End()
    {
        IsBusy = false;
        Input.LetGo(this);
    }

    private IEnumerator<Wait> EnterRoutine(Visit visit)
    {
        CurrentKind = visit.kind;
        yield return Fade(1);
        // Taken before the player is moved. The door's place wins, then the player's own, and with
        // neither it is null. BesideOthers is drawn again for the spawn, so a guest's offset
        // outside differs from the one inside.
        _returnPoint =
            visit.wayOut.Live is { } door ? (door.ToWorld(BesideOthers(visit)), door.Angles.Y)
            : LocalPlayerRig.PlayerTransform is { } player ? (player.Position, player.Angles.Y)
            : null;
        yield return Wait.For(Load(visit.sceneName));
        // A null scene means that Load gave up. No session has begun and the player has not moved,
        // so FailEnter has only to tell him, bring the picture back and release the input.
        if (_scene is not { } scene)
        {
            yield return Wait.For(FailEnter());
            yield break;
        }
        var root = ApartmentInteriorRoot.FindInScene(scene);
        root?.DisableListedObjects();
        WorldSubSceneLoader.SanitizeScene(scene);
        // An invitation can be accepted over any window, and at a table.
        WindowPanel.LeaveAll();
        // Remembered before StartSession changes the room, which may end the party;
        // TellIfPartyEnded compares afterwards.
        var party = PartyManager.Instance?.PartyId;
        StartSession(visit);
        MoveWithPet(SpawnIn(scene, root, BesideOthers(visit)));
        SetIndoors(true);
        // Flats alone have decor to lay, and it is waited for while the picture is still black.
        if (visit.kind == InteriorKind.Apartment && ApartmentDecorManager.Instance is { } decor)
            yield return Wait.For(decor.ApplyRoutine(root, scene, visit.role, visit.ownerUid));
        yield return Wait.Frame;
        yield return Fade(0);
        // Comes before the greeting and the signal, so whoever hears OnEntered finds the loader
        // free and may start an exit.
        End();
        Welcome(visit);
        TellIfPartyEnded(party);
        OnEntered.Raise();
    }

    private IEnumerator<Wait> FailEnter()
    {
        Tell(Loc.GetOr("apt_enter_failed", "Не удалось загрузить интерьер"));
        yield return Fade(0);
        End();
    }

    private IEnumerator<Wait> ExitRoutine()
    {
        // Read first, because ClearSessions wipes what tells the kinds and units apart before
        // Report needs them.
        var (left, unit) =
            CasinoSession.IsInside ? ("casino_exit", 0)
            : MotelSession.IsInside ? ("motel_exit", MotelSession.Room)
            : ("apt_exit", ApartmentSession.Unit);
        yield return Fade(1);
        // Without a return point the player is not moved. Otherwise he must be out before the
        // scene is unloaded, as its floor goes with it.
        if (_returnPoint is { } outside)
            MoveWithPet(outside);
        SetIndoors(false);
        if (CurrentKind == InteriorKind.Apartment)
            ApartmentDecorManager.Instance?.Clear();
        ClearSessions();
        var party = PartyManager.Instance?.PartyId;
        ApartmentInviteManager.LeaveApartmentRoom(switchRoom: true);
        if (_scene is { } scene)
            Scenes.Unload(scene);
        _scene = null;
        yield return Wait.Frame;
        yield return Fade(0);
        End();
        Report(left, unit);
        TellIfPartyEnded(party);
        OnExited.Raise();
    }

    private Wait Fade(float targetAlpha) => Wait.For(_fade.To(targetAlpha, fadeSeconds));

    /// <summary>Leaves the scene in <see cref="_scene"/>, or nothing of it anywhere.</summary>
    private IEnumerator<Wait> Load(string name)
    {
        if (Scenes.LoadAsync(name, additive: true) is not { } load)
        {
            Log.Warning($"[ApartmentInterior] Сцена «{name}» не грузится (нет в Build Settings?)");
            yield break;
        }
        // Waits frame by frame until the load is done or loadTimeoutSeconds, 25 by default, have
        // passed.
        for (var waited = 0f; !load.IsDone && waited < loadTimeoutSeconds; waited += Time.RealDelta)
            yield return Wait.Frame;
        // A load without a scene is cancelled, and a failed one is unloaded. _scene is set in the
        // last case alone, so the caller can tell success by it.
        if (load.Scene is not { } scene)
        {
            Log.Warning($"[ApartmentInterior] Сцена «{name}» грузится дольше {loadTimeoutSeconds:F0} с — отмена");
            Scenes.Cancel(load);
        }
        else if (load.HasFailed)
        {
            Log.Warning($"[ApartmentInterior] Сцена «{name}» после загрузки невалидна");
            Scenes.Unload(scene);
        }
        else
            _scene = scene;
    }

    private static (Vector3 Position, float Heading) SpawnIn(Scene scene, ApartmentInteriorRoot? root, Vector3 aside)
    {
        if (root is not null)
            return (root.SpawnPoint.ToWorld(aside), root.SpawnPoint.Angles.Y);
        Log.Warning("[ApartmentInterior] В сцене интерьера нет ApartmentInteriorRoot — спавн в начале координат сцены");
        // Without a root component the first root object gives the place, raised by 1 along Y: a
        // root at (10, 0, 5) puts the player at (10, 1, 5). An empty scene gives (0, 1, 0). The
        // heading is 0 and the offset is left out.
        return ((scene.Roots.Count > 0 ? scene.Roots[0].Position : Vector3.Zero) + Vector3.UnitY, 0);
    }

    /// <summary>Friends come and go together, and would stand in each other. Nearer a flat's door nothing is in the way.</summary>
    private static Vector3 BesideOthers(Visit visit) =>
        visit.role != ApartmentSession.Role.Guest ? default
        : visit.kind == InteriorKind.Apartment ? new(Chance.Of(0.5f) ? 0.6f : -0.6f, 0, -Chance.Range(0.3f, 0.9f))
        : new(Chance.Range(-1.2f, 1.2f), 0, Chance.Range(-0.8f, 0.8f));

    private void MoveWithPet((Vector3 Position, float Heading) spot)
    {
        TeleportPlayer(spot.Position, Maths.Yaw(spot.Heading));
        PetManager.Instance?.TeleportActivePetToOwner();
    }

    private void SetIndoors(bool indoors)
    {
        ApartmentHudMode.Apply(indoors);
        // Interiors lie far off the map: for its arrow, routes and distances the player waits before the door.
        if (_returnPoint is var (position, heading))
            Node.SetPlace(position, Maths.Yaw(heading));
        // Indoors the map follows this loader's own node, which has just been set on the return
        // point; outdoors it follows the player again.
        MapManager.Instance?.SetPlayerTransform(indoors ? Node : LocalPlayerRig.PlayerTransform);
        if (overrideDayNight)
            DayNightVisualController.Current?.SetInteriorOverride(indoors);
    }

    private static void StartSession(Visit visit)
    {
        switch (visit.kind)
        {
            case InteriorKind.Casino:
                CasinoSession.Enter(visit.buildingId, visit.sceneName);
                ApartmentInviteManager.EnterCasinoRoom(visit.buildingId);
                break;
            case InteriorKind.Motel:
                MotelSession.Enter(visit.buildingId, visit.unit, visit.sceneName);
                ApartmentInviteManager.EnterMotelRoom(visit.ownerUid, visit.nick);
                break;
            default:
                // The session must be entered before the room, and the nickname read below is the
                // one EnterFlat stored beforehand.
                ApartmentSession.Enter(visit.role, visit.ownerUid, visit.buildingId, visit.unit, visit.tierIndex, visit.sceneName);
                ApartmentInviteManager.EnterApartmentRoom(visit.ownerUid, ApartmentSession.OwnerNick);
                break;
        }
    }

    /// <summary>
    /// Clears all three kinds, so callers need not know which one was open.
    /// </summary>
    private static void ClearSessions()
    {
        ApartmentSession.Clear();
        MotelSession.Clear();
        CasinoSession.Clear();
    }

    /// <summary>A party lives in one room, and the room changes with the door.</summary>
    private static void TellIfPartyEnded(string? before)
    {
        // Silent when there was no party before, or when there is no manager to ask.
        if (!string.IsNullOrEmpty(before) && PartyManager.Instance is { HasParty: false })
            Announce(Loc.GetOr("party_toast_left", "Вы покинули пати"));
    }

    private static void Welcome(Visit visit)
    {
        switch (visit.kind)
        {
            case InteriorKind.Casino:
                Report("casino_enter", 0);
                var chips = CasinoManager.FormatChips(PlayerWallet.Instance?.Chips ?? 0);
                Announce(Loc.GetOr("casino_enter_welcome_chips_fmt", "Добро пожаловать в казино · Фишки: {0}", chips));
                break;
            case InteriorKind.Motel:
                Report("motel_enter", visit.unit);
                var until = MotelManager.Instance?.BookedUntilLabel ?? "";
                Announce(Loc.GetOr("motel_enter_welcome_fmt", "Комната {0} · бронь до {1}", visit.unit, until));
                break;
            // An owner is greeted, and a notice waiting from the decor takes the place of the
            // usual welcome. Guests of a flat fall to the default case, which reports the visit
            // without a message.
            case InteriorKind.Apartment when visit.role == ApartmentSession.Role.Owner:
                Report("apt_enter", visit.unit);
                var notice = ApartmentDecorManager.Instance?.ConsumeEntryNotice();
                Announce(string.IsNullOrEmpty(notice) ? Loc.GetOr("apt_enter_welcome", "Добро пожаловать домой") : notice);
                break;
            default:
                Report("apt_enter_guest", visit.unit);
                break;
        }
    }

    private static void Report(string what, int unit) => AnalyticsManager.Instance?.LogCustomEvent(what, AnalyticsParam.Of("unit", unit));
}
